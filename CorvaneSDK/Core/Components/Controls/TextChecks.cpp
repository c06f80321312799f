/*
 * A preview for trying out the text checks by hand. What is typed goes into a state, and each new
 * body runs the whole table of checks on it and shows every result as a mark with a title. Below
 * the field stands the same text as the account number mask leaves it.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/RadioButton.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

namespace corvane {

namespace {

// What forms can find out about the text that is typed into them.
struct TextChecksPreview : Component<TextChecksPreview> {
    std::string text;

    View body(Context& context) const {
        const auto typed = context.state(text);
        // To try another check, add a title and a function that takes a string and returns a bool.
        // It has to cope with an empty text, since the field can be cleared.
        const std::pair<const char*, std::function<bool(const std::string&)>> checks[] = {
            {"An e-mail address", isValidEmail},
            {"A phone number", isValidPhoneNumberFormat},
            {"The number of a bank", isValidRoutingNumber},
            {"The number of an account", isValidAccountNumber},
            {"Has small letters", containsLowerCaseLetter},
            {"Has capital letters", containsUpperCaseLetter},
            {"Has digits", containsNumber},
            {"Has other signs", containsSpecialCharacter},
            {"Plain words and digits", isAlphanumeric},
        };
        Views results;
        // The marks get constant bindings: they show a result and have nothing to write back to.
        for (const auto& [title, holds] : checks)
            results.push_back(
                BulletPointView{.isSelected = Binding<bool>::constant(holds(typed())), .titleText = title});
        // The function text needs its namespace here, because the field of the same name hides it
        // inside this struct.
        return vstack(
            {.alignment = HorizontalAlignment::leading, .spacing = 12},
            {
                textField("", typed).apply(CorvaneTextFieldStyle{.label = "Any text"}),
                platform::text("Hidden: " + maskAccountNumber(typed())).font(CorvaneFont::bodySmall),
                vstack({.alignment = HorizontalAlignment::leading, .spacing = 12}, results),
            });
    }
};

}  // namespace

static const Preview textChecks("Text checks",
                                [] { return previewScreen({TextChecksPreview{.text = "021000021"}}); });

}  // namespace corvane
