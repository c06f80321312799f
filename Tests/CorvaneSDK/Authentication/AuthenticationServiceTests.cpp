#include "CorvaneSDK/Authentication/AuthenticationService.hpp"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Authentication/IdentityClient.hpp"
#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "GeneratedAPI/LocationsQuery.hpp"
#include "GeneratedAPI/UpdateUsernameMutation.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Support/Keyring.hpp"
#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

namespace {

// Adds two registered players, the collected log and two helpers to PlayingTest. Ann can be
// reached by email and phone, Bob by phone alone. Both are references to the backend's own entries
// and are still used after a test has added further players.
struct AuthenticationServiceTest : PlayingTest {
    AuthenticationServiceTest() {
        // Set in the body, when log has already been constructed.
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
    }

    // How often the identity service was sent something with this text.
    int sent(const std::string& text) {
        // Address and body are searched together, so the text may be a path such as /oauth/revoke
        // or a member of the body.
        return std::ranges::count_if(world.identity.requests, [&](const HTTPRequest& request) {
            return (request.url + request.body).find(text) != std::string::npos;
        });
    }
    // Runs the work to its end and gives the error's text, or an empty string if there was none. A
    // comparison with an expected message therefore also fails when nothing was thrown.
    template <class T>
    std::string failureOf(Async<T> work) {
        try {
            finished(std::move(work));
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }

    standin::Player& ann =
        world.backend.add({.username = "ann", .email = "ann@example.org", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::string log;
};

TEST_F(AuthenticationServiceTest, SignsInByPhoneAndStaysSignedInAcrossARestart) {
    // Capturing starts before the first token exists, so the search at the end covers everything
    // that was printed in between.
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    EXPECT_FALSE(auth()->isSignedIn.value());
    finished(auth()->startPasswordless(ann.phoneNumber));
    EXPECT_EQ(failureOf(auth()->signInWithPasswordless(ann.phoneNumber, "000000")),
              "Wrong phone number or verification code.");
    // The code is right, but the account has no id. Such a sign-in must fail as a whole and leave
    // nobody signed in.
    const auto& unknown = world.backend.add({.id = "", .username = "", .phoneNumber = "+15550001111"});
    EXPECT_EQ(failureOf(auth()->signInWithPasswordless(unknown.phoneNumber, world.identity.phoneCode)),
              "Something went wrong. Please try again later.");
    EXPECT_FALSE(auth()->isSignedIn.value());

    Tokens tokens = finished(auth()->signInWithPasswordless(ann.phoneNumber, world.identity.phoneCode));
    EXPECT_TRUE(auth()->isSignedIn.value());
    EXPECT_EQ(auth()->userId.value(), ann.id);
    EXPECT_EQ(auth()->tenantId.value(), "stand-in");
    EXPECT_EQ(auth()->corvaneSessionToken.value(), "session of ann");

    // auth() is asked for again after the restart. Equal tokens show that the session was read
    // back from storage and not renewed.
    restart();
    EXPECT_TRUE(auth()->isSignedIn.value());
    EXPECT_EQ(auth()->currentTokens.value(), tokens);
    // The settings file may hold this address, so it has to go before the search for ann.email
    // below.
    userDefaults().remove("previousEmail");  // kept for the next sign-in
    mainQueue().settle();
    const std::string readable = log + testing::internal::GetCapturedStdout() +
                                 testing::internal::GetCapturedStderr() +
                                 readFile(appFolders().support.path() / "settings.json");
    for (const std::string& secret : {tokens.idToken, tokens.accessToken, tokens.refreshToken, ann.email})
        EXPECT_EQ(readable.find(secret), std::string::npos);
}

TEST_F(AuthenticationServiceTest, RenewsTokensOnceForAllAndNobodyNotices) {
    signIn(ann);
    int changes = 0;
    Cancellables watching;
    // dropFirst leaves out the current value that a new subscriber gets, so changes counts later
    // ones alone.
    auth()->isSignedIn.publisher().dropFirst().sink([&] { changes++; }).store(watching);
    auth()->userId.publisher().dropFirst().sink([&] { changes++; }).store(watching);
    const Tokens old = *auth()->currentTokens.value();
    mainQueue().advance(world.identity.tokenLifetime + 1);

    std::vector<Tokens> given;
    // All five ask before the first answer is back. They have to share one renewal: a single
    // request with the refresh token, and the same new tokens for each.
    for (int i = 0; i < 5; i++)
        Task([&]() -> Async<> { given.push_back(co_await auth()->refreshTokensIfNeeded()); });
    mainQueue().advance(1);
    ASSERT_EQ(given.size(), 5u);
    EXPECT_NE(given[0], old);
    EXPECT_EQ(given, std::vector<Tokens>(5, given[0]));
    EXPECT_EQ(sent("\"grant_type\":\"refresh_token\""), 1);
    // A renewal sends nothing through isSignedIn or userId, or observers would take it for a
    // change of player.
    EXPECT_EQ(changes, 0);
}

TEST_F(AuthenticationServiceTest, AWrongClockAndRefusedTokensGoUnnoticed) {
    const auto renewals = [this] { return sent("\"grant_type\":\"refresh_token\""); };
    // Resolves the service at each call, so it is the one of whoever is signed in at that moment.
    const auto ask = [] { return container().resolve<GraphQLAPI>()->fetch(GraphSchema::LocationsQuery{}); };
    // The server's clock is a day behind, then a day ahead. Compared with the device's clock, a
    // token's expiry would be off by that day: renewals for nothing in the first case, none when
    // it is due in the second. Expected in both are no renewal for three requests and exactly one
    // after the lifetime has passed.
    for (const double ahead : {-86400.0, 86400.0}) {
        world.backend.clockAhead = ahead;
        signIn(ann);
        const int before = renewals();
        for (int i = 0; i < 3; i++) finished(ask());
        EXPECT_EQ(renewals(), before);
        mainQueue().advance(world.identity.tokenLifetime);
        finished(ask());
        EXPECT_EQ(renewals(), before + 1);
        finished(auth()->signOut());
    }
    signIn(ann);
    const int before = renewals();
    // By the clock these tokens are still good, so the service learns of the trouble only when the
    // requests are refused. Five refusals lead to one renewal, and each request is then sent
    // again.
    world.backend.revokeTokens();
    int answers = 0;
    for (int i = 0; i < 5; i++)
        Task([&]() -> Async<> {
            co_await ask();
            answers++;
        });
    mainQueue().advance(1);
    EXPECT_EQ(answers, 5);
    EXPECT_EQ(renewals(), before + 1);
    EXPECT_TRUE(auth()->isSignedIn.value());
}

// The renewal that the request waits for brings the tokens of whoever is signed in by then.
TEST_F(AuthenticationServiceTest, WhatOnePlayerAskedForIsntDoneInTheNameOfTheNext) {
    signIn(ann);
    finished(container().resolve<GraphQLAPI>()->fetch(GraphSchema::LocationsQuery{}));
    mainQueue().advance(world.identity.tokenLifetime + 1);
    // The renewal starts with five seconds of latency and is still under way when Ann signs out.
    // The latency is lowered afterwards, so Bob is signed in before the old answer arrives.
    world.network->latency = 5;
    std::string outcome;
    // The capture holds Ann's service. Without it the sign-out could destroy the service while its
    // request is still waiting.
    Task([&, api = container().resolve<GraphQLAPI>()]() -> Async<> {
        try {
            co_await api->mutation(GraphSchema::UpdateUsernameMutation{ann.id, "annie"});
            outcome = "done";
        } catch (const APIError& error) {
            outcome = error.underlyingError();
        }
    });
    mainQueue().settle();
    Task([&]() -> Async<> { co_await auth()->signOut(); });
    mainQueue().settle();
    world.network->latency = 0.02;
    signIn(bob);
    mainQueue().advance(20);
    EXPECT_EQ(outcome, "Another player has signed in.");
    // Checking the message isn't enough: Bob's tokens are valid, so the change would have been
    // accepted had it been sent.
    EXPECT_TRUE(world.backend.callsOf("UpdateUsername").empty());
}

TEST_F(AuthenticationServiceTest, NobodyWaitsForTheRenewalOfThePlayerBefore) {
    signIn(ann);
    mainQueue().advance(world.identity.tokenLifetime + 1);
    // Ann's renewal will take fifty seconds or more. Its outcome doesn't matter here, which is why
    // the handler below is empty.
    world.network->latency = 50;
    Task([&]() -> Async<> {
        try {
            co_await auth()->refreshTokensIfNeeded();
        } catch (const APIError&) {
        }
    });
    mainQueue().settle();
    world.network->latency = 0.02;
    finished(auth()->signOut());
    signIn(bob);
    const Date asked = Date::now();
    // Bob's tokens are new and are returned as they are. If he were made to join the renewal that
    // is still pending, this would take far longer than the second allowed below.
    EXPECT_EQ(finished(auth()->refreshTokensIfNeeded()), auth()->currentTokens.value());
    EXPECT_LT(Date::now() - asked, 1);
}

TEST_F(AuthenticationServiceTest, AServiceThatCantBeReachedEndsNoSession) {
    signIn(ann);
    mainQueue().advance(world.identity.tokenLifetime + 1);
    world.network->goOffline();
    // A service that can't be reached says nothing about the session, so the caller gets an error
    // but the player stays. A refusal, in the next test, ends the session.
    EXPECT_EQ(failureOf(auth()->refreshTokensIfNeeded()),
              "The sign-in service can't be reached. Please try again later.");
    EXPECT_TRUE(auth()->isSignedIn.value());

    restart();  // still offline
    // The stored tokens have expired and can't be renewed. Even so, a minute offline after the
    // restart must not sign Ann out.
    mainQueue().advance(60);
    EXPECT_TRUE(auth()->isSignedIn.value());
    world.network->goOnline();
    EXPECT_EQ(finished(auth()->refreshTokensIfNeeded()), auth()->currentTokens.value());
    EXPECT_EQ(auth()->userId.value(), ann.id);
}

TEST_F(AuthenticationServiceTest, ARefusedRenewalEndsTheSession) {
    signIn(ann);
    // With false, the session ends for the running program but stays in storage, and the next
    // renewal takes it up again.
    finished(auth()->signOut(false));
    EXPECT_FALSE(auth()->isSignedIn.value());
    finished(auth()->refreshTokensIfNeeded());  // the stored session goes on
    EXPECT_EQ(auth()->userId.value(), ann.id);

    mainQueue().advance(world.identity.tokenLifetime + 1);
    world.identity.endSessions();
    // The tokens have expired and the identity service no longer knows the refresh token. Its own
    // message reaches the caller.
    EXPECT_EQ(failureOf(auth()->refreshTokensIfNeeded()), "Unknown or invalid refresh token.");
    EXPECT_FALSE(auth()->isSignedIn.value());
    EXPECT_FALSE(auth()->hasValidTokens.value());
    // The restart shows that the stored session was removed as well and not just the one in
    // memory.
    restart();
    EXPECT_FALSE(auth()->isSignedIn.value());
}

TEST_F(AuthenticationServiceTest, ARenewalNeverLeadsToAnotherPlayer) {
    signIn(bob);
    // Bob goes first, so that the credentials stored afterwards are Ann's.
    const std::string bobs = auth()->currentTokens.value()->refreshToken;
    signIn(ann);
    const std::string own = auth()->currentTokens.value()->refreshToken;
    std::string mixedUp = *secrets->get("credentials");
    // Puts Bob's refresh token among Ann's stored credentials and leaves the rest hers. The
    // restart still finds Ann, but the renewal brings tokens for Bob. The service has to notice
    // that and end the session instead of turning Ann into Bob.
    secrets->set("credentials", mixedUp.replace(mixedUp.find(own), own.size(), bobs));
    restart();
    EXPECT_EQ(auth()->userId.value(), ann.id);
    mainQueue().advance(world.identity.tokenLifetime + 1);
    EXPECT_EQ(failureOf(auth()->refreshTokensIfNeeded()), "Please sign in again.");
    EXPECT_FALSE(auth()->isSignedIn.value());
}

TEST_F(AuthenticationServiceTest, NothingOfAPlayerIsLeftForTheNext) {
    signIn(ann);
    auto keychain = container().resolve<KeychainService>();
    keychain->set("registered for ann", KeychainService::Item::clientId);
    CorvaneUser::setDateOfBirth(Date::now());
    // A weak pointer, so that the test itself doesn't keep the service alive after the sign-out.
    std::weak_ptr<GraphQLAPI> api = container().resolve<GraphQLAPI>();
    const std::string refreshToken = auth()->currentTokens.value()->refreshToken;

    // The player is gone at once, however long it takes to tell the identity service.
    world.network->latency = 20;
    // settle returns long before the identity service can answer at this latency. Everything
    // checked up to the next advance must therefore be cleared without waiting for it.
    Task([&]() -> Async<> { co_await auth()->signOut(); });
    mainQueue().settle();
    EXPECT_FALSE(auth()->isSignedIn.value());
    EXPECT_FALSE(auth()->hasValidTokens.value());
    EXPECT_EQ(auth()->currentTokens.value(), std::nullopt);
    // Each of these values belongs to the player; one left filled would be taken for the next
    // player's.
    for (auto& subject : {auth()->userId, auth()->externalId, auth()->corvaneSessionToken, auth()->tenantId})
        EXPECT_EQ(subject.value(), std::nullopt);
    EXPECT_FALSE(keychain->has(KeychainService::Item::clientId));
    EXPECT_EQ(CorvaneUser::dateOfBirth(), std::nullopt);
    EXPECT_TRUE(api.expired());
    mainQueue().advance(60);
    // The identity service is told once, although the device had long moved on.
    EXPECT_EQ(sent("/oauth/revoke"), 1);

    world.network->latency = 0.02;
    signIn(bob);
    EXPECT_EQ(auth()->userId.value(), bob.id);
    // Signing in over another player has to replace everything, including the session token.
    signIn(ann);  // without a sign-out
    EXPECT_EQ(auth()->userId.value(), ann.id);
    EXPECT_EQ(auth()->corvaneSessionToken.value(), "session of ann");
}

TEST_F(AuthenticationServiceTest, ALateRenewalDoesntBringBackWhoSignedOut) {
    signIn(ann);
    mainQueue().advance(world.identity.tokenLifetime + 1);
    world.network->latency = 1;
    std::string failure;
    Task([&]() -> Async<> {
        try {
            co_await auth()->refreshTokensIfNeeded();
        } catch (const APIError& error) {
            failure = error.what();
        }
    });
    // The renewal is on its way when the sign-out begins. Its answer comes within the ten seconds
    // below and must neither sign Ann in again nor write her credentials back.
    mainQueue().settle();
    Task([&]() -> Async<> { co_await auth()->signOut(); });
    mainQueue().advance(10);
    EXPECT_EQ(failure, "Please sign in.");
    EXPECT_FALSE(auth()->isSignedIn.value());
    EXPECT_FALSE(secrets->has("credentials"));
}

// Somebody enters their code on a slow line and hands the device over.
TEST_F(AuthenticationServiceTest, ASignInThatWasLeftDoesntTakeTheDeviceOver) {
    std::string failure;
    // Starts Ann's sign-in with a latency of 30, lets the request leave and lowers the latency
    // again, so that whatever follows overtakes it. Dropping the returned task doesn't stop it; a
    // caller who wants that has to cancel it.
    const auto signInSlowly = [&] {
        world.network->latency = 30;
        Task<> signingIn([&]() -> Async<> {
            try {
                co_await auth()->signInWithPasswordless(ann.phoneNumber, world.identity.phoneCode);
            } catch (const std::exception& error) {
                failure = error.what();
            }
        });
        mainQueue().settle();
        world.network->latency = 0.02;
        return signingIn;
    };
    // First way to leave a sign-in: somebody else is faster. When Ann's answer comes, Bob has to
    // stay and her caller hears of a cancellation.
    signInSlowly();
    signIn(bob);
    mainQueue().advance(100);
    EXPECT_EQ(auth()->userId.value(), bob.id);
    EXPECT_EQ(failure, "The sign-in was cancelled.");

    finished(auth()->signOut());
    // Second way: the task itself is cancelled, and no session may come of the answer.
    signInSlowly().cancel();
    mainQueue().advance(100);
    EXPECT_FALSE(auth()->isSignedIn.value());

    signInSlowly();
    // Third way: nobody is signed in yet, but a sign-out still has to invalidate the attempt that
    // is under way.
    finished(auth()->signOut());
    mainQueue().advance(100);
    EXPECT_FALSE(auth()->isSignedIn.value()) << "the host has signed everybody out";

    // The same has to hold for a new account, whose first session comes from signing up.
    const Task<Tokens> signingUp([&] { return auth()->signUpWithEmailPassword("cy@example.org", "secret"); });
    mainQueue().settle();
    finished(auth()->signOut());
    mainQueue().advance(100);
    EXPECT_FALSE(auth()->isSignedIn.value());
}

TEST_F(AuthenticationServiceTest, ASessionThatCantBeReadLeavesNothingOfItsPlayer) {
    signIn(ann);
    container().resolve<KeychainService>()->set("registered for ann", KeychainService::Item::clientId);
    CorvaneUser::setDateOfBirth(Date::now());
    // The JSON breaks off and can't be read, so it no longer says whose session it was. The client
    // id and the date of birth set above must go too, or the next player would inherit them.
    secrets->set("credentials", "{\"idToken\":");
    restart();
    EXPECT_FALSE(auth()->isSignedIn.value());
    EXPECT_FALSE(container().resolve<KeychainService>()->has(KeychainService::Item::clientId));
    EXPECT_EQ(CorvaneUser::dateOfBirth(), std::nullopt);
}

TEST_F(AuthenticationServiceTest, ALockedKeyringEndsNoSessionAndBringsNoneBack) {
    signIn(ann);
    const std::string credentials = *secrets->get("credentials");
    // The session goes on from memory, so the renewal works although the store has lost its copy.
    secrets->remove("credentials");  // as if it had never been taken
    mainQueue().advance(world.identity.tokenLifetime + 1);
    finished(auth()->refreshTokensIfNeeded());
    EXPECT_EQ(auth()->userId.value(), ann.id);

    finished(auth()->signOut());
    // These are the credentials that were good before the sign-out. The store can't tell that they
    // are outdated, so the service needs a record elsewhere to turn them down at the restart.
    secrets->set("credentials", credentials);  // as if it were there still
    restart();
    EXPECT_FALSE(auth()->isSignedIn.value());
    signIn(bob);
    // Bob was signed in last, but Ann's credentials are what is found. They don't fit, and nobody
    // is signed in, neither Ann nor Bob.
    secrets->set("credentials", credentials);  // as if Bob's had never been taken
    restart();
    EXPECT_FALSE(auth()->isSignedIn.value());
    signIn(bob);
    restart();
    EXPECT_EQ(auth()->userId.value(), bob.id);
}

TEST_F(AuthenticationServiceTest, AnInstallationStartsWithoutTheSecretsOfTheLast) {
    signIn(ann);
    // Secrets can outlast the settings. If this mark is missing, the start counts as the first of
    // an installation and clears the secrets.
    userDefaults().remove("clearedKeychain");
    restart();
    EXPECT_FALSE(auth()->isSignedIn.value());
    // Signing in and restarting once more shows that the mark was set again; otherwise each start
    // would clear the session.
    signIn(ann);
    restart();
    EXPECT_TRUE(auth()->isSignedIn.value());
}

TEST_F(AuthenticationServiceTest, SignsInByEmailAndSignsUp) {
    // The account doesn't exist yet, and the message leaves open whether the address or the
    // password is wrong.
    EXPECT_EQ(failureOf(auth()->signInWithEmailPassword("cy@example.org", "secret")),
              "Wrong email or password.");
    finished(auth()->signUpWithEmailPassword("cy@example.org", "secret"));
    EXPECT_TRUE(auth()->isSignedIn.value());
    finished(auth()->resetPassword("cy@example.org"));
    EXPECT_EQ(sent("/dbconnections/change_password"), 1);
    // By now the address was part of a failed sign-in, a sign-up and a password reset, and none of
    // them may log it.
    EXPECT_EQ(log.find("cy@example.org"), std::string::npos);
}

TEST_F(AuthenticationServiceTest, SignsInThroughTheBrowser) {
    // Ann's visit leaves her address behind for the next sign-in. It is the login_hint expected
    // further down.
    signIn(ann);
    finished(auth()->signOut());
    std::string outcome;
    // The lambda has a name because both tasks use it, and a coroutine reaches its captures
    // through the lambda object, which has to outlive it.
    auto login = [&]() -> Async<> {
        try {
            co_await auth()->signInWithGoogle();
            outcome = "signed in";
        } catch (const std::exception& error) {
            outcome = error.what();
        }
    };
    Task<> abandoned(login);
    // Nothing reports that the window was closed, so the waiting login must end by itself within
    // this hour.
    mainQueue().advance(3600);  // the window was closed
    EXPECT_EQ(outcome, "The sign-in was cancelled.");
    EXPECT_EQ(log.find("cancelled"), std::string::npos) << "nothing went wrong";

    Task<> again(login);
    mainQueue().settle();
    URL page = URL::parse(openedInBrowser.back()).value();
    EXPECT_EQ(page.query("login_hint"), ann.email);
    URL forged = URL::parse("corvane-test://callback/?code=stolen&state=guessed").value();
    // The state in this address isn't the one of the waiting login, so it is turned down. The
    // login must go on waiting, which the real redirect below shows by still succeeding.
    EXPECT_FALSE(auth()->resumeWebLogin(forged));
    // Plays the browser's part: it opens the page, and the Location of the redirect is the address
    // that the system would hand to the app.
    HTTPResponse redirect = finished(network().send({.url = page.toString()}));
    EXPECT_TRUE(auth()->resumeWebLogin(URL::parse(redirect.headers["Location"]).value()));
    mainQueue().advance(1);
    EXPECT_EQ(outcome, "signed in");
    EXPECT_EQ(auth()->userId.value(), ann.id);
}

TEST_F(AuthenticationServiceTest, SignsInWithWhatAppleHandsOver) {
    // Without any credentials the sign-in fails before there is a session. In the next call the
    // first name is passed through to the returned user.
    EXPECT_EQ(failureOf(auth()->signInWithApple({})), "Failed to get new credentials");
    auto signedIn = finished(auth()->signInWithApple({ann.email, {.firstName = "Ann"}}));
    EXPECT_EQ(signedIn.user.firstName, "Ann");
    EXPECT_EQ(signedIn.tokens, auth()->currentTokens.value());
    EXPECT_EQ(auth()->userId.value(), ann.id);
}

TEST_F(AuthenticationServiceTest, AHostMayNameItsIdentityServiceInAFile) {
    replaceFile(folder / "host/Identity.plist",
                "<plist><dict><key>ClientId</key><string>game</string><key>Domain</key>"
                "<string>id.example.org</string><key>ClientVersion</key><string>7</string></dict></plist>");
    auto info = AuthProviderInfo::fromPropertyList("Identity");
    // The three values are joined to be checked in one comparison. The file has no entry for an
    // audience, which must give no value and not an empty one.
    EXPECT_EQ(info.clientId + info.domain + info.clientVersion, "gameid.example.org7");
    EXPECT_EQ(info.audience, std::nullopt);
    // A missing file ends the program instead of throwing, so the call has to run in the child
    // process that EXPECT_DEATH starts.
    EXPECT_DEATH(AuthProviderInfo::fromPropertyList("Missing"), "Missing Auth0.plist");
}

// As long as another program of ours has it open, the person hasn't said yet whether the keyring may be.
struct KeyringsQuestion {
    // Takes an exclusive lock that lasts as long as this object. file has been initialised by the
    // time the body runs.
    KeyringsQuestion() { EXPECT_EQ(flock(file, LOCK_EX), 0); }
    // Closing the descriptor gives up the lock, which counts as the answer to the question.
    ~KeyringsQuestion() { close(file); }
    // XDG_RUNTIME_DIR must be set, as the value goes straight into a string. O_CLOEXEC keeps
    // programs started meanwhile from inheriting the descriptor and holding the lock beyond this
    // object's life.
    const int file = open((std::string(std::getenv("XDG_RUNTIME_DIR")) + "/keyring-question").c_str(),
                          O_RDWR | O_CREAT | O_CLOEXEC, 0600);
};

// Goes through five starts of the program with one keyring: Ann signs in; her session is read
// late; Bob signs in before it is read; Bob is found again; and after his sign-out nobody is.
void staysSignedInThroughTheKeyring() {
    standin::World world;
    // Stands for a new start of the program. Network and domain are set before the services are
    // registered, while world lives outside and remembers players and sessions from one start to
    // the next.
    const auto start = [&] {
        restartProcess();
        useNetwork(world.network);
        settings().authDomain = standin::World::host;
        registerAllServices();
        return container().resolve<AuthenticationService>();
    };
    // The keyring is read while the program already runs. This waits for that to finish, and it
    // looks up the store anew because each start makes another one.
    const auto isRead = [] {
        const auto secrets = container().resolve<KeychainService>()->appKeychain;
        return mainQueue().runUntil([&] { return secrets->isRead.value(); });
    };
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    finished(start()->signInWithPasswordless(ann.phoneNumber, world.identity.phoneCode));
    EXPECT_TRUE(isRead());
    {
        auto question = std::make_optional<KeyringsQuestion>();
        const auto auth = start();
        // The question is still open, so nobody is signed in after 0.2 seconds, but the queue kept
        // running instead of being blocked by the keyring.
        EXPECT_FALSE(mainQueue().runUntil([&] { return auth->isSignedIn.value(); }, 0.2))
            << "the program goes on meanwhile";
        question.reset();
        EXPECT_TRUE(isRead());
        EXPECT_EQ(auth->userId.value(), ann.id);
    }
    {
        auto question = std::make_optional<KeyringsQuestion>();
        const auto auth = start();
        // Bob signs in while Ann's session still waits to be read. When the question is answered,
        // her session must not replace his.
        finished(auth->signInWithPasswordless(bob.phoneNumber, world.identity.phoneCode));
        question.reset();
        EXPECT_TRUE(isRead());
        EXPECT_EQ(auth->userId.value(), bob.id) << "they were faster";
    }
    // This start finds what the keyring really holds: Bob's session has to have replaced Ann's
    // there as well.
    auto auth = start();
    EXPECT_TRUE(isRead());
    EXPECT_EQ(auth->userId.value(), bob.id);
    finished(auth->signOut());
    auth = start();
    // Without waiting here, the check below would pass simply because nothing had been read yet.
    EXPECT_TRUE(isRead());
    EXPECT_FALSE(auth->isSignedIn.value());
}

// A plain TEST, since the function builds its own world and starts the program itself.
TEST(AuthenticationInASession, StaysSignedInThroughTheKeyring) {
    withKeyring(staysSignedInThroughTheKeyring);
}

}  // namespace

}  // namespace corvane
