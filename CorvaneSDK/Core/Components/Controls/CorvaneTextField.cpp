/*
 * Puts the text color, tint and disabled look on a plain text field, while the caller keeps the
 * text and hears about editing through onEditingChanged.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View CorvaneTextField::body(Context&) const {
    return textField({.prompt = titleKey, .onEditingChanged = onEditingChanged}, text)
        .foregroundColor(CorvaneColor::onBackground)
        .tint(CorvaneColor::corvanePrimary)
        .apply(paleWhenDisabled);
}

static const Preview plainTextFields("Plain text fields", [] {
    // A constant binding holds the sample text, so typing doesn't change it.
    auto field = [](const char* content) {
        return CorvaneTextField{.titleKey = "Your message", .text = Binding<std::string>::constant(content)};
    };
    return previewScreen({field(""), field("See you at the ballpark"), field("Disabled").disabled()});
});

}  // namespace corvane
