/*
 * Lists the player's finished attempts at a tournament with their scores, and marks the best one.
 * The attempts come from the optional details of the TournamentAttempt, in the order given there.
 * While the tournament isn't over, a line about replays follows, and tapping it runs the action.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentAttemptView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Games/Tournaments/LearnMore.hpp"

namespace corvane {

using Attempt = TournamentAttempt::Details::Attempt;

View TournamentAttemptView::body(Context&) const {
    // Missing details and an empty list come to the same thing here, and both lead to the text for
    // no attempts.
    const auto attempts =
        tournamentAttempt.details ? tournamentAttempt.details->attempt : std::vector<Attempt>();
    // An attempt without a number is shown as the first, and one without a score leaves its end of
    // the row blank. The badge needs isBest to be true, so an unset value shows none.
    auto row = [](const Attempt& attempt) {
        return hstack({
            text(ordinalString(attempt.attempt.value_or(1)) + " Attempt")
                .foregroundColor(CorvaneColor::onSurfaceVariant),
            attempt.isBest == true ? image("best_attempt").resizable().scaledToFit().frame(30, 15) : View(),
            spacer(),
            text(attempt.score.value_or("")).font(CorvaneFont::body(Weight::medium)),
        });
    };
    View none = text("No finished attempts yet. Your best score counts.")
                    .foregroundColor(CorvaneColor::onSurfaceVariant);
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 16},
                  {
                      text("YOUR ATTEMPTS").font(CorvaneFont::sectionHeader),
                      vstack({.spacing = 24}, {attempts.empty() ? none : forEach(attempts, row)})
                          .font(CorvaneFont::body)
                          .padding(24)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .foregroundColor(CorvaneColor::onSurface)
                          .background(roundedRectangle(24).fill(CorvaneColor::surface)),
                      isOver ? View() : learnMore("This tournament is replayable. ", action),
                  })
        .frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

static const Preview attempts("Tournament attempts", [] {
    TournamentAttempt some;
    some.details = TournamentAttempt::Details{.attempt = {{.attempt = 1, .score = "7"},
                                                          {.attempt = 2, .isBest = true, .score = "12"},
                                                          {.attempt = 3, .score = "9"}}};
    // isOver keeps its default of false, so both samples show the line about replays. The second
    // has no details and shows the empty state.
    auto view = [](const TournamentAttempt& attempt) {
        return TournamentAttemptView{.tournamentAttempt = attempt, .action = [] {}};
    };
    return previewScreen({view(some), view({})});
});

}  // namespace corvane
