/*
 * Checks how operations that need a proof of location get their geo packet: when one is shared,
 * replaced, dropped or refused. A submission asks the ComplianceService for a packet under a
 * context, then sends a score with it to the backend, which judges the packet. Fakes for the
 * location package and the device risk client record what is asked of them, so the tests can count
 * requests as well as outcomes. The last tests cover a change of player and the order of the
 * device risk calls.
 */
#include "CorvaneSDK/Core/Services/ComplianceService.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;
using testing::HasSubstr;

namespace corvane {

namespace {

// The device's geolocation package: slow, and a new request ends the one before.
struct Geolocation : GeolocationClient {
    Async<std::string> requestGeolocation(GeolocationRequest request) override {
        requests.push_back(request);
        // The count serves as this request's number. If it has grown after the wait, a newer
        // request has come in and this one ends with an error.
        const size_t mine = requests.size();
        // The packet is picked before the wait, so the prepared ones are handed out in the order
        // of the requests, however long each takes.
        const std::string packet = nextPackets.empty() ? goodPacket : nextPackets.front();
        if (!nextPackets.empty()) nextPackets.pop_front();
        co_await sleepFor(delay);
        if (mine != requests.size()) throw GeolocationError(1, "ended by another request");
        if (packet.empty()) throw GeolocationError(2, "no position");
        co_return packet;
    }
    bool isMyIpServiceRunning() const override { return addressChanged != nullptr; }
    void startMyIpService(std::function<void(std::string)> changed,
                          std::function<void(GeolocationError)>) override {
        addressChanged = std::move(changed);
    }
    void stopMyIpService() override { addressChanged = nullptr; }
    void acknowledgeMyIpSuccess() override { acknowledged++; }

    std::string goodPacket;
    std::deque<std::string> nextPackets;  // before the good ones; an empty one is a failure
    double delay = 1;
    std::vector<GeolocationRequest> requests;
    std::function<void(std::string)> addressChanged;
    int acknowledged = 0;
};

struct DeviceRisk : DeviceRiskClient {
    void start(const DeviceRiskOptions& options) override { sessions.push_back(options.sessionKey); }
    Async<DeviceRiskResponse> updateOptions(std::string flow, std::string userIdHash) override {
        calls.push_back(flow + " " + userIdHash);
        co_return update;
    }
    Async<DeviceRiskResponse> submitData() override {
        calls.push_back("submit");
        co_return DeviceRiskResponse{true, {}};
    }
    // Tests change this to make the next update fail; submitting succeeds regardless.
    DeviceRiskResponse update{true, {}};
    std::vector<std::string> sessions, calls;
};

struct ComplianceServiceTest : PlayingTest {
    ComplianceServiceTest() {
        // The fakes are in the container before Ann signs in, as the first device risk session
        // recorded has to be hers.
        geolocation->goodPacket = world.backend.goodGeoPacket;
        container().add<GeolocationClient>(Scope::application, [this] { return geolocation; });
        container().add<DeviceRiskClient>(Scope::application, [this] { return deviceRisk; });
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
        signIn(ann);
        mainQueue().advance(1);
    }
    // The listener writes to a member of this fixture, so it must be gone before the member is.
    ~ComplianceServiceTest() override { setLogListener({}); }

    std::shared_ptr<ComplianceService> compliance() { return container().resolve<ComplianceService>(); }

    // Each notes one outcome, in the order in which they end.
    void submit(LocationCheckContext context, const std::string& tournamentId, int64_t score) {
        // The task isn't awaited, so several submissions can overlap; nothing is settled until the
        // test advances the queue. The arguments are copied because they may be gone by then.
        Task([=, this]() -> Async<> {
            try {
                co_await compliance()->withGeoPacket(context, [=, this](std::string packet) -> Async<> {
                    // Noted at each run of the operation, so an empty list proves that nothing was
                    // sent to the backend.
                    packets.push_back(packet);
                    const UpdateUserScore submission{false, packet, tournamentId, {}, score, ann.id};
                    co_await container().resolve<GraphQLAPI>()->mutation(submission);
                });
                outcomes.push_back("done");
            } catch (const std::exception& error) {
                outcomes.push_back(error.what());
            }
        });
    }
    void submit(LocationCheckContext context = LocationCheckContext::freeToPlay) {
        submit(context, derby.id, 5);
    }

