/*
 * Draws the sheet in which a player types a new username and saves it. The field writes straight
 * into the model, and both the SAVE button and the keyboard's submit key call its submit(). The
 * result comes back through published values: an error shows a banner and returns the focus to the
 * field, success closes the sheet.
 */
#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameSheet.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameViewModel.hpp"

namespace corvane {

View EditUsernameSheet::body(Context& context) const {
    auto model = context.owned<EditUsernameViewModel>();
    // Starts as true, so the field has the focus as soon as the sheet opens.
    auto typing = context.state(true);
    // Read once per drawing, so the field's error style, the banner and the watch on has_value()
    // agree with each other.
    const auto error = model->errorMessage();
    return vstack({.spacing = 16},
                  {
                      text("Edit username").font(CorvaneFont::h3).padding(Edge::top, 30),
                      text("Change your username")
                          .font(CorvaneFont::h7)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                      CorvaneTextField{.titleKey = "Your username", .text = model->username}
                          .apply(CorvaneTextFieldStyle{.showError = error.has_value()})
                          .accessibilityIdentifier("username")
                          .focused(typing)
                          .onSubmit([=] { model->submit(); }),
                      error ? View(ErrorBannerView{.text = *error}) : View(),
                      button("SAVE", [=] { model->submit(); })
                          .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                          .padding(Edge::top, 10)
                          .padding(Edge::bottom, 43),
                  })
        .padding(Edge::horizontal, corvaneHorizontal)
        .foregroundColor(CorvaneColor::onBackground)
        .apply(loadingOverlayWhile, model->isLoading(), "Validating username...")
        .onChange(model->username(), [=] { model->errorMessage = std::nullopt; })
        .onChange(error.has_value(),
                  [=](bool failed) {
                      // Runs when an error appears or goes away, and acts on the first case alone.
                      // An edit clears the error, which must not move the focus.
                      if (failed) typing = true;
                  })
        .onChange(model->success(), [=, this] { isPresented = false; });
}

static const Preview sheet("Edit username", [] {
    return previewScreen({EditUsernameSheet{.isPresented = Binding<bool>::constant(true)}});
});

}  // namespace corvane
