/*
 * Shows a sheet in which the player switches on location and push notifications, one row for each.
 * PermissionsViewModifier puts the sheet over a screen and closes it when the player is done;
 * PermissionsView draws the rows from its view model and hands taps on Enable back to it. Location
 * is required to finish with DONE, push is not. The previews at the end feed the same view with a
 * model whose flags are set by hand.
 */
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"

#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

namespace {

// One permission with its explanation. The right side holds either a badge or the Enable button,
// so a permission that is on can't be switched off here.
struct PermissionsItem : Component<PermissionsItem> {
    // Only colours the description; the banner above the rows is drawn by PermissionsView.
    bool showError;
    bool isEnabled;
    // Title and description are looked up as localized texts, whereas howTo is shown just as it
    // comes.
    std::string icon, title, description;
    std::string howTo;  // while it is off
    Action enableButtonAction;

    View body(Context&) const {
        const View words =
            vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                   {
                       hstack({.spacing = 10}, {image(icon).resizable().scaledToFit().frame(30, 30),
                                                text(localized(title)).font(CorvaneFont::h6)}),
                       text(localized(description))
                           .font(CorvaneFont::h7)
                           .foregroundColor(showError ? CorvaneColor::error : CorvaneColor::onBackground),
                       isEnabled || howTo.empty() ? View()
                                                  : text(howTo)
                                                        .font(CorvaneFont::caption)
                                                        .foregroundColor(CorvaneColor::onBackgroundVariant),
                   });
        // The first frame sizes the tick, the second the capsule around it: a 14 by 10 tick in the
        // middle of 65 by 28.
        const View badge = image("checkmark_white")
                               .resizable()
                               .frame(14, 10)
                               .frame(65, 28)
                               .background(capsule().fill(CorvaneColor::liveGameGreen))
                               .overlay(capsule().strokeBorder(Color::white, 2))
                               .accessibilityLabel(title + " is on");
        // The identifier is built from the title before localization, such as "Enable Location",
        // so it is the same in every language.
        const View enable = button(text("Enable").font(CorvaneFont::h8), enableButtonAction)
                                .buttonStyle(CorvaneButtonStyle::primarySmall)
                                .accessibilityIdentifier("Enable " + title)
                                .fixedSize();
        return hstack({.spacing = 16}, {words, spacer(0), isEnabled ? badge : enable})
            .padding(Edge::vertical, 20);
    }
};

// A refusal can only be undone in the settings, so it gets other words than a permission that was
// simply not given yet.
std::string locationProblem(bool isRefused) {
    return isRefused ? "Location permission was disabled for Corvane. Tap enable to change your settings."
                     : "You will need to enable location to use Corvane.";
}

}  // namespace

View PermissionsViewModifier::operator()(const View& screen) const {
    // Keeps its own copies of the binding and the action, because the sheet calls it long after
    // this modifier may be gone. The sheet is told to close before the caller's action runs, so
    // that action can already open something else.
    const auto done = [isPresented = isPresented, dismiss = dismiss] {
        isPresented = false;
        dismiss();
    };
    return screen.apply(CorvaneSheet{
        .isPresented = isPresented,
        .contentView = [=] { return PermissionsView{.dismiss = done}; },
        .site = site,
    });
}

View PermissionsView::body(Context& context) const {
    // A model that is handed in, as in the previews, is used as it is; otherwise the context owns
    // one for this view.
    const auto model = viewModel ? viewModel : context.owned<PermissionsViewModel>();
    const bool isLocationOn = model->isLocationPermissionEnabled();
    // With location off, DONE keeps the sheet open and raises the error, which brings up the
    // banner and colours the location row. Push being off holds nobody back.
    const auto done = [=, this] {
        if (isLocationOn)
            dismiss();
        else
            model->showEnableLocationError = true;
    };
    // The location row is disabled while a request is running, so a second tap can't start
    // another. Its howTo is filled only after a refusal, and that of the push row only after
    // Enable has failed to turn it on.
    const View permissions = vstack(
        {.spacing = 0},
        {
            image("permissions_icon").padding(Edge::bottom, 25),
            text("Enabling these permissions allows us to give you the best possible Corvane "
                 "experience.")
                .font(CorvaneFont::h6)
                .textAlignment(TextAlignment::center)
                .padding(Edge::bottom, 25),
            CorvaneDivider{.color = CorvaneColor::onBackground.opacity(0.6)},
            text("Enable Permissions")
                .font(CorvaneFont::h3)
                .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                .padding(Edge::top, 25),
            model->showEnableLocationError()
                ? ErrorBannerView{.text = locationProblem(model->isLocationRefused())}.padding(Edge::top, 10)
                : View(),
            PermissionsItem{.showError = model->showEnableLocationError(),
                            .isEnabled = isLocationOn,
                            .icon = "location_settings_icon",
                            .title = "Location",
                            .description = "Used to confirm you are in a legal state.",
                            .howTo = model->locationRemedy(),
                            .enableButtonAction = [=] { model->enableLocation(); }}
                .disabled(model->enablingLocation.isLoading()),
            PermissionsItem{
                .showError = model->showEnablePushError(),
                .isEnabled = model->isPushPermissionEnabled(),
                .icon = "push_settings_icon",
                .title = "Push Notifications",
                .description = "Used to notify you about your matchups.",
                .howTo = model->showEnablePushError() ? "This desktop shows no notifications." : "",
                .enableButtonAction = [=] { model->enablePush(); }},
        });
    const View way = button("DONE", done).buttonStyle(CorvaneButtonStyle::primary);
    // DONE stays outside the scroll view and so in reach on a low screen. The popup counts as seen
    // as soon as it appears, whatever the player then chooses.
    return vstack({.spacing = 0},
                  {
                      scrollView({.indicators = false, .hugs = true},
                                 permissions.padding(Edge::horizontal | Edge::top, corvaneHorizontal)),
                      way.padding(Edge::top, 5).padding(Edge::horizontal | Edge::bottom, corvaneHorizontal),
                  })
        .frame({.maxWidth = infinity})
        .foregroundColor(CorvaneColor::onBackground)
        .onAppear([] { userDefaults().set("hasSeenPermissionsPopup", true); })
        .apply(trackScreenView, "permissions");
}

// --- Previews ---

namespace {

// The model's own init() would subscribe to the push status, and its news could overwrite the
// flags that preview() sets.
struct Sample : PermissionsViewModel {
    void init() {}  // asks no device
};

// Each argument sets both permissions alike: isOn the two switches, hasProblem the two errors.
View preview(bool isOn, bool hasProblem) {
    const auto model = make<Sample>();
    model->isLocationPermissionEnabled = isOn;
    model->isPushPermissionEnabled = isOn;
    model->showEnableLocationError = hasProblem;
    model->showEnablePushError = hasProblem;
    // A constant binding can't be changed, so the sheet stays open in the preview.
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(CorvaneSheet{.isPresented = Binding<bool>::constant(true), .contentView = [=] {
                                return PermissionsView{.viewModel = model, .dismiss = [] {}};
                            }});
}

const Preview off("Permissions", [] { return preview(false, false); });
const Preview on("Permissions, all there", [] { return preview(true, false); });
// Shows the banner, both descriptions in the error colour and the hint under the push row.
const Preview refused("Permissions, refused", [] { return preview(false, true); });

}  // namespace

}  // namespace corvane
