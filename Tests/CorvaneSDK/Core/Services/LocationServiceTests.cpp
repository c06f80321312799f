/*
 * Plays a location device to a LocationService and checks what those who wait for a place are
 * told. The fixture puts its own Sensor into the container, and ask() starts a request as a task
 * that writes one line into answers once it ends. A test then sends permissions, errors or places
 * through the sensor and settles the main queue before it looks at answers, since the waiting
 * tasks go on from there.
 */
#include "CorvaneSDK/Core/Services/LocationService.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;
using testing::StartsWith;

namespace corvane {

namespace {

struct Sensor : LocationManager {
    LocationAuthorization authorizationStatus() const override { return status; }
    std::optional<Location> location() const override { return last; }
    void requestWhenInUseAuthorization() override { prompts++; }
    void startUpdatingLocation() override {}

    // The assignment happens before send() runs, so a listener that asks authorizationStatus()
    // finds the value it is being told.
    void answer(LocationAuthorization next) { didChangeAuthorizationStatus.send(status = next); }

    LocationAuthorization status = LocationAuthorization::notDetermined;
    std::optional<Location> last;
    int prompts = 0;
};

constexpr Location home{{40.7, -74}}, away{{34, -118}};

struct LocationServiceTest : PlayingTest {
    LocationServiceTest() {
        container().add<LocationManager>(Scope::application, [this] { return sensor; });
        setLogListener([](const LogLine&) {});
    }
    ~LocationServiceTest() override { setLogListener({}); }

    void ask(const std::string& who) {
        // The name is copied into the task because the answer can come long after ask() has
        // returned.
        Task([=, this]() -> Async<> {
            try {
                const Location place = co_await service()->requestLocation();
                // Any place other than home is written down as away.
                answers.push_back(who + (place == home ? " home" : " away"));
            } catch (const LocationError& error) {
                answers.push_back(who + " " + error.what());
            }
        });
        mainQueue().settle();
    }
    std::shared_ptr<LocationService> service() { return container().resolve<LocationService>(); }

    std::shared_ptr<Sensor> sensor = std::make_shared<Sensor>();
    std::vector<std::string> answers;
};

TEST_F(LocationServiceTest, ThoseWhoWaitGetTheNextPlaceInTheirOrder) {
    ask("a");
    ask("b");
    EXPECT_EQ(sensor->prompts, 2);
    // Hearing once more that nothing is decided must not end the wait.
    sensor->answer(LocationAuthorization::notDetermined);
    sensor->answer(LocationAuthorization::authorizedWhenInUse);
    mainQueue().settle();
    // An unknown location and an empty list are no answer either, so both requests stay open.
    sensor->didFailWithError.send({LocationManagerError::Code::locationUnknown, "not yet"});
    sensor->didUpdateLocations.send({});
    mainQueue().settle();
    EXPECT_THAT(answers, ElementsAre());

    // The last place of a list counts: {away, home} answers both with home.
    sensor->didUpdateLocations.send({away, home});
    mainQueue().settle();
    EXPECT_THAT(answers, ElementsAre("a home", "b home"));
    EXPECT_EQ(service()->lastLocation(), home);

    // No update is sent for this one, so the place that the sensor already holds has to answer.
    sensor->last = away;
    ask("c");
    EXPECT_EQ(answers.back(), "c away");
    EXPECT_EQ(service()->lastLocation(), away);
}

TEST_F(LocationServiceTest, NobodyWaitsForEverForADeviceThatIsLost) {
    sensor->answer(LocationAuthorization::authorizedWhenInUse);
    ask("a");
    // Permission is there but no place comes, and within these 60 seconds the request gives up.
    // The place sent afterwards must not add a second answer.
    mainQueue().advance(60);
    EXPECT_THAT(answers, ElementsAre(StartsWith("a We could not determine your location")));
    sensor->didUpdateLocations.send({home});
    mainQueue().settle();
    EXPECT_EQ(answers.size(), 1u);
}

TEST_F(LocationServiceTest, RefusalsAreToldInWords) {
    ask("a");
    sensor->answer(LocationAuthorization::denied);
    mainQueue().settle();
    ask("b");
    EXPECT_THAT(answers,
                ElementsAre(StartsWith("a We need your location"), StartsWith("b We need your location")));
    // Only the first request led to a prompt. The second came after the refusal and failed without
    // one.
    EXPECT_EQ(sensor->prompts, 1);

    sensor->answer(LocationAuthorization::authorizedAlways);
    ask("c");
    // Unlike locationUnknown, this code ends the wait at once, even though the status allows it.
    sensor->didFailWithError.send({LocationManagerError::Code::denied, "denied"});
    mainQueue().settle();
    EXPECT_THAT(answers.back(), StartsWith("c We could not determine your location"));
}

TEST_F(LocationServiceTest, AnAddressIsTheFirstThatIsFound) {
    struct Maps : MapService {
        Async<std::vector<Placemark>> reverseGeocode(Location place) override {
            // Home has two placemarks, of which the first, NY, is taken. Away has none, and
            // address() turns that into an APIError.
            if (place == away) co_return std::vector<Placemark>();
            co_return std::vector<Placemark>{{PostalAddress{"", "", "NY", ""}},
                                             {PostalAddress{"", "", "NJ", ""}}};
        }
        Async<std::vector<AddressSuggestion>> complete(std::string) override { throw Abandoned(); }
        Async<std::vector<Placemark>> search(AddressSuggestion) override { throw Abandoned(); }
    };
    container().add<MapService, Maps>(Scope::application);
    EXPECT_EQ(finished(service()->address(home)).postalAddress->state, "NY");
    EXPECT_THROW(finished(service()->address(away)), APIError);
}

}  // namespace

}  // namespace corvane
