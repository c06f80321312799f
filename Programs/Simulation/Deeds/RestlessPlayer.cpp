// Somebody without a plan: they touch, type, drag, go back, turn the phone and leave, in every screen that they can reach,
// and prefer what they haven't touched yet.
#include <algorithm>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/Deeplink.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Values/Enumeration.hpp"
#include "Programs/Neighbourhood/GiftShop.hpp"
#include "Programs/Simulation/Atlas.hpp"
#include "Programs/Simulation/Deeds.hpp"
#include "Programs/Simulation/Visitors.hpp"
#include "app/Corvane.hpp"
#include "app/DeviceOrientation.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/OpenedLinks.hpp"
#include "app/PortraitWindowPresenter.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// Plays somebody who touches, types and drags at random, and mostly picks the places touched least
// so far. wander() may sign a visitor in, opens some flow, link or component and goes on for a few
// dozen touches at most. In a quarter of the evenings there are more visitors and settings, and
// atLeisure() then walks through screens step by step and lets the umpire judge whether buttons
// answer, loading ends and there is a way out. A touch may close the screen, so hands.scene() is
// asked for again and again instead of being kept.
struct RestlessPlayer : Deeds {
    explicit RestlessPlayer(Evening& evening) : Deeds(evening) {
        may("somebody is restless", isTonight ? 60 : 2, &RestlessPlayer::wander).atTheScreen();
        keepSecret("a tax number", taxNumber, {"tax_id"});
        if (isTonight) furnish();
    }

    // Then there is more to be found, by more kinds of people.
    void furnish() {
        tonight = addVisitors(world.backend);
        visitors.insert(visitors.end(), tonight.all.begin(), tonight.all.end());
        // A coin is tossed for each gate but one. emplace leaves a gate alone that has a value
        // already.
        for (const auto gate : corvane::rawValues(corvane::FeatureFlag()))
            if (gate != "release_nuvei_withdrawals") evening.features.emplace(gate, chance.happens(0.5));
        // Half of a quarter: one evening in eight has this place and the tournament with a join
        // code.
        if (chance.happens(0.5)) {
            world.backend.locations.push_back({{"id", standin::newId()},
                                               {"name", "Old Mill Taproom"},
                                               {"display_name", "Old Mill Taproom, Rivers End"},
                                               {"city", "Rivers End"},
                                               {"has_active_private_tournaments", true}});
            world.backend.add(standin::Tournament{.title = "The regulars' table", .joinCode = "FIREFLY"});
        }
    }

    void furnishPhone() override {
        if (!isTonight) return;
        auto& services = container();
        services.add<corvane::CorvaneRewardProvider>(
            Scope::application, [this] { return std::make_shared<GiftShop>(world.backend.address); });
    }

    void look() override {
        if (Scene* scene = hands.scene()) atlas.look(*scene);
    }

    // --- Where they begin ---

    Async<> wander() {
        if (chance.happens(0.2)) co_await signIn(*chance.oneOf(visitors));
        if (chance.happens(0.05))
            openPiece();
        else
            co_await open();
        // Between 5 and 34 touches, fewer if the screen goes away.
        for (std::size_t touches = 5 + chance.below(30); touches > 0 && hands.scene(); --touches) {
            doAnything();
            // Three in ten pauses last 0.2 at most, so that some touches arrive before the last
            // one has been dealt with.
            co_await sleepFor(chance.upTo(chance.happens(0.3) ? 0.2 : 3));
        }
    }

    Async<> signIn(const standin::Player& visitor) {
        co_await sleepFor(1);  // the one before may just have signed out
        tell("it is " + visitor.username);
        co_await container().resolve<corvane::AuthenticationService>()->signInWithPasswordless(
            visitor.phoneNumber, world.identity.phoneCode);
    }

