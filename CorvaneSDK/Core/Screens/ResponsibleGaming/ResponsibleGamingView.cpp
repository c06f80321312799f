/*
 * Shows the whole way through a self-exclusion: the form, the last question and the notice that
 * one is in force. The root picks the form or the notice by the state of selfExclusionDate, and
 * the form pushes the confirmation on the stack. All of them share one view model, so the period
 * chosen in the form is the one that is confirmed and submitted. The model does the checking and
 * the request; the views only show its published state and call it.
 */
#include "CorvaneSDK/Core/Screens/ResponsibleGaming/ResponsibleGamingView.hpp"

#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

// One text for the form and the confirmation, so that both name the same consequences.
constexpr auto consequences =
    "    • You can open/access the app\n    • You can't deposit\n    • You can't accept a matchup\n"
    "    • You can't create a matchup";
constexpr auto learnMore = "LEARN MORE ABOUT RESPONSIBLE GAMING";

// The opener is taken from the context now, since the action runs after the body is built. The
// host is read from the settings at the moment of the tap.
Action openInformation(Context& context) {
    return [open = context.environment<OpenURL>()] {
        open("https://" + settings().webHost + "/pages/responsible-gaming.html");
    };
}

// The common frame of these screens: only the button on the left and the content differ.
View screen(const View& leading, const View& content) {
    return CorvaneNavigationView{
        .leading = leading, .title = NavText{.text = "Responsible Gaming"}, .content = content}
        .apply(onScreenGround);
}

// The way on, and the page that explains it all.
View buttons(const char* title, const Action& act, const Action& information) {
    return vstack({.spacing = 20},
                  {
                      button(title, act).buttonStyle(CorvaneButtonStyle::primary),
                      button(learnMore, information)
                          .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
                  })
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::vertical);
}

View warning() {
    return symbol("exclamationmark.circle")
        .resizable()
        .frame(90, 90)
        .foregroundColor(CorvaneColor::error)
        .padding(Edge::top, 34)
        .padding(Edge::bottom, 45);
}

// Takes the full width, because a text as narrow as its words would be centred by the stacks
// around it.
View leadingText(const Text& text) {
    return text.lineSpacing(5).frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

}  // namespace

View ResponsibleGamingNavigationStackView::body(Context&) const {
    return NavigationStackView{.root = ResponsibleGamingRoot{}};
}

View ResponsibleGamingRoot::body(Context& context) const {
    const auto model = viewModel ? viewModel : context.owned<ResponsibleGamingViewModel>();
    // Held by reference, as three things are asked of it: the date itself, whether it is loading
    // and whether loading failed.
    const auto& exclusion = model->selfExclusionDate;
    // A known date comes first and wins over loading and errors, so a reload does not hide an
    // exclusion that was already found.
    if (exclusion()) return SelfExclusionSetView{.viewModel = model};
    // No date, not loading and no error means that the answer has come and there is no exclusion.
    // Only then is the form shown.
    if (!exclusion.isLoading() && !exclusion.errorMessage()) return ResponsibleGaming{.viewModel = model};
    // Nobody sets an exclusion before it is known whether there is one.
    auto dismiss = context.environment<DismissAction>();
    // Left are loading and failure, which LoadedView shows. Its content is empty because a
    // finished load leads to one of the two returns above.
    return screen(
        NavCloseButton{.action = dismiss},
        vstack({LoadedView{.of = model->selfExclusionDate, .content = [] { return View(); }}, spacer()}));
}

View ResponsibleGaming::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    // Set by a tap on the drop-down field and handed to the wheel overlay at the end, which shows
    // itself by it.
    auto choosesPeriod = context.state(false);

    // The form scrolls apart from the buttons, which stay below it. The error banner takes its
    // place at the top only while bannerError holds a text.
    const View form =
        vstack({.spacing = 0},
               {
                   viewModel->bannerError()
                       ? ErrorBannerView{.text = *viewModel->bannerError()}.padding(Edge::top, 25)
                       : View(),
                   leadingText(text("Self-Exclusion").font(CorvaneFont::h12))
                       .padding(Edge::top, 40)
                       .padding(Edge::bottom, 6),
                   leadingText(text("Need a break? Set up time away from the app").font(CorvaneFont::h8))
                       .foregroundColor(CorvaneColor::onBackgroundVariant)
                       .padding(Edge::bottom, 24),
                   leadingText(text("How long do you want self-exclusion to last?").font(CorvaneFont::h7))
                       .padding(Edge::bottom, 12),
                   CorvaneDropDownField{.value = title(viewModel->timePeriod()),
                                        .action = [=] { choosesPeriod = true; }}
                       .padding(Edge::bottom, 36),
                   CheckBoxOptionView{.text = "I understand I cannot change this once it's submitted.",
                                      .checked = viewModel->checkBox,
                                      .font = CorvaneFont::h7}
                       .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                       .padding(Edge::bottom, 24),
                   leadingText(text("Self-exclusion means:").font(CorvaneFont::h6)).padding(Edge::bottom, 6),
                   leadingText(text(consequences).font(CorvaneFont::h13)).padding(Edge::bottom, 25),
               });
    // confirmsTerms() also sets or clears the banner, so a tap without the tick shows the error
    // and stays here, and one with it goes on. The next screen gets the same model and with it the
    // chosen period.
    const auto confirm = [=, this] {
        if (viewModel->confirmsTerms())
            stack->push(ResponsibleGamingConfirmationView{.viewModel = viewModel});
    };
    const auto wheel = [this] {
        using enum ResponsibleGamingTimePeriod;
        // The selection is the model's own timePeriod, which the drop-down field shows too, so the
        // two can't differ. Both name the period through title().
        return PickerWheel<ResponsibleGamingTimePeriod>{
            .options = {oneDay, oneMonth, oneYear},
            .selection = viewModel->timePeriod,
            .numberOfVisibleItems = 7,
            .content = [](ResponsibleGamingTimePeriod period, bool) { return text(title(period)); }};
    };
    // The overlay is applied to the whole screen and not to the form, so the wheel is not cut off
    // by the scroll view and covers the buttons as well.
    return screen(NavCloseButton{.action = dismiss},
                  vstack({.spacing = 0},
                         {
                             scrollView(form.padding(Edge::horizontal, corvaneHorizontal)),
                             buttons("CONFIRM", confirm, openInformation(context)),
                         }))
        .apply(PickerWheelOverlay{
            .title = "Select a Time period", .isPresented = choosesPeriod, .wheel = wheel});
}

