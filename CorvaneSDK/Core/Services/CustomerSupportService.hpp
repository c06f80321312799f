/*
 * Gives screens one place to write to customer support and read its answers. Call init before
 * anything else: it configures the provider and keeps the identity there in step with the
 * signed-in player. Failed calls are logged and then thrown on, so callers have to handle
 * exceptions.
 */
#pragma once

#include <vector>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/CustomerSupportRequest.hpp"
#include "CorvaneSDK/Core/Providers/Support.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using namespace platform;

// What a player asks customer support, and what is answered. Each player has a mailbox of their own.
class CustomerSupportService : public ObservableObject {
 public:
    void init();

    bool isReachable() const { return desk->isReachable(); }

    // The result doesn't wait for the attachment, so a caller can't tell from it whether the
    // upload succeeded.
    Async<CustomerSupportRequest> createSupportRequest(std::string subject, std::string description,
                                                       std::vector<std::string> tags,
                                                       std::optional<std::string> attachment = {});
    Async<std::vector<CustomerSupportRequest>> getAllSupportRequests();
    Async<std::vector<CustomerSupportRequestComment>> getAllCommentsForRequestById(std::string id);
    Async<CustomerSupportRequestComment> addComment(std::string id, std::string comment,
                                                    std::vector<std::string> attachments = {});

 private:
    // Its definition is in the .cpp file, so it can only be instantiated there.
    template <class T>
    Async<T> logged(std::string failure, Async<T> answer);
    Async<> upload(std::string attachment);
    // Runs again whenever the user id or the user's details change.
    void identify();

    Injected<AuthenticationService> auth;
    Injected<UserService> user;
    Injected<LoggingService> log;
    Injected<SupportProvider> desk;
};

}  // namespace corvane
