// The professionals' games, which decide sports matchups, and scorers who stumble.
#include "Programs/Simulation/Deeds.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"

namespace simulation {

namespace {

using standin::Professional;
using standin::ProfessionalGame;

// Sets up two games with their professionals and a recommended pairing for each, then moves the
// games on from look(). Around each move it adds up the players' money, which must stay the same,
// and it remembers the first outcome of each closed matchup, which must not change. Beside that, a
// scorer's report is sent a second time after a delay, and the figure it speaks of must stay as it
// is.
struct Professionals : Deeds {
    explicit Professionals(Evening& evening) : Deeds(evening) {
        furnish();
        may("scorers repeat themselves", 4, &Professionals::repeatOldReport);
    }

    void furnish() {
        auto& known = world.backend.professionals;
        // startsIn counts from the backend's present: 60 leaves the first game still to come, -100
        // has the second one begun already. A contest without teams leaves both names empty and
        // fills in the event instead.
        const struct {
            const char *sport, *home, *away, *event;
            double startsIn;
            std::map<std::string, Decimal> expected;
            std::vector<std::pair<const char*, const char*>> players;
        } all[] = {
            {"BASEBALL",
             "Foxgloves",
             "Anvils",
             "",
             60,
             Professional().expected,
             {{"Dario", "Quint"}, {"Owen", "Barrowby"}, {"Kofi", "Mensworth"}, {"Luis", "Calderas"}}},
            {"ROWING",
             "",
             "",
             "Single sculls",
             -100,
             {{"FINISH_POSITION", 2}},
             {{"Greta", "Halloran"}, {"Mina", "Osei"}, {"Tove", "Brandt"}}},
        };
        for (auto& [sport, home, away, event, startsIn, expected, players] : all) {
            auto& game = world.backend.professionalGames.emplace_back(
                ProfessionalGame{.sport = sport,
                                 .homeTeam = home,
                                 .awayTeam = away,
                                 .event = event,
                                 .startsAt = world.backend.now() + startsIn,
                                 .isRegular = true});
            // Sides alternate, so of four players the first and third are at home and the second
            // and fourth away. The last two are thus opponents, which the recommendation below
            // relies on.
            for (bool isAtHome = true; auto& [firstName, lastName] : players) {
                known.push_back({.firstName = firstName,
                                 .lastName = lastName,
                                 .team = isAtHome ? home : away,
                                 .gameId = game.id,
                                 .expected = expected});
                isAtHome = !isAtHome;
            }
            // Steps back from the last element, so each game needs at least two players and known
            // must keep its elements side by side. The pointer holds only until the next
            // push_back.
            const auto* lastTwo = &known.back() - 1;
            world.backend.recommendations.push_back(
                {.ownerId = lastTwo[0].id, .opponentId = lastTwo[1].id, .metric = expected.begin()->first});
        }
    }

    void look() override {
        // However often look() is called, the games move at most once in secondsPerMove.
        if (now() - movedAt < standin::secondsPerMove) return;
        movedAt = now();
        // Nothing is awaited between the two sums, so a difference can only come from the move
        // itself.
        const Decimal before = allMoney();
        standin::playProfessionalGames(world.backend);
        must(allMoney() == before, "A game has ended, and money has moved");
        // try_emplace stores the outcome at the first sight of a closed matchup and afterwards
        // returns the stored one, so a later change shows up as a mismatch. The matchup needs at
        // least one group.
        for (const auto& matchup : world.backend.matchups)
            if (matchup.isOnProfessionals() && matchup.status.starts_with("CLOSED"))
                must(outcomes.try_emplace(matchup.id, matchup.groups[0].outcome).first->second ==
                         matchup.groups[0].outcome,
                     "A matchup was settled twice");
        world.backend.publish();
    }

    // The newest word holds, however late an older one arrives.
    void repeatOldReport() {
        const Professional& one = chance.oneOf(world.backend.professionals);
        if (one.reports.empty()) return;
        const auto& [metric, number] = *one.reports.begin();
        // Copied now, with today's figure and number. By the time it is sent, up to 100 later,
        // newer reports may have come in, and the original entry may have moved on.
        const standin::ScorersReport report{one.id, metric, one.figures.at(metric), number};
        later(chance.upTo(100), [=, this] {
            // A copy, since receive() could change the figure in place. If nothing newer has
            // arrived, the report repeats what is known, and the figure must stay the same then
            // too.
            const Decimal before =
                world.backend.professional(report.professionalId).figures.at(report.metric);
            standin::receive(world.backend, report);
            must(world.backend.professional(report.professionalId).figures.at(report.metric) == before,
                 "An old report has replaced a newer one");
        });
    }

    Decimal allMoney() const {
        Decimal money = 0;
        // What is on its way counts as well, or money that has left a balance without arriving yet
        // would look lost.
        for (const auto& player : world.backend.players) money += player.balance + player.onItsWay;
        return money;
    }

    double movedAt = 0;
    std::map<std::string, std::string> outcomes;  // by matchup
};

const Registered<Professionals> professionals;

}  // namespace

}  // namespace simulation
