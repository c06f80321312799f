/*
 * Draws the three banners for information, warnings and errors. All of them get the same rounded
 * border from one helper; warnings and errors also share the row of icon and message, while
 * information is a centered title above its text. Each body localizes its words and sets their
 * color and limits before it hands them to the helpers.
 */
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

// The frame takes the full width before the border is drawn, so the border spans the whole row
// even around short content.
static View framed(const View& content, const Color& color) {
    return content.padding(Edge::horizontal, 20)
        .frame({.maxWidth = infinity})
        .overlay(roundedRectangle(8).stroke(color, 1));
}

// Only font and alignment are set for the message here; its color and line limit must come from
// the caller. The fixed vertical size lets it grow to the height of its lines instead of being
// squeezed.
static View marked(const Image& icon, const Color& color, const View& message) {
    return hstack({.spacing = 15},
                  {
                      icon.resizable().scaledToFit().frame(25, 25).foregroundColor(color),
                      message.font(CorvaneFont::caption(Weight::semibold))
                          .textAlignment(TextAlignment::leading)
                          .fixedSize(Axis::vertical),
                  })
        .padding(Edge::vertical, 12);
}

View InfoBanner::body(Context&) const {
    // The title goes through readable(), as the banner's color may be hard to read as text, while
    // the border takes that color unchanged.
    return framed(vstack({.spacing = 11}, {text(localized(title)).foregroundColor(readable(color)),
                                           text(localized(information))})
                      .font(CorvaneFont::h7)
                      .textAlignment(TextAlignment::center)
                      .padding(Edge::vertical, 8),
                  color);
}

View WarningBannerView::body(Context&) const {
    constexpr int mostLines = 5;
    // The function is qualified because the banner's own member text hides it inside this body.
    View message = platform::text(localized(text))
                       .foregroundColor(CorvaneColor::onBackground)
                       .lineLimit(mostLines)
                       .frame({.maxWidth = infinity, .alignment = Alignment::leading});
    return framed(marked(image("icon_warning"), CorvaneColor::warning, message), CorvaneColor::warning);
}

View ErrorBannerView::body(Context&) const {
    // Room for the longest that the backend says, and none for a text that would push the form away.
    constexpr int mostLines = 12;
    View message = platform::text(localized(text))
                       .foregroundColor(fontColor)
                       .lineLimit(mostLines)
                       .padding(Edge::vertical, 4);
    return framed(marked(symbol("exclamationmark.circle"), CorvaneColor::error, message),
                  CorvaneColor::error);
}

static const Preview banners("Banners", [] {
    // Long enough to wrap, and used once for each kind of banner next to a short text, so that
    // both extremes can be compared.
    std::string words =
        "Your bank hasn't confirmed the last deposit yet. You can play with what was in your account before, "
        "and withdraw all of it as soon as the confirmation is here.";
    return previewScreen({
        InfoBanner{
            .title = "Good to know", .information = "It's free.", .color = CorvaneColor::corvanePrimary},
        InfoBanner{.title = "What happens to my money in the meantime?",
                   .information = words,
                   .color = CorvaneColor::success},
        WarningBannerView{.text = "Low funds"},
        WarningBannerView{.text = words},
        ErrorBannerView{.text = "Wrong code"},
        ErrorBannerView{.text = words},
    });
});

}  // namespace corvane
