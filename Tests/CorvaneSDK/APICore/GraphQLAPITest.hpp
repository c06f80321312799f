/*
 * Sets up a GraphQL client against an in-memory backend, with tokens and server data under the
 * test's control. The constructor registers the handlers and installs the network, api() builds a
 * client on the shared session, and the helpers run requests to their end or collect what a
 * subscription delivers. Handlers read place when they are called, so changing it changes the next
 * result. Session and Backend together play expiry: one scripts the new tokens, the other refuses
 * the old ones.
 */
#pragma once

#include <set>

#include "CorvaneSDK/APICore/GraphQLAPI/BaseGraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/CorvaneLegacyAPI.hpp"
#include "GeneratedAPI/GetConfigurationDataSubscription.hpp"
#include "GeneratedAPI/LocationsQuery.hpp"
#include "GeneratedAPI/PreloadGetConfigurationDataQuery.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "StandIn/GraphQLSite.hpp"
#include "StandIn/InMemoryNetwork.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

// Tokens change only as the test lays down in renewed and afterRefusal. With "a" current and "b"
// in afterRefusal, a refusal moves "b" to renewed, and the next refresh sends it out and returns
// it.
struct Session : AuthenticationService {
    Async<Tokens> refreshTokensIfNeeded() override {
        // Counted before the check, so a refresh that fails for want of credentials counts too.
        refreshes++;
        if (!currentTokens.value()) throw std::runtime_error("no credentials");
        // exchange empties renewed before the tokens are sent, so each set is delivered once. With
        // nothing waiting, the current tokens come back unchanged.
        if (renewed) currentTokens.send(std::exchange(renewed, std::nullopt));
        co_return *currentTokens.value();
    }
    void tokensWereRefused(const Tokens&) override {
        // The refused tokens aren't examined: any refusal releases the prepared set, and later
        // ones change nothing until the test prepares another.
        if (afterRefusal) renewed = std::exchange(afterRefusal, std::nullopt);
    }
    Async<> signOut(bool) override { co_return currentTokens.send(std::nullopt); }

    // Nobody signs in here.
    Async<Tokens> signInWithGoogle() override { throw Abandoned(); }
    Async<AppleSignIn> signInWithApple(AppleAuthorization) override { throw Abandoned(); }
    Async<Tokens> signInWithEmailPassword(std::string, std::string) override { throw Abandoned(); }
    Async<Tokens> signUpWithEmailPassword(std::string, std::string) override { throw Abandoned(); }
    Async<> startPasswordless(std::string) override { throw Abandoned(); }
    Async<Tokens> signInWithPasswordless(std::string, std::string) override { throw Abandoned(); }
    Async<> resetPassword(std::string) override { throw Abandoned(); }
    bool resumeWebLogin(const URL&) override { return false; }

    void signIn(const std::string& idToken) {
        // Only the first token differs between sign-ins; the other fields are the same each time.
        currentTokens.send(Tokens{idToken, "access", "refresh", Date()});
    }

    std::optional<Tokens> renewed;       // what the next refresh brings
    std::optional<Tokens> afterRefusal;  // what it brings once a set was refused
    int refreshes = 0;
};

// Knows players by nothing but their tokens.
struct Backend : standin::GraphQLSite {
    std::string playerOf(const HTTPHeaders& headers) override {
        auto token = headers.find("Authorization");
        // A request without the header isn't refused but belongs to the player with the empty
        // name.
        if (token == headers.end()) return "";
        // The header's whole value is compared, so refusedTokens must hold it exactly as the
        // client sends it.
        if (refusedTokens.contains(token->second))
            throw standin::Refusal("Could not verify JWT: JWTExpired", "invalid-jwt");
        return token->second;
    }
    std::set<std::string> refusedTokens;
};

// A backend that knows one place, and players who come and go. What it doesn't understand fails the test.
struct GraphQLAPITest : FreshProgram {
    GraphQLAPITest() {
        backend.on({"Locations"}, [this](const standin::Call&) {
            return JSON::object({{"locations", JSON::array({JSON::object({{"display_name", place}})})}});
        });
        // Preload and subscription share a handler, so both show the same row for the same place.
        backend.on({"PreloadGetConfigurationData", "GetConfigurationData"}, [this](const standin::Call&) {
            JSON row = JSON::object({{"id", "1"}, {"name", "PLACE"}, {"value", place}});
            return JSON::object({{"configuration", JSON::array({row})}});
        });
        backend.on({"SetContestToPublic"}, [](const standin::Call& call) {
            return JSON::object({{"update_contests_by_pk", JSON::object({{"id", call["contestId"]}})}});
        });
        world->add("api.example.org", backend);
        useNetwork(world);
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
    }
    ~GraphQLAPITest() override {
        // The listener refers to this fixture and has to go before the log it writes to does.
        setLogListener({});
        // Checked in the destructor so that it covers every test without a line of its own.
        EXPECT_EQ(backend.misunderstandings, std::vector<std::string>());
    }

    // The constructor puts the backend on the network under the default host only. A test that
    // passes another host has to add that one itself if something is to answer there.
    std::shared_ptr<GraphQLAPI> api(bool requiresAuthentication,
                                    const std::string& host = "api.example.org") {
        container().add<LoggingService>(Scope::application,
                                        [] { return make<BaseLogging>(LoggingServiceLevel::debug); });
        BaseGraphQLAPI::Settings settings{
            .requiresAuthentication = requiresAuthentication,
            .apiBaseUrl = "https://" + host + "/v1/graphql",
            .webSocketBaseURL = "wss://" + host + "/v1/graphql",
            .sdkVersion = "5.1",
            .additionalHeaders = {{"deviceOS", "never"}, {"extra", "1"}},
        };
        return make<BaseGraphQLAPI>(settings, session);
    }

    std::string placeNow(const std::shared_ptr<GraphQLAPI>& api) {
        // at(0) and value() throw when the place is absent, so the test fails there and doesn't go
        // on with an empty name.
        return finished(api->fetch(GraphSchema::LocationsQuery{})).locations().at(0).displayName().value();
    }
    APIError errorOf(const std::shared_ptr<GraphQLAPI>& api) {
        return errorOf(api->fetch(GraphSchema::LocationsQuery{}));
    }
    template <class T>
    APIError errorOf(Async<T> request) {
        try {
            finished(std::move(request));
        } catch (const APIError& error) {
            // Only an APIError is taken as the result; any other exception goes on to the test.
            return error;
        }
        // This marks the test as failed but doesn't stop it, hence the blank error that follows.
        ADD_FAILURE() << "there was no error";
        return APIError("");
    }

    // Follows the configuration and notes each place that arrives.
    AnyCancellable follow(const std::shared_ptr<GraphQLAPI>& api) {
        return fetchPublisher(api, GraphSchema::GetConfigurationDataSubscription{},
                              GraphSchema::PreloadGetConfigurationDataQuery{})
            .sink([this](auto& result) {
                // A value adds the place and a space, so Rome and then Oslo read "Rome Oslo ". An
                // error adds its description without a space. The callback writes to the fixture,
                // so the subscription mustn't outlive it.
                seen += result ? result.value().configuration().at(0).value() + " "
                               : result.error().errorDescription();
            });
    }
    void moveTo(const std::string& next) {
        // Set before publishing, so that handlers called because of it already give the new place.
        place = next;
        backend.publish();
    }

    Backend backend;
    std::shared_ptr<standin::InMemoryNetwork> world = std::make_shared<standin::InMemoryNetwork>();
    std::shared_ptr<Session> session = make<Session>();
    std::string place = "Rome";
    std::string seen;
    std::string log;
};

}  // namespace corvane
