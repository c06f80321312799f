/*
 * Describes a customer support desk: the tickets and comments it gives out, and the interface by
 * which the app reaches it. Calls that go to the desk are coroutines, and the requestId of a
 * ticket is what leads to its comments.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

struct SupportTicket {
    std::string requestId;
    std::string requesterId;
    std::string status;
    Date createdAt;
    // May be missing, so whoever shows a ticket needs a way to do without it.
    std::optional<std::string> subject;
    std::string requestDescription;
    int commentCount = 0;
};

// All its ids are optional, unlike those of a ticket: code must cope with a comment that names no
// author.
struct SupportComment {
    std::optional<std::string> commentId;
    std::optional<std::string> requestId;
    std::optional<std::string> authorId;
    std::string body;
    Date createdAt;
};

// The desk that answers players' questions.
class SupportProvider {
 public:
    virtual ~SupportProvider() = default;

    // Else nobody has to write first and hear it then.
    virtual bool isReachable() const { return true; }

    virtual void initialize(const std::string& appId, const std::string& clientId,
                            const std::string& url) = 0;
    // The id says whose mailbox it is: names and addresses change.
    virtual void setIdentity(const std::optional<std::string>& playerId,
                             const std::optional<std::string>& name,
                             const std::optional<std::string>& email) = 0;

    // Texts are taken by value, here and below, so that a suspended coroutine has its own and
    // doesn't depend on the caller's.
    virtual Async<SupportTicket> createRequest(std::string subject, std::string description,
                                               std::vector<std::string> tags) = 0;
    virtual Async<std::vector<SupportTicket>> getAllRequests() = 0;
    virtual Async<std::vector<SupportComment>> getComments(std::string requestId) = 0;
    virtual Async<SupportComment> addComment(std::string comment, std::string requestId,
                                             std::vector<std::string> attachments) = 0;
    // The bytes may include zeros: go by the size of the string, not by a terminator.
    virtual Async<> uploadAttachment(std::string bytes, std::string fileName, std::string contentType) = 0;
};

}  // namespace corvane