// Asks once more and submits. The states of the submission follow as layers over the question: a
// loading overlay while it runs, a popup with the error if it fails, and another one when it has
// succeeded. After a failure the question is still there, so the player can try again.
View ResponsibleGamingConfirmationView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    // Made once here and used twice: by the button under the question and by the second action of
    // the success popup.
    const Action information = openInformation(context);

    const View question = vstack({.spacing = 0},
                                 {
                                     warning(),
                                     text("Are you sure?").font(CorvaneFont::h2).padding(Edge::bottom, 32),
                                     text(viewModel->confirmationMessage())
                                         .font(CorvaneFont::h5)
                                         .lineSpacing(5)
                                         .textAlignment(TextAlignment::center)
                                         .padding(Edge::bottom, 24),
                                     leadingText(text(consequences).font(CorvaneFont::h13)),
                                 })
                              .padding(Edge::horizontal, 40)
                              .padding(Edge::bottom, 25);
    // Going back pops only this screen; the form below still has its period and its tick, as they
    // live in the model. Leaving the flow is left to the success popup, whose two actions both
    // dismiss. A tap beside that popup does nothing, so the player has to choose one of them.
    return screen(NavBackButton{.action = [=] { stack->pop(); }},
                  vstack({.spacing = 0},
                         {
                             scrollView(question),
                             buttons(
                                 "CONFIRM SELF-EXCLUSION", [this] { viewModel->submit(); }, information),
                         }))
        .apply(loadingOverlayWhile, viewModel->submission.isLoading(), "Submitting self-exclusion...")
        .apply(FailurePopup{.title = "Error", .problem = viewModel->submission.errorMessage})
        .apply(OverlayPopup{.popup = {.title = "Self-Exclusion Active",
                                      .message = "Your self-exclusion is set",
                                      .primaryActionTitle = "DONE",
                                      .primaryAction = dismiss,
                                      .secondaryActionTitle = learnMore,
                                      .secondaryAction =
                                          [=] {
                                              // The flow is dismissed first, then the page opens,
                                              // so the player doesn't come back to the finished
                                              // question.
                                              dismiss();
                                              information();
                                          },
                                      .isPresented = viewModel->showExclusionSucceededPopup},
                            .allowTapToDismiss = false});
}

// The end of the way while an exclusion is in force: the cross and the OK button do the same, and
// nothing here leads to the form or changes the date.
View SelfExclusionSetView::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    const auto leave = [=] { dismiss(); };
    return screen(NavCloseButton{.action = leave},
                  vstack({.spacing = 0}, {
                                             warning(),
                                             text(localized("You currently have an exclusion set until %@",
                                                            {viewModel->formattedSelfExclusionDate()}))
                                                 .font(CorvaneFont::h2)
                                                 .lineSpacing(5)
                                                 .textAlignment(TextAlignment::center)
                                                 .padding(Edge::horizontal, 30),
                                             spacer(),
                                             buttons("OK", leave, openInformation(context)),
                                         }));
}

// --- Previews ---

namespace {

// Builds the root unless another screen is named, as the confirmation is. The type parameter hides
// the navigation's Screen inside this function.
template <class Screen = ResponsibleGamingRoot>
View preview(const std::function<void(ResponsibleGamingViewModel&)>& arrange) {
    auto model = make<ResponsibleGamingViewModel>();
    // Stops the loading that the model's init() starts, before arrange sets the state; an answer
    // arriving later would overwrite it.
    model->selfExclusionDate.stop();
    arrange(*model);
    return Screen{.viewModel = model}.environment(make<NavigationStack>());
}

const Preview request("Self-exclusion", [] {
    return preview([](auto& model) {
        // No longer loading, no error and no date: the root chooses the form. The result of
        // confirmsTerms() is dropped, as it is called for the banner that it sets while the box is
        // not ticked.
        model.selfExclusionDate.isLoading = false;
        model.confirmsTerms();
    });
});
const Preview notLoaded("Self-exclusion, not loaded", [] {
    return preview([](auto& model) {
        // With an error the root stays at LoadedView and offers no form.
        model.selfExclusionDate.isLoading = false;
        model.selfExclusionDate.errorMessage = "The backend can't be reached. Please try again.";
    });
});
// Nothing to arrange: this screen is shown directly, without the root that would look at the
// loading state.
const Preview confirmation("Self-exclusion, last question",
                           [] { return preview<ResponsibleGamingConfirmationView>([](auto&) {}); });
const Preview inForce("Self-exclusion in force", [] {
    // A date alone is enough for the root to choose the notice, whatever the loading state says.
    return preview([](auto& model) { model.selfExclusionDate = Date::parse("2027-12-25T12:00:00Z"); });
});

}  // namespace

}  // namespace corvane
