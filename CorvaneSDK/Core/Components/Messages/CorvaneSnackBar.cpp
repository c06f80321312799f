#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

std::uint64_t CorvaneSnackBar::Configuration::next() {
    static std::uint64_t last = 0;
    return ++last;
}

View CorvaneSnackBar::body(Context&) const {
    const auto& [message, style, actionMessage, screen, number] = configuration;
    Color fill = style == Style::error     ? CorvaneColor::error
                 : style == Style::success ? CorvaneColor::success
                 : style == Style::warning ? CorvaneColor::warning
                                           : Color::clear;
    return hstack({
                      text(localized(message))
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .padding(Edge::horizontal, 16)
                          .padding(Edge::vertical, 14),
                      style == Style::error ? text(localized(actionMessage)).padding(Edge::horizontal, 16)
                                            : View(),
                  })
        .font(CorvaneFont::bodySmall(Weight::medium))
        .foregroundColor(style == Style::standard ? CorvaneColor::onSurface
                                                  : CorvaneColor::onBackgroundInverse)
        .background(roundedRectangle(4).fill(fill))
        .padding(Edge::horizontal, 20);
}

// Stands before the content until it is dismissed by a swipe, a tap or its time.
static View dismissable(const View& bar, const Identifier& message, std::optional<double> duration,
                        const Action& tapped, const Action& dismiss) {
    auto gently = [](const Action& action) {
        return [action] { withAnimation(Animation::standard(), [&] { action(); }); };
    };
    return bar.onDrag({.ended = gently(dismiss), .minimumDistance = 20})
        .onTap(gently(tapped))
        .task(message,
              [=]() -> Async<> {
                  if (duration && co_await sleepFor(*duration)) gently(dismiss)();
              })
        .transition(Transition::opacity())
        .zIndex(1000);
}

View CorvaneSnackBarModifier::operator()(const View& content) const {
    auto shown = configuration();
    if (!shown) return content.overlay(View());
    Action dismiss = [configuration = configuration] { configuration = std::nullopt; };
    Action tapped = [dismiss, shown, present = presentScreenOnTap] {
        if (shown->screenToPresent) present(*shown->screenToPresent);
        dismiss();
    };
    auto duration = shown->screenToPresent ? std::nullopt : std::optional(snackBarDurationTime);
    View bar =
        dismissable(CorvaneSnackBar{.configuration = *shown}, shown->number, duration, tapped, dismiss);
    return content.overlay(bar, alignment);
}

View SnackBar::operator()(const View& content) const {
    if (!title()) return content.overlay(View());
    bool success = type == BannerType::success;
    View icon = zstack({
                           circle().fill((success ? Color::green : Color::red).opacity(0.7)),
                           symbol(success ? "checkmark" : "minus").resizable().scaledToFit().padding(6),
                       })
                    .frame(20, 20);
    View banner = hstack({.spacing = 15}, {icon, text(*title()), spacer()})
                      .font(CorvaneFont::h6)
                      .foregroundColor(Color::white)
                      .padding(15)
                      .background(Color::black)
                      .clipShape(roundedRectangle(8))
                      .padding(Edge::horizontal, 25);
    Action dismiss = [title = title] { title = std::nullopt; };
    return content.overlay(dismissable(banner, *title(), 3, dismiss, dismiss), Alignment::top);
}

static const Preview snackBars("Snack bars", [] {
    using Style = CorvaneSnackBar::Style;
    auto bar = [](CorvaneSnackBar::Configuration configuration) {
        return CorvaneSnackBar{.configuration = std::move(configuration)}.padding(Edge::horizontal, -20);
    };
    return previewScreen({
        bar({.message = "Funds deposit successful", .style = Style::success}),
        bar({.message = "Your matchup closes in five minutes", .style = Style::warning}),
        bar({.message = "Identity verification unsuccessful",
             .style = Style::error,
             .actionMessage = "DETAILS"}),
        bar({.message = "Your bank has refused the payment. Check the card's number and its date, or choose "
                        "another card.",
             .style = Style::error}),
        bar({.message = "No colour at all"}),
        text("Screen")
            .frame({.maxWidth = infinity, .maxHeight = 200})
            .background(CorvaneColor::surface)
            .apply(SnackBar{.title = Binding<std::optional<std::string>>::constant("Copied")}),
    });
});

}  // namespace corvane