    // On a screen of the host's own.
    void openPiece() {
        using corvane::CorvaneComponent;
        hands.close();
        // Draws from 0 up to recommendedMatchup, so this must stay the last kind. One added after
        // it would never come up. anyFlow() counts on tournamentDetails in the same way.
        const auto kind = CorvaneComponent::Kind(chance.below(CorvaneComponent::recommendedMatchup + 1));
        // Three in ten components are given a fresh id that belongs to no matchup.
        const bool hasGone = chance.happens(0.3);
        diamondel::PortraitWindowPresenter::shared()->present(
            diamondel::corvane().client->ui().component(
                {.kind = kind,
                 .contestId = hasGone ? standin::newId() : anyMatchup(CorvaneFlow::matchupDetails)}),
            diamondel::PortraitWindowPresenter::flowWindowTag);
    }

    Async<> open() {
        hands.close();
        // An earlier round may have turned the phone, and each one is to begin upright.
        diamondel::HeldDevice::shared()->orientation = diamondel::DeviceOrientation::portrait;
        const CorvaneFlow flow = anyFlow();
        tell("begins with " + flow.displayName());
        if (chance.happens(0.2))
            diamondel::openLink(anyLink());
        else
            diamondel::GameStatsViewModel::shared()->presentFlowContainer(flow);
        co_await sleepFor(1.5);
        if (hands.scene() && shows(*hands.scene(), "FirstScreen")) atlas.reached(flow);
    }

    CorvaneFlow anyFlow() {
        const auto kind = CorvaneFlow::Kind(chance.below(CorvaneFlow::tournamentDetails + 1));
        return {.kind = kind, .matchupId = anyMatchup(kind)};
    }

    std::string anyMatchup(CorvaneFlow::Kind kind) {
        auto& backend = world.backend;
        if (chance.happens(0.05)) return standin::newId();  // a link to what has gone
        if (kind == CorvaneFlow::tournamentDetails)
            return backend.tournaments.empty() ? "" : chance.oneOf(backend.tournaments).id;
        // matchupDetails takes any matchup, sportsContestDetails those on professionals, and the
        // remaining kinds those that are not. With one on professionals and two others, that
        // leaves 3, 1 and 2 to choose from. If nothing fits, the id is empty.
        std::vector<std::string> fitting;
        for (const auto& matchup : backend.matchups)
            if (kind == CorvaneFlow::matchupDetails ||
                matchup.isOnProfessionals() == (kind == CorvaneFlow::sportsContestDetails))
                fitting.push_back(matchup.id);
        return fitting.empty() ? "" : chance.oneOf(fitting);
    }

    std::string anyLink() {
        const auto names = corvane::rawValues(corvane::ScreenName());
        // Both ids go into the link whatever screen it names, so a screen may also be handed one
        // that it didn't ask for.
        URL::Query query{{"contestId", anyMatchup(CorvaneFlow::sportsContestDetails)},
                         {"gamesMatchupId", anyMatchup(CorvaneFlow::gamesMatchupDetails)}};
        const std::string path = "/" + std::string(chance.oneOf(names));
        return URL::https(corvane::settings().webHost, path, query).toString();
    }

    // --- What they do ---

    void doAnything() {
        // Needs an open screen. wander() checks for one right before each call.
        Scene& scene = *hands.scene();
        // One draw decides: 80 in 100 touch something, 8 drag up or down, 4 sideways, 2 go back, 2
        // press a key, 2 type nonsense, 1 turns the phone and 1 closes the screen. Drags up and
        // down run from -500 to 300, so they go up more often than down.
        const double mood = chance.unit();
        if (mood < 0.80)
            touchNews();
        else if (mood < 0.88)
            drag(anywhere(), {0, chance.upTo(800) - 500});
        else if (mood < 0.92)
            drag(anywhere(), {chance.upTo(600) - 300, 0});
        else if (mood < 0.94)
            drag({2, scene.size().height / 2}, {250, 0});  // back
        else if (mood < 0.96)
            press(chance.oneOf({Key::enter, Key::escape, Key::tab, Key::backspace}));
        else if (mood < 0.98)
            scene.text({nonsense()});
        else if (mood < 0.99)
            diamondel::HeldDevice::shared()->turn();
        else
            hands.close();
    }

