/*
 * Builds the card from which a player invites others: a QR code, a button for text invites, a
 * checkbox for the public feed and DONE. All state that changes lives in the owned model; the view
 * reads it and hands taps back. DONE goes to submit(), which closes the sheet, publishes first, or
 * raises showAreYouSure, and that flag opens the popup laid over the card. The model ends the
 * presentation through the action given to it here, which sets isPresented to false.
 */
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"

#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Images/QRCode.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SystemActivityView.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheetViewModel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

// Drawn as the content of the LoadedView in body, so it depends on model->url having loaded. The
// optional link is unwrapped with an empty text as fallback, and the button's copy of the shared
// pointer keeps the model alive as long as the button.
static View ways(const std::shared_ptr<MatchupShareSheetViewModel>& model) {
    View label = text("SEND TEXT INVITES")
                     .frame({.maxWidth = infinity})
                     .overlay(image("share_icon").resizable().frame(16, 16), Alignment::trailing);
    return vstack(
        {.spacing = 20},
        {
            QRCode{.url = model->url().value_or("")}.frame(180, 180).clipShape(roundedRectangle(12)),
            text("Scan QR Code to join matchup").font(CorvaneFont::h7),
            CorvaneTextBoxDivider{.text = localized("OR")},
            button(label, [=] { model->sendTextInvites(); })
                .buttonStyle(CorvaneButtonStyle::primarySmallExtended),
        });
}

View MatchupShareSheet::body(Context& context) const {
    // The action copies the binding rather than capturing the view, so the model can close the
    // sheet without knowing anything about the component.
    auto model = context.owned<MatchupShareSheetViewModel>(
        matchupOption, Action([isPresented = isPresented] { isPresented = false; }));
    const auto& problem = model->publishing.errorMessage();

    // A gyp gets no checkbox, in step with the model, where shareToPublicFeed starts as false for
    // that kind. DONE is disabled while publishing runs, so that a second tap can't submit again
    // during the request. If it fails, the card stays and the banner shows the message.
    View card =
        vstack(
            {.spacing = 20},
            {
                text(localized(model->inviteTitle())).font(CorvaneFont::h17).padding(Edge::top, 30),
                LoadedView{
                    .of = model->url, .empty = View(), .margin = 0, .content = [=] { return ways(model); }},
                model->option.kind == MatchupShareSheetOption::gyp
                    ? View()
                    : CheckBoxOptionView{.text = "Share to Public Feed",
                                         .checked = model->shareToPublicFeed,
                                         .font = CorvaneFont::h6}
                          .frame({.maxWidth = infinity}),
                problem ? View(ErrorBannerView{.text = *problem}) : View(),
                button("DONE", [=] { model->submit(); })
                    .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                    .disabled(model->publishing.isLoading()),
            })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 20)
            .foregroundColor(CorvaneColor::onBackground)
            .apply(sheetGround, 40);

    // The spacer takes the height above and pushes the card to the lower edge. In the popup only
    // the secondary button reaches the model; going back to share needs no action of its own.
    return vstack({.spacing = 0}, {spacer(), card})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Did you forget to share the matchup?",
                             .primaryActionTitle = "YES, GO BACK TO SHARE",
                             .primaryAction = [] {},
                             .secondaryActionTitle = "NO, I SHARED VIA QR CODE",
                             .secondaryAction = [=] { model->sharedViaQRCode(); },
                             .isPresented = model->showAreYouSure}})
        .apply(CorvanePartialSheet{.isPresented = model->showShareSheet, .contentView = [=] {
                                       return SystemActivityView{.text = model->url().value_or("")};
                                   }});
}

static View preview(const MatchupShareSheetOption& option) {
    return MatchupShareSheet{.matchupOption = option, .isPresented = Binding<bool>::constant(true)}
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea());
}
// The provider has to be set before the sheet is built, because the model asks for its link as
// early as init(). This one hands the link back as it came, without a request.
static const Preview sharing("Share a matchup", [] {
    container().resolve<DeeplinkService>()->deeplinkProvider = [](std::string link) -> Async<std::string> {
        co_return link;
    };
    return preview({MatchupShareSheetOption::matchup, "1"});
});
static const Preview failed("Share a matchup, failed", [] {
    container().resolve<DeeplinkService>()->deeplinkProvider = nullptr;
    return preview(
        {.kind = MatchupShareSheetOption::gyp, .matchupId = "1", .teamId = "2", .isForTeammate = true});
});

}  // namespace corvane
