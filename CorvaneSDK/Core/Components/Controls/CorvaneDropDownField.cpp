/*
 * Shows a chosen value or, while that is empty, a fainter prompt, and leaves frame, arrow and tap
 * to CorvaneTextFieldStyle. It never changes the value: the action has to lead to a new one from
 * the owner.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

View CorvaneDropDownField::body(Context&) const {
    const bool isChosen = !value.empty();
    constexpr double asFaintAsAPrompt = 0.65;
    // Only the prompt goes through localized; the value appears as it was passed, so any
    // translating of it is up to the caller.
    return text(isChosen ? value : localized(placeholder))
        .opacity(isChosen ? 1 : asFaintAsAPrompt)
        .frame({.maxWidth = infinity, .alignment = Alignment::leading})
        .apply(CorvaneTextFieldStyle{
            .label = label, .showError = showError, .showDropDown = true, .action = action});
}

static const Preview dropDownFields("Drop-down fields", [] {
    const auto field = [](const char* value, bool showError = false) {
        return CorvaneDropDownField{.label = "State",
                                    .placeholder = "Choose a state",
                                    .value = value,
                                    .showError = showError,
                                    .action = [] {}};
    };
    return previewScreen({field(""), field("California"), field("", true), field("Disabled").disabled()});
});

}  // namespace corvane