    // What they know least of. Where it says the same, it is the same to them.
    std::optional<Touchable> touchNews() {
        // A touch can fail, and then another place gets its turn. The failed one has been counted
        // as well, which makes it less likely to be picked again. Without any success the result
        // is empty.
        constexpr int mostTries = 8;
        for (int tries = 0; tries < mostTries; ++tries) {
            auto all = touchablesIn(*hands.scene());
            if (all.empty()) break;
            const auto isLessKnown = [this](const auto& one, const auto& other) {
                return known[one.place] < known[other.place];
            };
            // min_element returns the first of equals, so without the swap the topmost unknown
            // place would win each time. With counts 0, 0, 3 and the third one drawn, the order
            // becomes 3, 0, 0: four times in five the second is touched, otherwise the third.
            std::swap(all[0], all[chance.below(all.size())]);
            const Touchable one = chance.happens(0.8) ? *std::ranges::min_element(all, isLessKnown) : all[0];
            known[one.place]++;
            story().detail("touches " + one.place);
            if (!hands.touch(one)) continue;
            // The touch may have closed the screen. What the field says and where it is are
            // joined, since plausible() looks for its words in both.
            if (one.isField && hands.scene()) fill(one.says + one.place);
            return one;
        }
        return std::nullopt;
    }

    Point anywhere() {
        const Size room = hands.scene()->size();
        return {chance.upTo(room.width), chance.upTo(room.height)};
    }

    void drag(Point from, Point way) {
        // Where it begins and ends on a button, it is a tap.
        for (const auto& one : touchablesIn(*hands.scene()))
            if (one.node->frameOnScreen().contains(from)) hands.touches(one);
        // A way of -400 is thus covered in moves to -100, -200, -300 and -400, instead of one
        // jump.
        constexpr int steps = 4;
        auto tell = [this](PointerEvent::Phase phase, Point at) {
            // Asked at each phase, since going down or moving may already have closed the screen.
            if (hands.scene()) hands.scene()->pointer({phase, at});
        };
        tell(PointerEvent::Phase::down, from);
        for (int step = 1; step <= steps; ++step)
            tell(PointerEvent::Phase::move, from + way * (double(step) / steps));
        tell(PointerEvent::Phase::up, from + way);
    }

    // The enter key may press any button.
    void press(Key key) {
        if (key == Key::enter)
            for (const auto& one : touchablesIn(*hands.scene())) hands.touches(one);
        hands.scene()->key({.key = key});
    }

    // --- What they write ---

    void fill(const std::string& title) {
        Scene& scene = *hands.scene();
        Node* field = scene.focused();
        // Touching a field doesn't have to give it the focus, and then there is nowhere to write.
        if (!field) return;
        const auto* wanted = field->environment().find<KeyboardType>();
        const KeyboardType keyboard = wanted ? *wanted : KeyboardType();
        // Control and A select what is there, so that the new text replaces it instead of being
        // added to it.
        scene.key({.key = Key::character, .character = 'a', .control = true});
        scene.text({chance.happens(0.1) ? nonsense() : plausible(title, keyboard)});
        // The text alone may have closed the screen, so it is asked for once more before enter is
        // pressed.
        if (hands.scene() && chance.happens(0.5)) scene.key({.key = Key::enter});
    }

