#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/SharedTaskActor.hpp"
#include "Platform/Network/HTTP.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class GraphQLClient;
class WebSocketTransport;

class BaseGraphQLAPI : public GraphQLAPI {
 public:
    struct Settings {
        bool requiresAuthentication;
        std::string apiBaseUrl;        // https
        std::string webSocketBaseURL;  // wss
        std::string sdkVersion;
        HTTPHeaders additionalHeaders = {};
    };

    BaseGraphQLAPI(Settings settings, std::shared_ptr<AuthenticationService> auth);
    void init();
    ~BaseGraphQLAPI() override;

    void refreshTokens() override;

 protected:
    Async<GraphQLData> perform(GraphQLRequest request) override;
    Task<> subscribe(GraphQLRequest subscription, Yield yield) override;
    Task<> follow(Trigger trigger) override;

 private:
    using Client = std::shared_ptr<const GraphQLClient>;

    // One for good; a player's own waits for the sign-in. Nothing when it can't be made.
    Async<Client> client();
    Client makeClient();
    JSON webSocketPayload(const std::optional<Tokens>& tokens) const;

    void tokensDidChange(const std::optional<Tokens>& tokens);
    void willEnterForeground();
    void didEnterBackground();
    void resumeWebSocket();
    void webSocketDidDisconnect(const std::string& reason);

    static Async<> followTrigger(std::weak_ptr<BaseGraphQLAPI> weak, const Trigger& trigger);
    void recoverTokens();

    Injected<LoggingService> log;
    const Settings settings;
    const std::shared_ptr<AuthenticationService> auth;
    SingletonTaskActor<Client> initActor;
    std::weak_ptr<WebSocketTransport> webSocketTransport;
    std::optional<std::string> player;  // the first one that it has met: it never works for another
    bool hasPlayerLeft = false;  // nor for the same one when they are back: then everything is made anew
    AnyCancellable resuming;
    Cancellables cancellables;
};

}  // namespace corvane
