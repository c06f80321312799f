/*
 * Draws options as a turning wheel and turns drags, taps, mouse wheel notches and arrow keys into
 * calls of select with an index. Wheel knows only indices: the distance of a drag, divided by the
 * measured height of an option, moves the centre of a Curve, which gives the options their size,
 * opacity and place. The choice itself is kept outside and comes back as selected, to which the
 * wheel then turns. PickerWheelOverlay puts such a wheel on a full screen cover with a title and a
 * button that closes it.
 */
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"

#include <algorithm>
#include <cmath>

#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/ArrowKeys.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

// Options shrink and fade on their way from the middle to the edge.
namespace {
struct Curve {
    double center;  // the option in the middle; between two of them while the wheel turns
    double limit;   // how far from it options can be seen

    double distance(int index) const { return std::abs(center - index); }
    bool shows(int index) const { return distance(index) <= limit; }
    double width(int index) const { return 1 - 0.07 * distance(index); }
    double height(int index) const { return 1 - 0.16 * distance(index); }
    // Halves with each option on the way out: 1, 0.5, 0.25.
    double opacity(int index) const { return std::exp2(-distance(index)); }
    // From the middle, in heights of an option. What the shrunken ones between give up closes the gaps.
    double position(int index) const {
        // An option moves inwards by half of what it has lost itself and by all that the ones
        // between have lost. With the centre at 2, option 0 is 0.68 high and gives 0.16, option 1
        // gives another 0.16, so option 0 stands at -1.68. Its lower edge at -1.34 then meets the
        // upper edge of option 1.
        double lost = (1 - height(index)) / 2;
        // For the option exactly in the middle the direction doesn't matter, as nothing is lost
        // and the result is 0.
        int step = center > index ? 1 : -1;
        for (int other = index + step; (center - other) * step > 0; other += step) lost += 1 - height(other);
        return index - center + lost * step;
    }
};
}  // namespace

// A notch of the mouse wheel turns it by one option.
namespace {
class Notches : public Modifier {
 public:
    Notches(View view, Closure<void(int)> turn) : Modifier(std::move(view)), turn(std::move(turn)) {}

    bool scrolled(Node& node, Point delta) const override {
        constexpr double notch = 48;  // points
        // What falls short of a notch is kept with the node between events, so slow scrolling adds
        // up.
        double& rest = node.kept<Way>().rest;
        rest += delta.y;
        // Rounding turns the wheel at half a notch already: 30 points count as one and leave a
        // rest of -18, so the next one needs 42 more.
        const int notches = int(std::round(rest / notch));
        rest -= notches * notch;
        // The rest is settled even while the wheel is disabled, so that nothing piles up for
        // later. A positive delta turns towards lower indices, as a drag downwards does.
        if (notches != 0 && node.environment().enabled) turn(-notches);
        return true;
    }

 private:
    struct Way : Kept {
        double rest = 0;
    };

    Closure<void(int)> turn;
};
}  // namespace

// An error colours only the selected option; the others look as they do without one.
static View cell(const View& content, bool selected, bool showError) {
    Color text = CorvaneColor::onSurface, fill = CorvaneColor::surface, border = Color::clear;
    if (selected && showError) {
        text = CorvaneColor::onBackground;
        fill = CorvaneColor::error.opacity(0.25);
        border = CorvaneColor::error;
    } else if (selected) {
        text = CorvaneColor::onBackgroundInverse;
        fill = CorvaneColor::backgroundInverse;
    }
    // Content other than plain text gets no inner padding here and has to bring its own.
    return content.font(CorvaneFont::h7)
        .minimumScale(0.5)
        .lineLimit(1)
        .frame({.maxWidth = infinity})
        .padding(content.isPlainText() ? 11 : 0)
        .foregroundColor(text)
        .background(capsule().fill(fill))
        .overlay(capsule().stroke(border, 1))
        .padding(2);
}