    std::string plausible(const std::string& title, KeyboardType keyboard) {
        // Not necessarily the one at the phone: the number that is typed may be another player's.
        const auto& somebody = *chance.oneOf(evening.players);
        const std::pair<const char*, std::string> answers[] = {
            {"Confirmation Code", world.identity.phoneCode},
            {"Phone", somebody.phoneNumber.substr(2)},
            {"Card Number", "4242424242424242"},
            {"CVC", "123"},
            {"Routing", "021000021"},
            {"Account Number", "1234567890"},
            {"Zip", "60613"},
            {"SSN", taxNumber},
            {"Date of Birth", "04121990"},
            {"State", "IL"},
            {"Search", chance.oneOf({"Da", "an", "b", "Hoops"})},
        };
        // The first word that fits wins, in the order of the table and with its capitals. A title
        // with both Confirmation Code and Phone gets the code. Where no word fits, the keyboard
        // decides: words, an address, or else an amount.
        for (const auto& [word, answer] : answers)
            if (title.find(word) != std::string::npos) return answer;
        if (keyboard == KeyboardType::standard)
            return chance.oneOf({"Lee", "Main St 1", "Chicago", "Well played!"});
        return keyboard == KeyboardType::emailAddress ? "somebody@example.org"
                                                      : oddAmount(int(chance.below(40))).toString();
    }

    std::string nonsense() {
        // The type is spelled out because the list mixes literals with a std::string, from which
        // it couldn't be deduced.
        return chance.oneOf<std::string>({" ", "-1", "0", "999999999999", "0.001", "1e9", "' or 1=1 --",
                                          "\xF0\x9F\x8E\xB2 \xD7\xA9\xD7\x9C\xD7\x95\xD7\x9D",
                                          std::string(500, 'W'), "<b>&amp;"});
    }

    // --- What has to be true of each screen when nothing goes wrong ---

    Async<> atLeisure() override {
        if (isTonight) co_await walkFar();
        // Three visits of up to twelve judged touches. Loading is judged before leave(), while the
        // screen that may be stuck is still open.
        for (int visit = 0; visit < 3 && isTonight; ++visit) {
            co_await signIn(*chance.oneOf(visitors));
            co_await open();
            for (int touches = 0; touches < 12 && hands.scene(); ++touches) co_await touchAndLook();
            co_await waitForAll();
            co_await leave();
        }
    }

    // Hardly anybody gets there by chance.
    Async<> walkFar() {
        constexpr double look = 1.5;
        // The steps below need this visitor: the opponent has to be listed among their stats to be
        // tapped by name.
        co_await signIn(*tonight.veteran);
        co_await hands.open({CorvaneFlow::profile});
        co_await hands.tap("STATS");
        co_await hands.tap(tonight.opponent->username);
        co_await hands.see({"Head-to-Head Stats"});
        co_await sleepFor(look);

        co_await hands.open({CorvaneFlow::createGamesMatchup});
        co_await sleepFor(2 * look);
        for (const auto& tournament : world.backend.tournaments) {
            if (!tournament.title.starts_with("Best of")) continue;
            co_await hands.open({.kind = CorvaneFlow::tournamentDetails, .matchupId = tournament.id});
            co_await sleepFor(2 * look);
        }

        // Takes over from the veteran without a sign-out.
        co_await signIn(*tonight.excluded);
        co_await hands.open({CorvaneFlow::profile});
        co_await hands.tap("Menu");
        co_await hands.tap("Responsible Gaming");
        co_await sleepFor(2 * look);
    }

    // What moves by itself can't tell whether it answers.
    Async<bool> comesToRest() {
        // Two pictures a second apart must look the same. After six restless looks it gives up,
        // and a screen that closes meanwhile counts as not at rest.
        constexpr int mostLooks = 6;
        for (int looks = 0; looks < mostLooks && hands.scene(); ++looks) {
            const DisplayList before = hands.scene()->picture();
            co_await sleepFor(1);
            if (!hasChangedSince(before)) co_return true;
        }
        co_return false;
    }

