/*
 * Walks a signed-in player through many screens while the backend's GraphQL answers are randomly
 * damaged, to see that drawing them survives. GarblingSite sits in front of the furnished world
 * under the world's host name: requests and sockets pass straight through, and the answer alone is
 * altered on its way back. Damage begins when isGarbling is set, after the sign-in. Three rounds
 * with fixed seeds then show the same list of screens, each in a fresh navigation stack. The test
 * states no expectation of its own, so a failure shows as a crash, a hang or an escaping
 * exception.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/Async/Random.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

// The furnished world behind a server that breaks its own promises: fields are missing, empty, doubled or of another kind.
struct GarblingSite : standin::Site {
    explicit GarblingSite(standin::World& world) : world(world) {}

    standin::Answer answer(const HTTPRequest& request) override {
        // The world acts on the request before its answer is damaged, so its own records stay
        // whole and the client alone sees nonsense.
        standin::Answer answer = world.answer(request);
        if (isGarbling && request.url.ends_with("/graphql"))
            answer.response.body = garbled(JSON::parse(answer.response.body)).toString();
        return answer;
    }
    bool welcome(const std::shared_ptr<standin::Line>& line, const WebSocketRequest& request) override {
        return world.welcome(line, request);
    }
    void receive(standin::Line& line, const std::string& text) override { world.receive(line, text); }
    void left(standin::Line& line) override { world.left(line); }

    // Rebuilds a value from the top down. About one value in sixty, the root included, is swapped
    // whole for one of another kind, and its children are then not visited. Otherwise about one
    // array element in twenty is doubled and about one object field in eighty is left out.
    static JSON garbled(const JSON& value) {
        Random& chance = randomSource();
        if (chance.below(60) == 0) {
            const JSON others[] = {JSON(),
                                   JSON(""),
                                   JSON(-1),
                                   JSON(1e300),
                                   JSON(2'000'000'000),
                                   JSON("2026-13-45T99:99:99Z"),
                                   JSON(std::string(3000, 'W')),
                                   JSON::array({}),
                                   JSON::object({}),
                                   JSON(true)};
            return others[chance.below(std::size(others))];
        }
        if (value.kind() == JSON::Kind::array) {
            std::vector<JSON> elements;
            for (const JSON& one : value.elements()) {
                elements.push_back(garbled(one));
                // The copy is made after garbling, so both twins are alike, ids included. Pushing
                // a vector's own element is allowed even when the vector has to grow.
                if (chance.below(20) == 0) elements.push_back(elements.back());
            }
            return JSON::array(std::move(elements));
        }
        if (value.kind() != JSON::Kind::object) return value;
        std::vector<JSON::Field> fields;
        for (const auto& [name, field] : value.members())
            if (chance.below(80) != 0) fields.push_back({std::string(name.text()), garbled(field)});
        return JSON::object(std::move(fields));
    }

    // Held by reference: the world belongs to the fixture and has to outlive this site.
    standin::World& world;
    bool isGarbling = false;
};

}  // namespace

struct GarbledAnswersTest : PlayingScreenTest {
    // The body runs after the members are initialised, so site already exists when the network
    // gets it.
    GarbledAnswersTest() { world.network->add(standin::World::host, site); }

    GarblingSite site{world};
};

TEST_F(GarbledAnswersTest, NoScreenBreaksOverThem) {
    const standin::Player& player = world.furnish();
    enterPlayingGround();
    signIn(player);
    // Not earlier, since the sign-in needs intact answers.
    site.isGarbling = true;
    for (std::uint64_t evening = 0; evening < 3; ++evening) {
        // Fixed seeds 0, 1 and 2 feed the source that garbled draws from, so a failing round can
        // be repeated.
        randomSource().seed(evening);
        std::vector<Screen> screens = {Screen::home(),
                                       Screen::myContests(),
                                       Screen::notifications(),
                                       Screen::paymentMethods(),
                                       Screen::transactionHistory(),
                                       Screen::tournamentLanding(),
                                       Screen::responsibleGaming()};
        for (const CorvaneFlow& flow : CorvaneFlow::allCases()) screens.push_back(Screen::firstOf(flow));
        // Ids come from the backend's own records and not from garbled answers, so each of these
        // screens asks for something that exists.
        for (const auto& tournament : world.backend.tournaments)
            screens.push_back(Screen::tournamentDetail(tournament.id));
        // A sample keeps the run short: with 12 matchups it takes those at 0, 5 and 10.
        for (std::size_t i = 0; i < world.backend.matchups.size(); i += 5)
            screens.push_back(Screen::contestDetails(world.backend.matchups[i].id));
        for (const Screen& screen : screens) {
            // The former screen goes first, and the next is the root of a new stack, so no state
            // is carried from one to the other.
            close();
            const auto stack = make<NavigationStack>();
            show(NavigationStackView{.stack = stack, .root = screen.view});
            // Gives the damaged answers time to arrive, as the screen would otherwise be drawn
            // while still loading.
            advance(3);
            // The picture is thrown away; drawing it is the check.
            scene->picture();
        }
    }
}

}  // namespace corvane
