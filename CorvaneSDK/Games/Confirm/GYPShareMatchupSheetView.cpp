#include "CorvaneSDK/Games/Confirm/GYPShareMatchupSheetView.hpp"

#include "CorvaneSDK/Core/Components/Images/QRCode.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SystemActivityView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Device/System.hpp"

namespace corvane {

namespace {

View code(const std::string& link) {
    return vstack({.spacing = 10},
                  {
                      text("Scan QR Code").font(CorvaneFont::H6(Weight::bold)),
                      text("Show this to your friends to add them to the game instantly")
                          .font(CorvaneFont::body)
                          .textAlignment(TextAlignment::center),
                      QRCode{.url = link}
                          .frame(142, 142)
                          .clipShape(roundedRectangle(12))
                          .padding(Edge::vertical, isSmallDevice() ? 10 : 26),
                  })
        .padding(20)
        .frame({.maxWidth = infinity})
        .foregroundColor(CorvaneColor::onSurface)
        .background(roundedRectangle(16).fill(CorvaneColor::surface));
}

View way(const std::string& icon, const std::string& label, const Action& action) {
    return button(vstack({.spacing = 8},
                         {
                             image(icon).resizable().scaledToFit().frame(44, 44),
                             text(label).font(CorvaneFont::bodySmall(Weight::medium)),
                         })
                      .frame({.maxWidth = infinity})
                      .contentShape(),
                  action);
}

}  // namespace

View GYPShareMatchupSheetView::body(Context& context) const {
    const auto& model = viewModel;
    auto linkCopied = context.state(false);
    auto sharing = context.state(false);
    auto dismiss = context.environment<DismissAction>();

    const auto copy = [=] {
        container().resolve<Pasteboard>()->setString(*model->shareUrl());
        withAnimation(Animation::standard(), [=] { linkCopied = true; });
    };
    const auto invitation = [=] {
        return vstack({.spacing = 24}, {
                                           code(*model->shareUrl()),
                                           hstack({
                                               way("icon_imessage", "Text Message", [=] { sharing = true; }),
                                               way("icon_copy_link", "Copy Link", copy),
                                           }),
                                           linkCopied() ? text("Invite link copied to clipboard!")
                                                              .font(CorvaneFont::bodySmall(Weight::medium))
                                                              .foregroundColor(CorvaneColor::success)
                                                        : View(),
                                       });
    };
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = [=] { dismiss(); }},
                                               .title = NavText{.text = "INVITE PLAYERS"}},
                      LoadedView{.of = model->shareUrl, .empty = View(), .content = invitation}
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::vertical, 16),
                      button("Done", [=, this] { done(*model->createdContestId()); })
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::bottom, 30),
                  })
        .apply(CorvanePartialSheet{
            .isPresented = sharing,
            .contentView = [=] { return SystemActivityView{.text = model->shareUrl().value_or("")}; }})
        .onAppear([] { container().resolve<AnalyticsService>()->trackEvent("GYP_Invite"); });
}

}  // namespace corvane