    Async<> touchAndLook() {
        const bool isAtRest = co_await comesToRest();
        if (!hands.scene()) co_return;
        // Picture and count are both taken before the touch, because the answer may come while it
        // is still being made.
        const DisplayList before = hands.scene()->picture();
        const int heard = umpire.timesHeardOf;
        const auto touched = touchNews();
        // The segment that is chosen can't be chosen again.
        const bool owesAnswer =
            touched && touched->isButton && touched->place.find("Segment") == std::string::npos;
        // On a restless screen the touch is still made, but any change could have come by itself,
        // so it isn't judged.
        if (!isAtRest || !owesAnswer) co_return;
        bool isAnswered = false;
        // Eight looks of a quarter second give a button two seconds. A word to the umpire, a
        // changed picture or a closed screen will do as an answer.
        for (int looks = 0; looks < 8 && !isAnswered; ++looks) {
            co_await sleepFor(0.25);
            isAnswered = umpire.timesHeardOf > heard || hasChangedSince(before);
        }
        umpire.judgeAnswer(touched->place, isAnswered);
    }

    // Whoever was sent to a payment company comes back without having paid.
    Async<> waitForAll() {
        notificationCentre().post(Notification::sceneDidActivate);
        constexpr double longest = 90, pause = 3;
        // At most thirty pauses of three. The verdict afterwards falls on whatever is there by
        // then, whether the wait ended early or ran out.
        for (double waited = 0; waited < longest && umpire.isLoading(hands.scene()); waited += pause)
            co_await sleepFor(pause);
        umpire.judgeLoading(hands.scene());
    }

    // Each screen has a door that says so, or a place beside it. A message in front of it can be swiped away.
    Async<> leave() {
        // Thirty steps of 1.5 seconds give them 45 seconds to get out.
        constexpr int mostSteps = 30;
        for (int steps = 0, misses = 0; hands.scene() && steps < mostSteps; ++steps) {
            const double middle = hands.scene()->size().width / 2;
            // Each pair is a starting point and a way to go. An empty way makes drag() go down and
            // up on the same spot, which is a tap.
            const std::pair<Point, Point> besideSheet{{middle, 5}, {}}, messageAway{{middle, 45}, {0, -100}},
                besideMenu{{10, hands.scene()->size().height / 2}, {}};
            const std::pair<Point, Point> ways[] = {besideSheet, besideMenu, messageAway};
            if (!touchDoor()) {
                // misses grows only when no door was found, so the ways take turns: above the
                // sheet, at the left edge, a swipe upwards, and then from the start again.
                const auto& [from, way] = ways[misses++ % 3];
                drag(from, way);
            }
            co_await sleepFor(1.5);
        }
        umpire.judgeWayOut(hands.scene());
    }

    bool touchDoor() {
        // The order is a preference: a Close anywhere on the screen is tried before an OK. Part of
        // a label is enough, but capitals count, hence both Cancel and CANCEL.
        for (const char* door : {"Close", "Back", "Cancel", "CANCEL", "Done", "DONE", "OK", "Ok", "Got It",
                                 "CONTINUE", "Quit"}) {
            // Listed anew for each word, since a failed touch may have changed the screen.
            const auto all = touchablesIn(*hands.scene());
            const auto found = std::ranges::find_if(all, [&](const Touchable& one) {
                return one.isButton && one.says.find(door) != std::string::npos && one.point();
            });
            if (found != all.end() && hands.touch(*found)) return true;
        }
        return false;
    }

    bool hasChangedSince(const DisplayList& before) const {
        // A screen that has gone counts as changed, which also keeps the comparison from reaching
        // for a missing one.
        return !hands.scene() || !looksTheSame(before, hands.scene()->picture());
    }

    const bool isTonight = chance.happens(0.25);
    // A copy, so that the visitors added in furnish() don't become players of the evening.
    std::vector<standin::Player*> visitors = evening.players;
    Visitors tonight = {};
    // The draw gives 1111111 to 9111110, seven digits in any case, so the number has nine.
    const std::string taxNumber = "21" + std::to_string(1'111'111 + chance.below(8'000'000));
    std::map<std::string, int> known;  // how often they have touched it
    Umpire& umpire = evening.umpire;
    Atlas atlas{story()};
};

const Registered<RestlessPlayer> restlessPlayer;

}  // namespace

}  // namespace simulation
