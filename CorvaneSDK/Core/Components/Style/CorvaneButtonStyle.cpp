/*
 * Turns the state of a button, its label and whether it is enabled or pressed, into its look. Most
 * styles only choose colours, font and padding for one of three shared builders: filled, outlined
 * or small. The amount chip and the underlined text build their own. Nothing is stored here; roles
 * become real colours while a face is drawn, so a theme takes effect at the next drawing. In the
 * shared builders a disabled button looks disabled even while pressed.
 */
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using Role = CorvaneColor;

// The opacity for disabled parts; some styles also use it for the ground of a pressed button.
static constexpr double faded = 0.3;

// Darkens the fill and doesn't fade it, so what lies behind the button doesn't shine through.
static Color pressed(const Color& fill) {
    return fill.mixed(Color::black, 0.3);
}

// The plain builder: it paints the colours as given and looks at no state. Stretching and padding
// come before the background, so the fill covers the whole button; clipping comes last to round
// its corners.
static View filled(const ButtonFace& face, const Color& fill, const Color& text, const CorvaneFont& font) {
    return face.label.textAlignment(TextAlignment::center)
        .frame({.maxWidth = infinity})
        .padding(15)
        .background(fill)
        .foregroundColor(text)
        .font(font)
        .clipShape(roundedRectangle(16));
}

// Disabled it steps back behind all that can be tapped.
static View filled(const ButtonFace& face, const Role& fill, const Role& text, const CorvaneFont& font) {
    // Held as a Color and not as a role, so that the call below picks the plain builder.
    const Color quiet = Role::onBackgroundVariant;
    if (!face.enabled) return filled(face, quiet.opacity(0.2), quiet, font);
    // The choice yields a Color, since pressed() returns one, and that selects the plain builder.
    // With a role for both fill and text this call would reach itself again without end.
    return filled(face, face.pressed ? pressed(fill) : fill, text, font);
}

static View outlined(const ButtonFace& face, const Color& text, const Color& border,
                     const CorvaneFont& font) {
    // When disabled, the text fades and the border keeps its colour. There is no fill, so the
    // content shape makes the room between text and border respond to taps too.
    return face.label.textAlignment(TextAlignment::center)
        .frame({.maxWidth = infinity})
        .padding()
        .foregroundColor(face.enabled ? text : text.opacity(faded))
        .font(font)
        .overlay(roundedRectangle(16).stroke(border, 1))
        .contentShape(roundedRectangle(16));
}

static View small(const ButtonFace& face, double horizontal, const Color& fill, double whenPressed,
                  const Color& text, const CorvaneFont& font) {
    // Disabled is asked first, so whenPressed counts for enabled buttons alone. The text then
    // turns to a half faded onBackground, because the fill at 0.3 lets mostly the screen's ground
    // through.
    return face.label.textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, horizontal)
        .padding(Edge::vertical, 10)
        .background(fill.opacity(!face.enabled  ? faded
                                 : face.pressed ? whenPressed
                                                : 1))
        .foregroundColor(face.enabled ? text : Role::onBackground.opacity(0.5))
        .font(font)
        .clipShape(capsule());
}

// Pressed and disabled share the same faded fill here; the text colour tells them apart. The white
// line is added after the clipping, so its outer half, 1 of 2, isn't cut off.
static View primarySmallWide(const ButtonFace& face, double horizontal) {
    return small(face, horizontal, Role::corvanePrimary, faded, Role::onCorvanePrimary, CorvaneFont::h8)
        .overlay(capsule().stroke(Color::white, 2));
}

View CorvaneButtonStyle::primary(const ButtonFace& face) {
    return filled(face, Role::corvanePrimary, Role::onCorvanePrimary, CorvaneFont::h7);
}