View Wheel::body(Context& context) const {
    // The height stays 0 until an option has been measured; turned is the way of the finger in
    // points and goes back to 0 when it lifts.
    auto itemHeight = context.state(0.0), turned = context.state(0.0);
    double height = itemHeight();
    // A selection that is none of the options leaves the wheel where it was.
    auto known = context.state(std::max(0, selected));
    // An empty wheel has 0 as its last index. The remembered index is cut to last in case the list
    // has become shorter, but selected is taken as it is and must lie below count.
    const int last = std::max(0, count - 1), resting = selected >= 0 ? selected : std::min(known(), last);
    auto centered = [=](double turn) {
        // With options 40 points high, a drag of 60 points down moves the centre from 5 to 3.5.
        // Before the first measurement the turn is ignored, which avoids a division by zero.
        return height > 0 ? std::clamp(resting - turn / height, 0.0, double(last)) : resting;
    };
    Curve curve{centered(turned()), numberOfVisibleItems * 0.5};

    // Where the finger leaves the wheel. One that hasn't moved means the option under it.
    auto chosen = [=, this](const DragValue& drag) {
        // A movement of up to 3 points still counts as a tap.
        constexpr double still = 3;
        if (std::abs(drag.translation.y) > still) return int(std::lround(centered(drag.translation.y)));
        // The touch is put into the unit of position. With seven visible options of 40 points, a
        // touch at 60 lies 2 option heights above the middle.
        const double touched = drag.start.y / height - numberOfVisibleItems * 0.5;
        // Measured on the wheel at rest, because curve may have followed the slight movement of
        // the finger.
        const Curve atRest{double(resting), numberOfVisibleItems * 0.5};
        int nearest = resting;
        // The options are searched one by one because, shrunken as they are, they don't stand at
        // even distances.
        for (int index = 0; index < count; ++index)
            if (atRest.shows(index) &&
                std::abs(atRest.position(index) - touched) < std::abs(atRest.position(nearest) - touched))
                nearest = index;
        return nearest;
    };

    Closure<void(int)> turnBy = [=, this](int options) {
        const int next = std::clamp(resting + options, 0, last);
        // At either end the clamp gives back the selection, and select isn't called again. A
        // negative selected differs from next, so a turn then makes a choice even at an end.
        if (count > 0 && next != selected) select(next);
    };

    auto option = [=, this](int index) {
        if (!curve.shows(index)) return View();
        // The highlight goes by resting, not by the moving centre, so it stays with its option
        // until the drag has ended. The height is taken before the scaling and only grows, so the
        // tallest option measured sets the distance for the others.
        return cell(content(index, index == resting), index == resting, showError)
            .onSizeChange([itemHeight](Size size) { itemHeight = std::max(itemHeight(), size.height); })
            .scale(curve.width(index), curve.height(index))
            .apply(faded, curve.opacity(index))
            .offset(0, curve.position(index) * height)
            .accessibilityIdentifier(index == resting ? "selected_wheel_item" : "");
    };
    auto arrow = image("picker_wheel_arrow")
                     .resizable()
                     .scaledToFit()
                     .frame(12, 20)
                     .foregroundColor(showError ? CorvaneColor::error : CorvaneColor::onBackground);
    using enum PickerPositionIndicatorStyle;

    // The drag needs a minimum distance of 0, or a mere tap would never reach chosen.
    return hstack({
                      positionIndicatorStyle == left ? arrow : View(),
                      zstack({forEach(count, option)}).frame({.maxWidth = infinity, .maxHeight = infinity}),
                      positionIndicatorStyle == right ? arrow.rotation(180) : View(),
                  })
        .frame({.height = numberOfVisibleItems * height})
        .mask(
            linearGradient({{Color::clear, 0}, {Color::black, 0.1}, {Color::black, 0.9}, {Color::clear, 1}}))
        .clipped()
        .contentShape()
        .onDrag({.changed = [turned](const DragValue& drag) { turned = drag.translation.y; },
                 .ended =
                     [=, this](const DragValue& drag) {
                         // Both changes share one animation, so the wheel glides from where the
                         // finger left it to the new option. Unlike turnBy, this also reports the
                         // option that is selected already.
                         withAnimation(Animation::standard(), [&] {
                             turned = 0;
                             if (count > 0) select(chosen(drag));
                         });
                     },
                 .minimumDistance = 0,
                 .precedence = Precedence::high})
        .apply([&](const View& wheel) { return viewOf<Notches>(wheel, turnBy); })
        .apply(arrowKeys, [turnBy](int right, int down) { turnBy(right + down); })
        .animation(Animation::standard(), resting)
        .onChange(selected,
                  [known](int chosen) {
                      // A negative selection isn't remembered, which leaves resting where it was.
                      if (chosen >= 0) known = chosen;
                  })
        .apply(paleWhenDisabled)
        .accessibilityIdentifier("corvane_picker_wheel")
        .onAppear([this] {
            // A wheel that appears without a selection chooses the first option, so the owner is
            // told of a choice before any touch.
            if (selected < 0 && count > 0) select(0);
        });
}

View PickerWheelOverlay::operator()(const View& screen) const {
    // The content holds a copy of the overlay, as it may be drawn after this object is gone.
    auto content = [overlay = *this] {
        // The button only closes the cover: a wheel reports its choices as they are made, so none
        // is left to confirm here.
        return vstack({.spacing = 16},
                      {
                          text(localized(overlay.title))
                              .font(CorvaneFont::h2)
                              .textAlignment(TextAlignment::center)
                              .padding(25),
                          spacer(),
                          overlay.wheel(),
                          spacer(),
                          button("DONE", [overlay] { overlay.isPresented = false; })
                              .buttonStyle(CorvaneButtonStyle::primary)
                              .apply(wayOn)
                              .padding(Edge::bottom),
                      })
            .padding(Edge::horizontal, corvaneHorizontal)
            .colorScheme(ColorScheme::dark);
    };
    return screen.apply(CorvaneFullScreenCover{.isPresented = isPresented, .content = content, .site = site});
}

namespace {
struct WheelPreview : Component<WheelPreview> {
    std::vector<std::string> options;
    PickerPositionIndicatorStyle indicator = PickerPositionIndicatorStyle::left;
    bool showError = false;

    View body(Context& context) const {
        // Needs at least one option, since the middle one is selected at first: of five, the
        // third.
        return PickerWheel<std::string>{
            .options = options,
            .selection = context.state(options[options.size() / 2]),
            .positionIndicatorStyle = indicator,
            .showError = showError,
            .content = [](const std::string& option, bool) { return text(option); },
        };
    }
};
}  // namespace

static const Preview wheels("Picker wheels", [] {
    // In the second sample the long text is the selected one, so it shows the shrinking and the
    // error colours together.
    return previewScreen({
        WheelPreview{.options = {"Day", "Week", "Month", "Year", "All time"}},
        WheelPreview{
            .options = {"All games", "The same game that both of us have played before", "Same team"},
            .indicator = PickerPositionIndicatorStyle::right,
            .showError = true},
        WheelPreview{.options = {"Week", "Month", "Year"}}.disabled(),
    });
});
static const Preview wheelOverlay("Picker wheel overlay", [] {
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(PickerWheelOverlay{
            .title = "Take a break for", .isPresented = Binding<bool>::constant(true), .wheel = [] {
                return WheelPreview{.options = {"One day", "One month", "One year"}};
            }});
});

}  // namespace corvane
