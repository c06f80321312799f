/*
 * Draws the sheet in which a player enters the join code of a private tournament. It does no
 * searching itself: it edits the code through a binding, calls submitAction, and shows what the
 * owner reports back through isLoading, success and problem. While loading, a spinner replaces the
 * whole form. An edit clears the problem, which takes the error text and its color away.
 */
#include "CorvaneSDK/Games/Landing/PrivateTournamentOverlay.hpp"

#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SheetHeader.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

View PrivateTournamentOverlay::body(Context& context) const {
    constexpr double height = 300;
    // The spinner asks for the same minimum height as the form, so the sheet doesn't shrink during
    // the search.
    if (isLoading)
        return LoadingPlus{.text = localized("Searching for tournament…")}.frame(
            {.maxWidth = infinity, .minHeight = height});

    auto dismiss = context.environment<DismissAction>();
    auto isTyping = context.state(false);
    // A problem wins over success, here and in the choice of the text below, so that color and
    // words match.
    const Color color = problem() ? CorvaneColor::error
                        : success ? CorvaneColor::success
                                  : CorvaneColor::onBackground;
    // The single space keeps a line of text in the layout when there is nothing to say. With an
    // empty string the buttons could move once a message appears.
    const std::string news = problem() ? localized(*problem())
                             : success ? localized("Success! Joining now...")
                                       : " ";

    // A code of nothing but blanks counts as empty. Trimming serves this test only, and the
    // binding keeps what was typed. After a success nothing more can be submitted.
    const bool canSubmit = !success && !trimmed(joinCode()).empty();

    // In the middle, as long as all of it fits there.
    const bool isShort = characterCount(joinCode()) <= 10;
    // Up to 10 characters the field is only as wide as its text, and the full-width frame around
    // it centers it: FIREFLY has 7 and stays in the middle. From 11 on it takes the width it is
    // given. It gets the focus when it appears, and is locked after a success so that the accepted
    // code can't change.
    View code = textField("", joinCode)
                    .font(CorvaneFont::H1(Weight::bold))
                    .lineLimit(1)
                    .foregroundColor(color)
                    .tint(CorvaneColor::corvanePrimary)
                    .focused(isTyping)
                    .onSubmit([=, this] {
                        // The keyboard's submit key doesn't pass through the button, so its
                        // disabled state has to be checked here again.
                        if (canSubmit) submitAction();
                    })
                    .disabled(success)
                    .accessibilityIdentifier("joinCode")
                    .when(isShort, [](const View& field) { return field.fixedSize(Axis::horizontal); })
                    .frame({.maxWidth = infinity, .minHeight = 50})
                    .focusArea()
                    .onAppear([=] { isTyping = true; })
                    .onChange(joinCode(), [this] { problem = std::nullopt; });
    View buttons = hstack({.spacing = 16}, {
                                               button("Cancel",
                                                      [=, this] {
                                                          // The sheet is dismissed first, and then the owner
                                                          // hears that the player gave up.
                                                          dismiss();
                                                          dismissAction();
                                                      })
                                                   .buttonStyle(CorvaneButtonStyle::secondaryNoBorder),
                                               button("Submit", submitAction)
                                                   .buttonStyle(CorvaneButtonStyle::primary)
                                                   .disabled(!canSubmit)
                                                   .apply(paleWhenDisabled),
                                           });

    // The entry in color and the news in the same color sit on either side of the divider, with
    // the buttons below.
    View entry = vstack({.spacing = 12},
                        {
                            text("Enter Join Code")
                                .font(CorvaneFont::body)
                                .foregroundColor(CorvaneColor::onBackgroundVariant),
                            code,
                            CorvaneDivider{.color = CorvaneColor::onBackground.opacity(0.5)},
                            text(news).font(CorvaneFont::body).foregroundColor(color),
                            buttons,
                        })
                     .textAlignment(TextAlignment::center)
                     .padding(corvaneHorizontal);
    return vstack({.spacing = 0}, {SheetHeader{.title = "Private Tournament", .close = dismiss}, entry})
        .frame({.maxWidth = infinity, .minHeight = height})
        .foregroundColor(CorvaneColor::onBackground);
}

// The bindings are constant, so typing in a preview changes nothing.
static View preview(const std::string& code, const std::optional<std::string>& problem = {},
                    bool success = false, bool isLoading = false) {
    return previewScreen({PrivateTournamentOverlay{
        .joinCode = Binding<std::string>::constant(code),
        .isLoading = isLoading,
        .success = success,
        .problem = Binding<std::optional<std::string>>::constant(problem),
        .submitAction = [] {},
    }});
}
static const Preview entry("Join code", [] { return preview(""); });
static const Preview invalid("Join code, invalid", [] { return preview("FIREFLY", "Invalid join code"); });
// The problem is left empty on purpose, since it would hide the success.
static const Preview found("Join code, found", [] { return preview("FIREFLY", {}, true); });
static const Preview searching("Join code, searching", [] { return preview("FIREFLY", {}, false, true); });

}  // namespace corvane
