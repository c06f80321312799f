/*
 * Puts content on a sheet above a screen. CorvaneSheet gives the caller's content its width, ink,
 * edge line and messages, then hands it with paper and corner radius to the platform's sheet.
 * CorvanePartialSheet presents nothing itself: it fixes the height where asked and goes through
 * CorvaneSheet. sheetGround draws a like ground for panels that aren't presented as sheets, and
 * shares edgeOf with them.
 */
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Style/CardShapes.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Serves both the line that edgeOf draws and the corners of the platform's sheet. The two have to
// agree, or the line would leave the edge of the paper.
static constexpr double radius = 25;

// Clear enough to see that the screen goes on below, and dense enough to read on.
Paint CorvaneSheetBackgroundStyle::glassyGradient() {
    constexpr double density = 0.9;
    return linearGradient(
        {CorvaneColor::surface.opacity(density), CorvaneColor::background.opacity(density)});
}

// In the dark it is the edge alone that tells a sheet from the screen below.
static View edgeOf(double cornerRadius, const Color& light, double width) {
    // The stroke fades from the given colour to clear. It lies over the content, so it takes no
    // part in hit testing; otherwise it could catch taps meant for what is under it.
    return archedStrokePath(cornerRadius)
        .stroke(linearGradient({light, Color::clear}), width)
        .allowsHitTesting(false);
}

View sheetGround(const View& panel, double cornerRadius) {
    // Only the upper corners are round. Only the fill ignores the lower safe area, so the ground
    // runs on below while the panel's content keeps its place.
    return panel.frame({.maxWidth = infinity})
        .background(roundedRectangle(cornerRadius, Corner::top)
                        .fill(CorvaneColor::background)
                        .ignoresSafeArea(Edge::bottom))
        .overlay(edgeOf(cornerRadius, CorvaneColor::onBackgroundOutline, 1));
}

View CorvaneSheet::operator()(const View& screen) const {
    // The closure keeps a copy of the sheet, as it may be called when this modifier, often a
    // temporary, is gone.
    auto content = [sheet = *this] {
        const View edge = sheet.showGradientOverlay ? edgeOf(radius, CorvaneColor::corvanePrimary, 2)
                                                    : edgeOf(radius, CorvaneColor::onBackgroundOutline, 1);
        return sheet.contentView()
            .frame({.maxWidth = infinity})
            .foregroundColor(CorvaneColor::onBackground)
            .overlay(edge)
            .apply(messagesAbove);
    };
    return screen.sheet(isPresented, content,
                        {.dismissable = !interactiveDismissDisabled,
                         .fitsContent = true,
                         .paper = style.value_or(CorvaneColor::background),
                         .cornerRadius = radius},
                        site);
}

View CorvanePartialSheet::operator()(const View& screen) const {
    auto content = [sheet = *this] {
        return sheet.fixedSize ? sheet.contentView().frame({.height = 400}) : sheet.contentView();
    };
    // No style is passed, so the paper falls back to the background colour. With the gradient off,
    // the edge is the outline of width 1 instead of the primary one of width 2.
    return screen.apply(CorvaneSheet{.isPresented = isPresented,
                                     .showGradientOverlay = false,
                                     .interactiveDismissDisabled = interactiveDismissDisabled,
                                     .contentView = content,
                                     .site = site});
}

static View preview(const std::optional<Paint>& style, bool light, const std::string& words) {
    auto content = [words] {
        return vstack({.spacing = 20},
                      {
                          text("Sort by").font(CorvaneFont::h2),
                          text(words).font(CorvaneFont::h7),
                          button("DONE", [] {}).buttonStyle(CorvaneButtonStyle::primary),
                      })
            .padding(corvaneHorizontal);
    };
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(CorvaneSheet{.isPresented = Binding<bool>::constant(true),
                            .style = style,
                            .showGradientOverlay = light,
                            .contentView = content});
}
static const Preview sheet("Sheet", [] { return preview({}, true, "Newest first"); });
static const Preview glassySheet("Sheet, glassy", [] {
    return preview(CorvaneSheetBackgroundStyle::glassyGradient(), false,
                   "Tournaments that end soon come first, then those with many players, then all others in "
                   "the order in which they were announced.");
});
static const Preview news("Sheet, with a message", [] {
    // The manager has to be in the container before the queued call below resolves it.
    container().add<CorvaneSnackBarManager>(Scope::application);
    mainQueue().after(1, [] {
        container().resolve<CorvaneSnackBarManager>()->show(
            {.message = "Funds deposit successful", .style = CorvaneSnackBar::Style::success});
    });
    return SnackBarHost{.content = preview({}, true, "Newest first"), .presentScreenOnTap = {}};
});

}  // namespace corvane
