/*
 * Shows one matchup by its id and keeps it up to date. The view model asks for it and holds the
 * last answer, and body draws the card, a skeleton or a notice from what is held. The result is
 * then wrapped for accepting and for signing in on a tap.
 */
#include "CorvaneSDK/Contests/PublicFeed/ContestCardStandalone.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

namespace {

// The last state stays when a refresh fails, or when the matchup is gone.
class ContestCardStandaloneViewModel : public ObservableObject {
 public:
    explicit ContestCardStandaloneViewModel(std::string matchupId) : matchupId(std::move(matchupId)) {}
    void init() {
        // Without an id there is nothing to ask for, so contest is stopped instead of loaded.
        if (matchupId.empty())
            contest.stop();
        else
            contest.load();
    }

    using Contest = std::optional<MatchupType>;
    Loaded<Contest> contest{
        this, [this] {
            // Taken inside the closure, so a load uses the source and the player of its own time
            // and not those of the constructor.
            const FeedSource source = feedSource();
            return updates(source.api,
                           MatchupByIdFiringQuery{.id = matchupId, .currentUserId = source.player})
                .map([this](const auto& update) -> Result<Contest, APIError> {
                    // An error is passed on as it is. An answer without a matchup becomes
                    // contest(), the value held at that time, which is still empty if none has
                    // come before.
                    if (!update) return update.error();
                    return update.value() ? Contest(*update.value()) : contest();
                });
        }};

 private:
    const std::string matchupId;
};

}  // namespace

View ContestCardStandalone::body(Context& context) const {
    const auto model = context.owned<ContestCardStandaloneViewModel>(matchupId);
    const auto& contest = model->contest();
    // The id is checked as well, so an empty one leads to the notice whatever isLoading says.
    const bool isOnItsWay = !matchupId.empty() && model->contest.isLoading();
    // A contest that is held comes before the loading state, so a refresh leaves the card in place
    // instead of showing the skeleton again.
    View card = contest      ? View(ContestCard{.contest = *contest})
                : isOnItsWay ? View(ContestFeedCardSkeleton{})
                             : View(ContestCardNoContest{});
    // contestID stays empty in the analytics until a contest has arrived.
    return card.apply(acceptingCards)
        .apply(AuthenticateOnTap{.analyticName = "ContestCardComponentPressed",
                                 .analyticProperties = {{"contestID", contest ? contest->id() : ""}}});
}

}  // namespace corvane
