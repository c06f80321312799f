/*
 * Carries a player's support requests and comments to the support desk and turns its answers into
 * the app's own models. Requests and comments pass through logged, which refuses to go on without
 * a loaded user name, logs a failure and throws it again. Attachments of a new request take a
 * separate path that logs failures without passing them on.
 */
#include "CorvaneSDK/Core/Services/CustomerSupportService.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

namespace {

CustomerSupportRequest requestOf(const SupportTicket& ticket) {
    return {
        .id = ticket.requestId,
        .requesterId = ticket.requesterId,
        .status = ticket.status,
        .createdAt = ticket.createdAt,
        .subject = ticket.subject.value_or(""),
        .requestDescription = ticket.requestDescription,
        .commentCount = ticket.commentCount,
    };
}

CustomerSupportRequestComment commentOf(const SupportComment& comment) {
    // A missing id becomes "0" and a missing request id an empty string, so a comment without an
    // author reads as written by "0".
    return {
        .createdAt = comment.createdAt,
        .id = comment.commentId.value_or("0"),
        .requestId = comment.requestId.value_or(""),
        .authorId = comment.authorId.value_or("0"),
        .body = comment.body,
    };
}

}  // namespace

void CustomerSupportService::init() {
    // The desk is set up before the subscriptions, because they call setIdentity on it.
    desk->initialize(settings().zendeskAppId, settings().zendeskClientId, settings().zendeskUrl);
    // The id and the user's details can change at different times. Both lead to identify, which
    // reads them afresh, so it doesn't matter which comes first.
    auth->userId.publisher().sink([this] { identify(); }).store(cancellables);
    user->currentUser.publisher().sink([this] { identify(); }).store(cancellables);
}

void CustomerSupportService::identify() {
    const CorvaneUser& player = user->currentUser.value();
    // An empty user name is passed on as no name, not as a name without letters.
    const auto name = player.username.empty() ? std::nullopt : std::optional(player.username);
    const auto email = player.private_ ? player.private_->email : std::nullopt;
    desk->setIdentity(auth->userId.value(), name, email);
}

// Whoever asked is told as well. As long as nobody knows who that is, there is no mailbox but one that everybody reads.
template <class T>
Async<T> CustomerSupportService::logged(std::string failure, Async<T> answer) {
    try {
        // Read when the coroutine runs, so an answer given before the user was loaded doesn't
        // count.
        if (container().resolve<UserService>()->currentUser.value().username.empty())
            throw APIError("Your account hasn't been loaded yet. Please try again in a moment.");
        co_return co_await std::move(answer);
    } catch (const std::exception& error) {
        log->error(failure + error.what());
        throw;
    }
}

Async<CustomerSupportRequest> CustomerSupportService::createSupportRequest(
    std::string subject, std::string description, std::vector<std::string> tags,
    std::optional<std::string> attachment) {
    // Spaces would split a tag, so "card problem" goes out as "card_problem".
    for (std::string& tag : tags) std::ranges::replace(tag, ' ', '_');
    // Awaited before the upload begins: if the request fails, the exception leaves here and no
    // attachment is sent.
    const auto request = requestOf(co_await logged("Failed to create support request ",
                                                   desk->createRequest(subject, description, tags)));
    // The question has arrived, whatever becomes of it.
    if (attachment) Task(this, [=, this] { return upload(*attachment); });
    co_return request;
}

Async<> CustomerSupportService::upload(std::string attachment) {
    // Nobody awaits this task for a result, so the log is where a failure shows up.
    try {
        co_await desk->uploadAttachment(attachment, "attachment", "text");
    } catch (const std::exception& error) {
        log->error(std::string("Failed to upload an attachment: ") + error.what());
    }
}

Async<std::vector<CustomerSupportRequest>> CustomerSupportService::getAllSupportRequests() {
    co_return mapped(co_await logged("Failed to get all open support requests : ", desk->getAllRequests()),
                     requestOf);
}

Async<std::vector<CustomerSupportRequestComment>> CustomerSupportService::getAllCommentsForRequestById(
    std::string id) {
    co_return mapped(co_await logged("Failed to get all comments for request by ID: ", desk->getComments(id)),
                     commentOf);
}

Async<CustomerSupportRequestComment> CustomerSupportService::addComment(
    std::string id, std::string comment, std::vector<std::string> attachments) {
    co_return commentOf(
        co_await logged("Failed to add comment : ", desk->addComment(comment, id, attachments)));
}

}  // namespace corvane