    static constexpr auto noPacket = "Something went wrong, please try again.";
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    // So many attempts are allowed that repeated submissions to this tournament aren't refused for
    // their number.
    standin::Tournament& derby =
        world.backend.add({.title = "Derby", .maxAttempts = 100, .entries = {{.playerId = ann.id}}});
    std::shared_ptr<Geolocation> geolocation = std::make_shared<Geolocation>();
    std::shared_ptr<DeviceRisk> deviceRisk = std::make_shared<DeviceRisk>();
    std::vector<std::string> outcomes, packets;
    std::string log;
};

TEST_F(ComplianceServiceTest, ScoresSubmittedAtOnceShareOneLocationAndAllArrive) {
    std::vector<std::string> ids;
    for (int i = 0; i < 12; i++)
        ids.push_back(world.backend.add({.title = "T", .entries = {{.playerId = ann.id}}}).id);
    for (const auto& id : ids) submit(LocationCheckContext::freeToPlay, id, 7);
    mainQueue().advance(5);
    EXPECT_EQ(outcomes, std::vector<std::string>(12, "done"));
    // Twelve submissions under one key wait for the same packet. A request for each would have
    // ended the one before it in the location package.
    EXPECT_EQ(geolocation->requests.size(), 1u);
    for (const auto& id : ids) EXPECT_EQ(world.backend.findTournament(id)->entryOf(ann.id)->score, 7);
}

TEST_F(ComplianceServiceTest, OtherKeysWaitTheirTurnAndMoneyHasOneKey) {
    for (auto context : {LocationCheckContext::gamesYouPlay, LocationCheckContext::deposit,
                         LocationCheckContext::freeToPlay, LocationCheckContext::withdraw})
        submit(context);
    mainQueue().advance(10);
    EXPECT_EQ(outcomes, std::vector<std::string>(4, "done"));
    std::vector<std::string> keys;
    for (auto& request : geolocation->requests) keys.push_back(request.customFields["identifier_type"]);
    // Four submissions need three requests: deposit and withdrawal share the key "Money". The
    // requests run one after another, since overlapping ones would end each other.
    EXPECT_THAT(keys, ElementsAre("Games", "Money", "FreeToPlay"));
    // The shared request carries the reason of the deposit, which asked first.
    EXPECT_EQ(geolocation->requests[1].reason, GeolocationReason::depositTransaction);
    EXPECT_EQ(geolocation->requests[1].userId, ann.id);
    EXPECT_EQ(geolocation->requests[1].customFields.at("tenant_id"), "stand-in");
    // The packet tells where the player is and must not show up in the log.
    EXPECT_THAT(log, Not(HasSubstr(world.backend.goodGeoPacket)));
}

TEST_F(ComplianceServiceTest, APacketTooOldIsReplacedOnceForAll) {
    geolocation->nextPackets = {world.backend.expiredGeoPacket};
    submit();
    submit();
    mainQueue().advance(10);
    EXPECT_THAT(outcomes, ElementsAre("done", "done"));
    // Both submissions fail with the same old packet, and one new request serves both: two in all,
    // not three.
    EXPECT_EQ(geolocation->requests.size(), 2u);
    EXPECT_THAT(log, HasSubstr("geoPacketExpired context= freeToPlay"));

    world.backend.goodGeoPacket = "elsewhere";
    // From here on the backend finds the device's usual packet too old, so the one in hand and its
    // replacement both fail. One more request is made, the third, and then the error goes to the
    // caller.
    world.backend.expiredGeoPacket = geolocation->goodPacket;
    submit();
    mainQueue().advance(10);
    EXPECT_EQ(outcomes.back(), "The location is too old") << "a second time isn't looked at";
    EXPECT_EQ(geolocation->requests.size(), 3u);
}

TEST_F(ComplianceServiceTest, ABrokenRuleReachesTheCallerAndTheNextAsksAgain) {
    // A packet that breaks a rule isn't replaced on the spot, since the caller has to hear of it.
    // It is dropped, however, so the second submission makes request number two.
    geolocation->nextPackets = {"far away"};
    submit();
    mainQueue().advance(5);
    submit();
    mainQueue().advance(5);
    EXPECT_THAT(outcomes, ElementsAre("You can't play where you are", "done"));
    EXPECT_EQ(geolocation->requests.size(), 2u);

    world.backend.findPlayer(ann.id)->accountStatus = "BLOCKED";
    submit();
    mainQueue().advance(5);
    EXPECT_EQ(outcomes.back(), "This account can't play");
    EXPECT_EQ(geolocation->requests.size(), 2u) << "other errors leave the packet";
}

TEST_F(ComplianceServiceTest, WithoutAPacketNothingIsSentAndEverybodyHearsIt) {
    // Two failures are prepared, so a second request would fail as well.
    geolocation->nextPackets = {"", ""};
    submit();
    submit();
    mainQueue().advance(5);
    EXPECT_THAT(outcomes, ElementsAre(noPacket, noPacket));

    // The location package practically doesn't answer any more. Both keys must give up within the
    // 100 seconds, including the one that may have to wait for its turn.
    geolocation->delay = 1e9;
    submit();
    submit(LocationCheckContext::deposit);
    mainQueue().advance(100);
    EXPECT_THAT(outcomes, ElementsAre(noPacket, noPacket, noPacket, noPacket)) << "nobody waits for ever";
    EXPECT_TRUE(packets.empty());
}

TEST_F(ComplianceServiceTest, ANewNetworkAddressMakesPacketsWorthless) {
    submit();
    mainQueue().advance(5);
    submit(LocationCheckContext::deposit);
    // This starts the deposit's request without letting the second pass that it needs, so the
    // address changes in the middle of it.
    mainQueue().settle();
    geolocation->addressChanged("192.0.2.1");
    mainQueue().advance(5);
    EXPECT_THAT(outcomes, ElementsAre("done", noPacket));
    EXPECT_EQ(geolocation->acknowledged, 1);
    submit();
    mainQueue().advance(5);
    EXPECT_EQ(outcomes.back(), "done");
    // Free play asked first, then the deposit, then free play again: the packet from before the
    // change must not be used although it had just worked.
    EXPECT_EQ(geolocation->requests.size(), 3u);
}

TEST_F(ComplianceServiceTest, NothingOfOnePlayerReachesTheNext) {
    submit();
    mainQueue().advance(5);
    // These still wait when their player leaves, the second one for its turn.
    submit(LocationCheckContext::deposit);
    submit(LocationCheckContext::gamesYouPlay);
    mainQueue().settle();
    finished(auth()->signOut());
    signIn(bob);
    mainQueue().advance(5);
    EXPECT_THAT(outcomes, ElementsAre("done", noPacket, noPacket));
    EXPECT_EQ(packets.size(), 1u);
    // One request for the first submission and one for the deposit. The third was still waiting
    // for its turn and must not reach the location package after Ann has left.
    EXPECT_EQ(geolocation->requests.size(), 2u);

    geolocation->goodPacket = "where bob is";
    submit();
    mainQueue().advance(5);
    // Bob submits under the same key as Ann did at first, so a packet kept from her would show up
    // here.
    EXPECT_EQ(packets.back(), "where bob is");
    EXPECT_EQ(geolocation->requests.back().userId, bob.id);
    EXPECT_EQ(deviceRisk->sessions.front(), "session of ann");
    EXPECT_EQ(deviceRisk->sessions.back(), "session of bob");
}

TEST_F(ComplianceServiceTest, DeviceRiskDataIsSubmittedOnlyAfterAGoodUpdate) {
    compliance()->updateRiskwell("AddFunds");
    mainQueue().settle();
    // The first update succeeds and is followed by "submit"; from here on the update reports
    // failure, and the calls must end with it.
    deviceRisk->update.status = false;
    compliance()->updateRiskwell("WithdrawalFunds");
    mainQueue().settle();
    EXPECT_THAT(deviceRisk->calls, ElementsAre("AddFunds " + ann.id, "submit", "WithdrawalFunds " + ann.id));
    EXPECT_THAT(log, HasSubstr("submitToRiskwell success message=empty"));
    EXPECT_THAT(log, HasSubstr("Riskwell.updateOptions failed with success=false"));
}

}  // namespace

}  // namespace corvane
