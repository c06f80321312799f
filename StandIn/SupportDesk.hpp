/*
 * Keeps support tickets and their comments in memory and lets the desk reply by timer. setIdentity
 * selects the mailbox that later calls use, createRequest puts a ticket there and starts its list
 * of comments, and addComment extends that list. Both then schedule a reply, which shows up in the
 * next getComments.
 */
#pragma once

#include <map>

#include "CorvaneSDK/Core/Providers/Support.hpp"
#include "StandIn/Backend/Backend.hpp"

namespace standin {

using corvane::SupportComment, corvane::SupportTicket;

// A support desk with a mailbox for each player, the newest on top. Somebody answers after a while.
class SupportDesk : public corvane::SupportProvider {
 public:
    void initialize(const std::string&, const std::string&, const std::string&) override {}
    void setIdentity(const std::optional<std::string>& playerId, const std::optional<std::string>&,
                     const std::optional<std::string>&) override {
        // Without an id the player's name is empty, and tickets go to the one mailbox under that
        // name.
        player = playerId.value_or("");
    }

    Async<SupportTicket> createRequest(std::string subject, std::string description,
                                       std::vector<std::string>) override {
        // Tickets and comments draw on the same counter: the first ticket is "1", its opening
        // comment "2".
        const SupportTicket ticket{.requestId = std::to_string(++number),
                                   .requesterId = player,
                                   .status = "open",
                                   .createdAt = Date::now(),
                                   .subject = subject,
                                   .requestDescription = description,
                                   .commentCount = 1};
        addOnTop(mailboxes[player], ticket);
        // The description doubles as the first comment, in keeping with the count of 1 above.
        comments[ticket.requestId] = {comment(ticket.requestId, player, description)};
        answerSoon(ticket.requestId);
        co_return ticket;
    }
    Async<std::vector<SupportTicket>> getAllRequests() override { co_return mailboxes[player]; }
    Async<std::vector<SupportComment>> getComments(std::string requestId) override {
        // Looking up an unknown request creates an empty list for it, so the result is empty and
        // not an error.
        co_return comments[requestId];
    }
    Async<SupportComment> addComment(std::string text, std::string requestId,
                                     std::vector<std::string>) override {
        addOnTop(comments[requestId], comment(requestId, player, text));
        answerSoon(requestId);
        // Still the comment just added: nothing is awaited in between, and the reply comes from a
        // later timer.
        co_return comments[requestId].front();
    }
    Async<> uploadAttachment(std::string bytes, std::string, std::string) override {
        attachments.push_back(bytes);
        co_return;
    }

    std::vector<std::string> attachments;

 private:
    template <class T>
    static void addOnTop(std::vector<T>& older, T one) {
        older.insert(older.begin(), std::move(one));
    }
    SupportComment comment(const std::string& requestId, const std::string& author, const std::string& text) {
        return {.commentId = std::to_string(++number),
                .requestId = requestId,
                .authorId = author,
                .body = text,
                .createdAt = Date::now()};
    }
    void answerSoon(const std::string& requestId) {
        // The request's id is copied into the callback, since the reference is gone when the timer
        // fires.
        answers.push_back(mainQueue().timer(15, [=, this] {
            addOnTop(comments[requestId], comment(requestId, "desk", "Thank you, we are looking into it."));
        }));
    }

    int number = 0;
    std::string player;
    std::map<std::string, std::vector<SupportTicket>> mailboxes;
    std::map<std::string, std::vector<SupportComment>> comments;  // by request
    // Holds the timers' handles. Declared last, it is destroyed before the maps and the counter
    // that the callbacks use.
    Cancellables answers;
};

}  // namespace standin
