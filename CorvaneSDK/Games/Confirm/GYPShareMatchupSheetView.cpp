/*
 * Draws the last step, in which players are invited to the matchup that was created. Players
 * chosen beforehand are asked by the contest's id, others through a link that the model's shareUrl
 * loads. Done passes the same id on to whoever opened the sheet, while the close button merely
 * dismisses it.
 */
#include "CorvaneSDK/Games/Confirm/GYPShareMatchupSheetView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Sharing/GameInvitation.hpp"
#include "CorvaneSDK/Core/Components/Sharing/PreselectedPlayers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View GYPShareMatchupSheetView::body(Context& context) const {
    const auto& model = viewModel;
    auto dismiss = context.environment<DismissAction>();
    // This dereferences the link, so it must run only when there is one. It is therefore a closure
    // given to LoadedView, which has an empty view for the other case.
    const auto invitation = [=] { return GameInvitation{.link = *model->shareUrl()}; };
    const View ways =
        vstack({.spacing = 16},
               {
                   AskPreselectedPlayers{.matchupId = model->createdContestId().value_or("")},
                   LoadedView{.of = model->shareUrl, .empty = View(), .margin = 0, .content = invitation},
               })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::vertical, 16);
    // Drawing the sheet gets by without a contest id, but Done dereferences it: createdContestId
    // has to be set before the button is tapped.
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                               .title = NavText{.text = "INVITE PLAYERS"}},
                      scrollView({.indicators = false, .hugs = true}, ways),
                      button("Done", [=, this] { done(*model->createdContestId()); })
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::bottom, 30),
                  })
        .onAppear([] { container().resolve<AnalyticsService>()->trackEvent("GYP_Invite"); });
}

}  // namespace corvane
