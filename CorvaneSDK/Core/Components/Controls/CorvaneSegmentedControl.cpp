/*
 * Draws four kinds of segmented control over the same Segments, which tells what is chosen and
 * takes a new choice by index. Each control keeps its measured width in the state room, hands what
 * gaps and padding leave of it to share, and lays out its titles with the font and, in two of
 * them, the widths that come back. onSizeChange then writes the real width into room for the next
 * run of the body, so the first run works with a width of zero.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

static View plain(const ButtonFace& face) {
    return face.label;
}

namespace {
// How titles share a row.
struct Shares {
    Font font;
    std::vector<double> widths;
    // Counted at full font size with equal segments, even when the titles have to shrink, so it
    // can cap a control's width without depending on the room.
    double natural = 0;  // of all together
};
}  // namespace

// All segments are equally wide. Where that leaves no room for the longest title each gets what its own needs, and only
// then they shrink, all to one size.
static Shares share(const std::vector<std::string>& titles, const Font& font, double sides, double room,
                    double leastSide = 5) {
    Shares shares{.font = font, .widths = {}};
    double longest = 0, all = 0, count = double(titles.size());
    for (const auto& title : titles) {
        double width = Paragraph::shape({{.text = title}}, {.font = font})->size().width;
        shares.widths.push_back(width);
        longest = std::max(longest, width);
        all += width;
    }
    shares.natural = count * (longest + 2 * sides);
    // Before the first measurement the callers pass zero or less, and the titles get their natural
    // width.
    if (room <= 0) room = shares.natural;
    // Equal segments may give up half of their side room before this fails. Titles 40, 60 and 140
    // wide with sides of 14 need 3 * (140 + 14) = 462. An empty list passes too, so the divisions
    // by count below have at least one title.
    if (room >= count * (longest + sides)) {
        std::ranges::fill(shares.widths, room / count);
        return shares;
    }
    constexpr double smallest = 0.6;
    // With the same titles, leastSide 5 and a room of 222 the scale is (222 - 30) / 240 = 0.8. A
    // room of 300 would give 1.125, which is held at 1, so titles never grow.
    double scale = std::clamp((room - 2 * leastSide * count) / all, smallest, 1.0);
    shares.font.size *= scale;
    // What the scaled titles leave is split evenly, so the widths add up to the room: 32, 48 and
    // 112 plus 10 each make 42, 58 and 122, together 222. At the smallest scale the rest can be
    // negative, and a title is then wider than its segment.
    for (double& width : shares.widths) width = width * scale + (room - all * scale) / count;
    return shares;
}

// One tap chooses it.
static View segment(const Segments& segments, std::size_t index, const Shares& shares,
                    const std::optional<Animation>& animation, const Closure<View(const View&)>& chosen) {
    // The label fills its whole share and the full height, and contentShape makes the empty part
    // around the title tappable too.
    View label = text(segments.titles[index])
                     .font(shares.font)
                     .lineLimit(1)
                     .frame({.width = shares.widths[index], .maxHeight = infinity})
                     .contentShape();
    // When the selection isn't among the options, selected() is empty and equals no index, so no
    // segment is marked. The handler copies segments and animation, since it runs when these
    // references may be gone.
    return button(segments.selected() == index ? chosen(label) : label,
                  [=] { withAnimation(animation, [&] { segments.select(index); }); })
        .buttonStyle(plain);
}

View CorvaneSegmentedControl::body(Context& context) const {
    auto room = context.state(0.0);
    bool large = style == Style::large;
    int count = int(segments.titles.size());
    double edge = 4, height = large ? 42 : 37, around = 2 * edge + standardSpacing * (count - 1);
    Shares shares =
        share(segments.titles,
              large ? CorvaneFont::bodySmall(Weight::bold) : CorvaneFont::caption(Weight::semibold), 14,
              room() - around);
    auto chosen = [colors = colors](const View& label) {
        using C = CorvaneColor;
        if (colors == Colors::primary)
            return label.foregroundColor(C::onCorvanePrimary).background(capsule().fill(C::corvanePrimary));
        if (colors == Colors::secondary)
            return label.foregroundColor(C::onCorvaneSecondary)
                .background(capsule().fill(C::corvaneSecondary));
        return label.foregroundColor(C::onBackgroundInverse).background(capsule().fill(C::backgroundInverse));
    };
    auto animation = large ? std::optional(Animation::standard()) : std::nullopt;
    // With a minWidth of 0 the outer frame can become narrower than the titles, so onSizeChange
    // reports the room on offer and not the width the titles want. A small control stops growing
    // at its natural width.
    View row = hstack({forEach(count,
                               [=, this](int index) {
                                   return segment(segments, std::size_t(index), shares, animation, chosen);
                               })})
                   .padding(edge)
                   .frame({.height = height})  // also where a scroll view offers any
                   .frame({.minWidth = 0, .maxWidth = large ? infinity : shares.natural + around})
                   .onSizeChange([room](Size size) { room = size.width; });
    Color line = large ? CorvaneColor::onBackground.opacity(0.2) : CorvaneColor::onSurface.opacity(0.2);
    // The outline lies above the segments and must let taps through to them.
    return row.overlay(capsule().stroke(line, 1).allowsHitTesting(false))
        .background(capsule().fill(large ? backgroundColor : Color::clear))
        .apply(paleWhenDisabled);
}

View CorvaneSystemSegmentedControl::body(Context& context) const {
    auto room = context.state(0.0);
    // The 2 is the padding of 1 on both sides; there are no gaps between these segments.
    Shares shares = share(segments.titles, CorvaneFont::bodySmall, 20, room() - 2);
    auto box = roundedRectangle(12);
    auto chosen = [box](const View& label) {
        return label.foregroundColor(CorvaneColor::onCorvaneSecondary)
            .background(box.fill(CorvaneColor::corvaneSecondary));
    };
    return hstack({.spacing = 0}, {forEach(int(segments.titles.size()),
                                           [=, this](int index) {
                                               return segment(segments, std::size_t(index), shares,
                                                              Animation::standard(), chosen);
                                           })})
        .padding(1)
        .frame({.minWidth = 0, .maxWidth = shares.natural + 2, .minHeight = 46, .maxHeight = 46})
        .onSizeChange([room](Size size) { room = size.width; })
        .background(box.stroke(CorvaneColor::onBackground.opacity(0.2), 1))
        .background(CorvaneColor::background)
        .clipShape(box)
        .apply(paleWhenDisabled);
}

View CorvaneBasicSegmentControl::body(Context& context) const {
    constexpr double between = 20, dot = 5;
    auto room = context.state(0.0);
    auto count = double(segments.titles.size());
    // Only the font is used here. Each option needs 10 beside its title, 5 for the dot and 5 for
    // the spacing, and twice the default leastSide takes off just that.
    Shares shares = share(segments.titles, CorvaneFont::h6, dot, room() - between * (count - 1));
    Views row;
    for (std::size_t index = 0; index < segments.titles.size(); ++index) {
        if (index > 0) row.push_back(spacer(between));
        bool selected = segments.selected() == index;
        // The dot of an option that isn't selected is transparent but keeps its place, so titles
        // don't move when the choice changes. The higher layoutPriority serves the titles before
        // the spacers. The dot lies outside the button, so a tap on it selects nothing.
        row.push_back(hstack({.spacing = dot},
                             {
                                 circle().frame(dot, dot).padding(Edge::top, 3).opacity(selected ? 1 : 0),
                                 button(segments.titles[index], [this, index] { segments.select(index); }),
                             })
                          .opacity(selected ? 1 : 0.7)
                          .layoutPriority(1)
                          .id(index));
    }
    return hstack({.spacing = 0}, row)
        .font(shares.font)
        .lineLimit(1)
        .buttonStyle(plain)
        .frame({.minWidth = 0, .maxWidth = infinity})
        .onSizeChange([room](Size size) { room = size.width; })
        .apply(paleWhenDisabled);
}

View SegmentControl::body(Context& context) const {
    auto room = context.state(0.0);
    auto count = double(segments.titles.size());
    // The padding around each text doesn't shrink with the font, so the least side room equals the
    // normal one.
    Shares shares = share(segments.titles, CorvaneFont::h4, standardPadding,
                          room() - standardSpacing * (count - 1), standardPadding);
    auto segment = [this](int number) {
        auto index = std::size_t(number);
        return button(segments.titles[index], [this, index] { segments.select(index); })
            .padding()
            .opacity(segments.selected() == index ? 1 : 0.6);
    };
    return hstack({forEach(int(segments.titles.size()), segment)})
        .font(shares.font)
        .lineLimit(1)
        .buttonStyle(plain)
        .frame({.minWidth = 0, .maxWidth = infinity})
        .onSizeChange([room](Size size) { room = size.width; })
        .apply(paleWhenDisabled);
}

// Segments calls this because the enum has no title field. Any value but matchups is called STATS,
// so a new item needs its own case.
std::string title(CorvaneSegmentedControlItem item) {
    return item == CorvaneSegmentedControlItem::matchups ? "MATCHUPS" : "STATS";
}

namespace {
struct SegmentsPreview : Component<SegmentsPreview> {
    std::vector<std::string> titles;

    View body(Context& context) const {
        // The first title starts out chosen, so titles must not be empty.
        auto chosen = context.state(titles[0]);
        Segments segments(titles, chosen, std::identity());
        using Style = CorvaneSegmentedControl::Style;
        using Colors = CorvaneSegmentedControl::Colors;
        return vstack(
            {.spacing = 20},
            {
                CorvaneSegmentedControl{.segments = segments},
                CorvaneSegmentedControl{.segments = segments,
                                        .colors = Colors::secondary,
                                        .backgroundColor = CorvaneColor::surface},
                CorvaneSegmentedControl{.segments = segments, .style = Style::small},
                CorvaneSegmentedControl{
                    .segments = segments, .style = Style::small, .colors = Colors::backgroundInverse},
                CorvaneSystemSegmentedControl{.segments = segments},
                CorvaneBasicSegmentControl{.segments = segments},
            });
    }
};
}  // namespace

static const Preview segmentedControls("Segmented controls", [] {
    return previewScreen({SegmentsPreview{.titles = {"MATCHUPS", "STATS"}},
                          SegmentsPreview{.titles = {"Winner takes all", "Shared", "Even for everybody"}}});
});
static const Preview plainSegments("Segments, plain", [] {
    auto segments = [](const std::vector<std::string>& titles) {
        return SegmentControl{
            .segments = {titles, Binding<std::string>::constant(titles[0]), std::identity()}};
    };
    return previewScreen(
        {segments({"Today", "Week"}), segments({"Winner takes all", "Shared among the best", "Even"})});
});
static const Preview disabledSegmentedControls("Segmented controls, disabled", [] {
    return previewScreen({SegmentsPreview{.titles = {"MATCHUPS", "STATS"}}.disabled()});
});

}  // namespace corvane
