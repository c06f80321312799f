/*
 * Offers one button that asks the players found in the environment to join a matchup, and puts a
 * line of confirmation in its place once they have been asked. The view works out the names first
 * and then owns an Invitation, whose isSent and sending decide what is drawn.
 */
#include "CorvaneSDK/Core/Components/Sharing/PreselectedPlayers.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/SharingRequests.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/TableInputs.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

// Keeps its own constant copies of the matchup's id and the recipients, so that a second try after
// a failure goes to the same ones.
class Invitation : public ObservableObject {
 public:
    Invitation(std::string matchupId, std::vector<ShareItem> shareTo)
        : matchupId(std::move(matchupId)), shareTo(std::move(shareTo)) {}
    void init() { sending.onFailure(LoggedFailure{.log = "Failed to share matchup: "}); }

    Submission sending{this};
    Published<bool> isSent{this, false};

    void send() {
        sending.start([this]() -> Async<> {
            // The answer goes into isSent first, as the view reads it to swap the button for the
            // confirmation. False also throws, which brings up the banner and leaves the button
            // there for another try.
            isSent = co_await api->mutation(ShareContest{matchupId, shareTo});
            if (!isSent()) throw APIError("They couldn't be asked. Please try again.");
        });
    }

 private:
    Injected<GraphQLAPI> api;
    const std::string matchupId;
    const std::vector<ShareItem> shareTo;
};

// Only targets that are users have a name to show. Others are skipped here but stay in shareTo:
// with one user and one other target, the button names one and the request carries both.
std::string namesOf(const std::vector<ShareItem>& items) {
    MatchupPlayers players;
    for (const ShareItem& item : items)
        if (const auto* one = std::get_if<ShareItem::User>(&item.target)) players.push_back({one->user});
    // The qualifier picks the function of the outer namespace, which takes MatchupPlayers, and not
    // this one.
    return corvane::namesOf(players);
}

}  // namespace

View AskPreselectedPlayers::body(Context& context) const {
    const auto& shareTo = context.environment<PreselectedPlayers>().shareTo;
    const std::string names = namesOf(shareTo);
    // Returns before the Invitation is created, so a list without users shows nothing and can't be
    // sent.
    if (names.empty()) return {};
    const auto invitation = context.owned<Invitation>(matchupId, shareTo);
    if (invitation->isSent())
        return text(localized("Asked to join: %@", {names}))
            .font(CorvaneFont::bodySmall(Weight::medium))
            .foregroundColor(CorvaneColor::success)
            .textAlignment(TextAlignment::center);
    const auto& problem = invitation->sending.errorMessage();
    return vstack({.spacing = 12},
                  {
                      problem ? View(ErrorBannerView{.text = *problem}) : View(),
                      button(localized("Ask %@ to join", {names}), [=] { invitation->send(); })
                          .buttonStyle(CorvaneButtonStyle::secondaryBold)
                          .disabled(invitation->sending.isLoading()),
                  });
}

// Shows one name and then four, one of them long, to try how the label copes. Each name serves as
// the user's id too.
static const Preview asking("Ask the players in mind", [] {
    const auto ask = [](const std::vector<std::string>& names) {
        PreselectedPlayers players;
        for (const auto& name : names)
            players.shareTo.push_back({ShareItem::User{CorvaneUser{.id = name, .username = name}}});
        return AskPreselectedPlayers{.matchupId = "1"}.environment(players);
    };
    return previewScreen({ask({"ann"}), ask({"ann", "Maximilian the Magnificent", "bob", "casey"})});
});

}  // namespace corvane
