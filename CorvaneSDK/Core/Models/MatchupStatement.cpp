/*
 * Puts the terms of a matchup into one sentence that says when its user's side wins. statement()
 * chooses the way: two players go through TheStatement::create(), a recreational game through
 * gamesStatement(), two teams through teamStatement(). For players, create() picks a phrase by the
 * metrics and sets the opening and the first player's name before it. The phrases bring their own
 * leading space or "'s" and their full stop, so the parts are joined as they are. An empty phrase
 * means that no wording fits, and leaves the whole statement empty.
 */
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"

#include "CorvaneSDK/Core/Models/GamesStatement.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

const Decimal half = 0.5_decimal;

std::string one(const Metric& metric) {
    return lowercased(metric.displayName);
}
std::string many(const Metric& metric) {
    return lowercased(metric.pluralDisplayName);
}

// "1 stroke", "2 strokes"
std::string counted(const Decimal& count, const std::string& unit) {
    // Everything but exactly 1 takes the plural, so 0 and 1.5 do too.
    return count.toString() + " " + unit + (count == 1 ? "" : "s");
}

// The callers pass numbers that aren't negative, so how it rounds below zero doesn't matter.
Decimal floor(const Decimal& number) {
    return number.rounded(0, Rounding::down);
}

// How much better one of two results in the same event has to be. Nothing for spreads that don't occur.
std::string headStart(const std::string& result, const std::string& unit, const Decimal& spread) {
    // Lower is better here, and the spread is added to the first result. With whole results,
    // taking away 1 or a half turns "better" into "better than or equal to".
    if (spread == -1 || spread == -half) return result + " is better than or equal to ";
    if (spread < -half) {
        const Decimal size = spread.absolute(), whole = floor(size);
        // A whole spread of -2 leaves room to be 1 worse, since 2 worse would be a tie. With -2.5
        // one may be 2 worse, so the size is rounded down instead.
        return result + " is better or within " + counted(size == whole ? size - 1 : whole, unit) +
               " worse than ";
    }
    // Half a point added changes nothing between whole results: whoever is better by at least 1
    // still is.
    if (spread.isZero() || spread == half) return result + " is better than ";
    // A spread of 1.5 takes a lead of at least 2, which reads "more than 1". Between 0 and 1 only
    // the half, handled above, has a wording.
    return spread < 1 ? "" : result + " is more than " + counted(floor(spread), unit) + " better than ";
}

}  // namespace

std::string TheStatement::create() const {
    using enum Metric::ComparisonType;
    // Both metrics have to be compared the same way. A mixed pair gets no phrase, unless it is
    // about darts.
    const auto both = [this](Metric::ComparisonType type) {
        return player1Metric.comparisonType == type && player2Metric.comparisonType == type;
    };
    // Darts comes first, because those metrics have their own wording however they are compared.
    const std::string rest = isAboutDarts()                ? atDarts()
                             : both(lessThanAgainstItself) ? inTheSameEvent()
                             : both(lessThan)              ? fewer()
                             : both(greaterThan)           ? more()
                                                           : "";
    if (!rest.empty()) return opening() + " " + shortName(player1) + rest;
    logError("TheStatement.create() hit default with spread=" + spread.toString() +
                 " p1 metric=" + player1Metric.id + " p2 metric=" + player2Metric.id,
             "Corvane");
    return "";
}

std::string TheStatement::opening() const {
    if (!includePronoun) return "If";
    if (!forceThirdPerspective && perspective.id == CorvaneUser::current().id) return "You win if";
    return capitalized(perspective.username) + " wins if";
}

std::string TheStatement::ending() const {
    // The interval is named only from 2 on. statement() leaves it at 1, so its sentences end with
    // a plain full stop.
    return interval.interval > 1 ? " in the " + lowercased(interval.displayName) + "." : ".";
}

std::string TheStatement::more() const {
    // The spread goes to the first player, and more is better. At -1.5 they need "over 1.5 more
    // hits", at 0 "more hits", and at 0.5 "as many or more hits", because the half settles a tie.
    // From 1 on the sum is spelled out: "'s hits plus 2 are more than T. Okafor's." Other spreads
    // between 0 and 1 give nothing.
    const std::string size = spread.absolute().toString();
    std::string amount;
    if (spread == -1)
        amount = "over 1 more " + one(player1Metric);
    else if (spread < -1 || spread == -half)
        amount = "over " + size + " more " + many(player1Metric);
    else if (spread.isZero())
        amount = "more " + many(player1Metric);
    else if (spread == half)
        amount = "as many or more " + many(player1Metric);
    else if (spread >= 1)
        amount = many(player1Metric) + " plus " + size + " are more";
    else
        return "";

    const bool counts = spread >= 1;
    // The second metric is named only if it differs from the first: "has more hits than T. Okafor
    // has runs".
    const std::string other =
        player1Metric == player2Metric ? "" : (counts ? " " : " has ") + many(player2Metric);
    return (counts ? "'s " : " has ") + amount + " than " + shortName(player2) + (counts ? "'s" : "") +
           other + ending();
}

