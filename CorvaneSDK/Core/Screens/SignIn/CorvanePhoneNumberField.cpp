/*
 * Draws a phone number field that rewrites its bound text in the usual notation once it is a valid
 * number, with a fixed US country code in front if wanted. The text lives only in the caller's
 * binding; the one state kept here is whether the popup about other countries is showing.
 */
#include "CorvaneSDK/Core/Screens/SignIn/CorvanePhoneNumberField.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Country.hpp"
#include "Platform/Values/PhoneNumber.hpp"

namespace corvane {

View CorvanePhoneNumberField::body(Context& context) const {
    auto tellsCountry = context.state(false);
    const std::string flag = Country::emojiFlag("US");

    // What can't be a number stays as it was typed.
    auto format = [=, this] {
        // The result goes back into the binding that onChange watches, so formatPhoneNumber has to
        // return an already formatted number unchanged, or the two would keep setting each other
        // off.
        if (isPhoneNumber(phoneNumber())) phoneNumber = formatPhoneNumber(phoneNumber());
    };
    View country =
        text(flag + " +1")
            .font(CorvaneFont::bodySmall(Weight::medium))
            .apply(CorvaneTextFieldStyle{.showDropDown = true, .action = [=] { tellsCountry = true; }})
            .fixedSize(Axis::horizontal);
    // Formatting on appearing covers a number that was filled in beforehand, which no change would
    // announce.
    View number = textField("Phone Number", phoneNumber)
                      .accessibilityIdentifier("phoneNumber")
                      .keyboardType(KeyboardType::phonePad)
                      .onAppear(format)
                      .onChange(phoneNumber(), format)
                      .apply(CorvaneTextFieldStyle{.label = "Phone number", .showError = showError});

    // Without the country code nothing sets tellsCountry, so the popup stays away.
    return hstack({.alignment = VerticalAlignment::bottom}, {showCountryCode ? country : View(), number})
        .apply(OverlayPopup{
            {.style = OverlayPopupStyle::legacy,
             .title = "Sorry, this feature only supports US " + flag + " (+1) phone numbers at this time.",
             .primaryActionTitle = "OK",
             .primaryAction = [] {},
             .isPresented = tellsCountry}});
}

static const Preview phoneNumberFields("Phone number fields", [] {
    auto number = Binding<std::string>::constant("(555) 123-4567");
    return previewScreen({
        CorvanePhoneNumberField{.phoneNumber = Binding<std::string>::constant("")},
        CorvanePhoneNumberField{.phoneNumber = number, .showCountryCode = true},
        CorvanePhoneNumberField{.phoneNumber = number, .showError = true, .showCountryCode = true},
    });
});

}  // namespace corvane