View CorvaneButtonStyle::primaryBold(const ButtonFace& face) {
    return filled(face, Role::corvanePrimary, Role::onCorvanePrimary, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::primaryBoldInverse(const ButtonFace& face) {
    // Plain colours, so both calls below go to the plain builder and not to the grey of disabled
    // roles. Disabled, the text takes the fill's own colour at 0.7 over a fill of 0.3, which shows
    // on an inverse ground.
    Color fill = Role::background, text = Role::onBackground;
    if (!face.enabled) return filled(face, fill.opacity(faded), fill.opacity(0.7), CorvaneFont::buttonText);
    return filled(face, face.pressed ? pressed(fill) : fill, text, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::surfaceBold(const ButtonFace& face) {
    return filled(face, Role::surface, Role::onSurface, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::secondary(const ButtonFace& face) {
    return outlined(face, Role::onBackground, Role::onBackgroundVariant, CorvaneFont::h7);
}

View CorvaneButtonStyle::secondaryBold(const ButtonFace& face) {
    return outlined(face, Role::onBackground, Role::onBackgroundVariant, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::secondaryBoldInverse(const ButtonFace& face) {
    return outlined(face, Role::onBackgroundInverse, Role::onBackgroundInverse, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::secondaryNoBorder(const ButtonFace& face) {
    Color text = Role::onBackground;
    // The text is dimmed here only while enabled. outlined() fades a disabled one to 0.3 itself;
    // dimming it first as well would leave 0.6 times 0.3, or 0.18.
    return outlined(face, face.enabled ? text.opacity(0.6) : text, Color::clear, CorvaneFont::buttonText);
}

View CorvaneButtonStyle::primarySmall(const ButtonFace& face) {
    return primarySmallWide(face, 15);
}
View CorvaneButtonStyle::primarySmallExtended(const ButtonFace& face) {
    return primarySmallWide(face, 30);
}

View CorvaneButtonStyle::secondarySmall(const ButtonFace& face) {
    // Pressed, the fill keeps 0.6 of its strength, so it differs from a disabled one at 0.3.
    return small(face, 15, Role::corvaneSecondary, 0.6, Role::onCorvaneSecondary, CorvaneFont::h7);
}

View CorvaneButtonStyle::money(const ButtonFace& face) {
    // The size is fixed, so a long amount shrinks to as little as half its font size. A press
    // fades just the ground; disabled, the text fades to 0.6 as well.
    return face.label.lineLimit(1)
        .minimumScale(0.5)
        .padding({0, 4, 0, 11})
        .frame(150, 40)
        .background(Role::background.opacity(face.enabled && !face.pressed ? 1 : faded))
        .foregroundColor(Role::onBackground.opacity(face.enabled ? 1 : 0.6))
        .font(CorvaneFont::h12)
        .clipShape(capsule());
}

// The colour is copied into the returned style, which outlives this call. A role given here
// becomes a real colour at once, so a theme installed later shows when the style is made again.
ButtonStyle CorvaneButtonStyle::tertiary(const Color& color) {
    return [color](const ButtonFace& face) {
        // Text and line share this ink, so they fade together. The line is an overlay 5 below the
        // text and adds nothing to the height.
        Color ink = color.opacity(!face.enabled ? faded : face.pressed ? 0.6 : 1);
        return face.label.textAlignment(TextAlignment::center)
            .foregroundColor(ink)
            .font(CorvaneFont::h8)
            .overlay(rectangle().fill(ink).frame({.height = 1}).offset(0, 5), Alignment::bottom)
            .apply(fingerRoom, Insets(Edge::all, 10));
    };
}

// The lambda holds the title by reference, which is fine as long as it is called within this
// function.
static View buttons(const std::string& title, const std::string& amount) {
    auto one = [&](const ButtonStyle& style) { return button(title, [] {}).buttonStyle(style); };
    using S = CorvaneButtonStyle;
    // The inverse styles and the amount stand on grounds of their own, since they would hardly
    // show on the screen's background.
    return group({
        one(S::primary),
        one(S::primaryBold),
        one(S::surfaceBold),
        one(S::secondary),
        one(S::secondaryBold),
        one(S::secondaryNoBorder),
        vstack({one(S::primaryBoldInverse), one(S::secondaryBoldInverse)})
            .padding(8)
            .background(Role::backgroundInverse),
        one(S::primarySmall),
        one(S::primarySmallExtended),
        button(amount, [] {}).buttonStyle(S::money).padding(8).background(Role::corvaneSecondary),
        one(S::secondarySmall),
        one(S::tertiary(Role::error)),
    });
}

static const Preview enabledButtons("Buttons",
                                    [] { return previewScreen({buttons("LET'S PLAY", "$25")}, 14); });
static const Preview disabledButtons("Buttons, disabled", [] {
    return previewScreen({buttons("LET'S PLAY", "$25")}, 14).disabled();
});
// Shows how the stretching buttons wrap a long title while the amount has to shrink.
static const Preview longButtons("Buttons, long", [] {
    return previewScreen({buttons("Invite everybody who played with you last summer", "$123,456,789.50")}, 8);
});

}  // namespace corvane