std::string TheStatement::fewer() const {
    const std::string other = player1Metric == player2Metric ? "" : many(player2Metric);
    // Between whole results an added half still takes a lower number, so it reads like no spread
    // at all. Other spreads are spelled out, as in "minus 2 are less than", so this phrase is
    // never empty.
    if (spread.isZero() || spread == half)
        return " has fewer " + many(player1Metric) + " than " + shortName(player2) +
               (other.empty() ? "" : " has " + other) + ".";
    return "'s " + many(player1Metric) + (spread.isNegative() ? " minus " : " plus ") +
           spread.absolute().toString() + " are less than " + shortName(player2) + "'s" +
           (other.empty() ? "" : " " + other) + ".";
}

std::string TheStatement::inTheSameEvent() const {
    const std::string& strokes = Metric::strokes.id;
    // Only if both metrics are strokes does it speak of round scores. Otherwise the first metric's
    // name is used and the distance is counted in positions.
    const bool isGolf = player1Metric.id == strokes && player2Metric.id == strokes;
    const std::string how = isGolf ? headStart("round score", "stroke", spread)
                                   : headStart(one(player1Metric), "position", spread);
    return how.empty() ? "" : "'s " + how + shortName(player2) + "'s.";
}

bool TheStatement::isAboutDarts() const {
    constexpr std::string_view metrics[] = {"SCORES_180S", "HIGHEST_CHECKOUT", "AVERAGE_3_DARTS",
                                            "CHECKOUT_PERCENTAGE"};
    // Only the first player's metric decides.
    return std::ranges::find(metrics, player1Metric.id) != std::end(metrics);
}

std::string TheStatement::atDarts() const {
    const bool counts = player1Metric.id == "SCORES_180S";  // the others are a single figure
    // Between two averages there is room for a half that decides.
    const bool hasFractions =
        player1Metric.id == "AVERAGE_3_DARTS" || player1Metric.id == "CHECKOUT_PERCENTAGE";
    // A half has to be named where results have fractions: 95.2 plus 0.5 beats 95.6, though 95.2
    // is neither the same nor higher. For whole numbers it only settles a tie, which "as many or
    // more" or "the same or higher" tells.
    const bool adds = spread >= 1 || (spread == half && hasFractions);
    const std::string verb = counts ? " are " : " is ", size = spread.absolute().toString();
    std::string amount;
    if (spread == -1)
        amount = one(player1Metric) + " minus 1" + verb + "higher";
    else if (spread < -1 || spread == -half)
        amount = many(player1Metric) + verb + "over " + size + " higher";
    else if (spread.isZero())
        amount = (counts ? "more " : "a higher ") + many(player1Metric);
    else if (adds)
        amount = many(player1Metric) + " plus " + size + verb + (counts ? "more" : "higher");
    else if (spread == half)
        amount = (counts ? "as many or more " : "the same or higher ") + many(player1Metric);
    else
        return "";
    // Plain amounts follow a verb, "scores" or "has". The others already contain "is" or "are" and
    // hang on the player's name with "'s". The second player gets an "'s" only when something is
    // added, as their figure is then compared with a sum.
    const bool isPlain = spread.isZero() || (spread == half && !adds);
    return (!isPlain ? "'s "
            : counts ? " scores "
                     : " has ") +
           amount + " than " + shortName(player2) + (adds ? "'s" : "") + ending();
}

std::string TheStatement::teamStatement(const Team& team1, const Team& team2, const Decimal& spread,
                                        bool includePronoun, const std::string& winner) {
    const std::string start = includePronoun ? winner + " if the " + team1.fullName + " win"
                                             : "If the " + team1.fullName + " beats the " + team2.fullName;
    if (spread.isZero()) return start + (includePronoun ? "." : "");
    // The spread is added to the first team's points. At -3 it has to win by more than 3; at 3.5
    // the sentence is "You win if the Otters win, or lose by less than 3.5 points."
    const std::string points = counted(spread.absolute(), "point") + ".";
    if (spread.isNegative()) return start + " by more than " + points;
    return start + (includePronoun ? "," : "") + " or lose by less than " + points;
}

std::string statement(const CorvaneMatchup& matchup, bool forceThirdPerspective, bool includePronoun) {
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    if (!own || !other) return "";
    const auto seenBy = matchup.currentUser();
    // An onlooker isn't told "You win": the sentence names whoever stands for the side they were
    // given. If that side has nobody, it counts as their own, which also keeps seenBy from being
    // read while empty.
    const bool isOwn = matchup.isCurrentUserParticipant() || !seenBy;
    if (own->professionalPlayerDetails && other->professionalPlayerDetails) {
        const auto &first = *own->professionalPlayerDetails, &second = *other->professionalPlayerDetails;
        // Only the spread of the first side goes in; the second side's isn't used.
        return TheStatement{.perspective = isOwn ? CorvaneUser::current() : *seenBy,
                            .player1 = first.player,
                            .player1Metric = first.metric,
                            .player2 = second.player,
                            .player2Metric = second.metric,
                            .spread = first.spread,
                            .forceThirdPerspective = forceThirdPerspective,
                            .includePronoun = includePronoun}
            .create();
    }
    if (own->recreationalGameDetails) return gamesStatement(matchup);
    if (own->professionalTeamDetails && other->professionalTeamDetails)
        return TheStatement::teamStatement(own->professionalTeamDetails->team,
                                           other->professionalTeamDetails->team,
                                           own->professionalTeamDetails->spread, includePronoun,
                                           isOwn ? "You win" : capitalized(seenBy->username) + " wins");
    return "";
}

}  // namespace corvane
