#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

static constexpr double edge = 4, sides = 14;  // around the row, and beside each title

static View plain(const ButtonFace& face) {
    return face.label;
}

static double widest(const std::vector<std::string>& titles, const Font& font) {
    double width = 0;
    for (const auto& title : titles)
        width = std::max(width, Paragraph::shape({{.text = title}}, {.font = font})->size().width);
    return width;
}

// All titles in one size in which the longest has room.
static Font even(Font font, double room, double widest) {
    if (room > 0 && room < widest - 0.5) font.size *= std::max(0.5, room / widest);
    return font;
}

View CorvaneSegmentedControl::segment(std::size_t index, double room) const {
    struct Pair {
        const CorvaneColor &fill, &text;
    };
    auto [fill, text] = colors == Colors::primary
                            ? Pair{CorvaneColor::corvanePrimary, CorvaneColor::onCorvanePrimary}
                        : colors == Colors::secondary
                            ? Pair{CorvaneColor::corvaneSecondary, CorvaneColor::onCorvaneSecondary}
                            : Pair{CorvaneColor::backgroundInverse, CorvaneColor::onBackgroundInverse};
    bool large = style == Style::large;
    Font font = large ? CorvaneFont::bodySmall(Weight::bold) : CorvaneFont::caption(Weight::semibold);
    double width = widest(segments.titles, font);
    Frame frame = large ? Frame{.maxWidth = infinity, .maxHeight = infinity}
                        : Frame{.idealWidth = width, .maxWidth = width};
    View label = platform::text(segments.titles[index])
                     .font(even(font, room, width))
                     .lineLimit(1)
                     .minimumScale(0.6)
                     .frame(frame)
                     .padding(Edge::vertical, 7)
                     .padding(Edge::horizontal, sides)
                     .contentShape();
    if (segments.selected() == index) label = label.foregroundColor(text).background(capsule().fill(fill));
    return button(label,
                  [this, index, large] {
                      withAnimation(large ? std::optional(Animation::standard()) : std::nullopt,
                                    [&] { segments.select(index); });
                  })
        .buttonStyle(plain);
}

View CorvaneSegmentedControl::body(Context& context) const {
    auto width = context.state(0.0);
    auto count = double(segments.titles.size());
    double room = (width() - 2 * edge + standardSpacing) / count - standardSpacing - 2 * sides;
    View row =
        hstack({forEach(int(count), [=, this](int index) { return segment(std::size_t(index), room); })})
            .padding(edge)
            .onSizeChange([width](Size size) { width = size.width; });
    if (style == Style::small)
        return row.overlay(capsule().stroke(CorvaneColor::onSurface.opacity(0.2), 1).allowsHitTesting(false))
            .fixedSize(Axis::vertical)
            .apply(paleWhenDisabled);
    return row.frame({.maxWidth = infinity, .minHeight = 42, .maxHeight = 42})
        .background(capsule().stroke(CorvaneColor::onBackground.opacity(0.2), 1))
        .background(capsule().fill(backgroundColor))
        .apply(paleWhenDisabled);
}

View CorvaneSystemSegmentedControl::body(Context& context) const {
    constexpr double sides = 10;
    auto room = context.state(0.0);
    Font font = CorvaneFont::bodySmall;
    double needed = widest(segments.titles, font), width = needed + 4 * sides;
    font = even(font, room() / double(segments.titles.size()) - 2 * sides, needed);
    auto box = roundedRectangle(12);
    return hstack({.spacing = 0},
                  {forEach(int(segments.titles.size()),
                           [=, this](int number) {
                               auto index = std::size_t(number);
                               View label = text(segments.titles[index])
                                                .font(font)
                                                .lineLimit(1)
                                                .minimumScale(0.6)
                                                .padding(Edge::horizontal, sides)
                                                .frame({.idealWidth = width, .maxWidth = width})
                                                .padding(Edge::vertical, 14)
                                                .contentShape();
                               if (segments.selected() == index)
                                   label = label.foregroundColor(CorvaneColor::onBackgroundInverse)
                                               .background(box.fill(CorvaneColor::onBackgroundVariant));
                               return button(label,
                                             [this, index] {
                                                 withAnimation(Animation::standard(),
                                                               [&] { segments.select(index); });
                                             })
                                   .buttonStyle(plain);
                           })})
        .onSizeChange([room](Size size) { room = size.width; })
        .padding(1)
        .frame({.height = 46})
        .background(box.stroke(CorvaneColor::onBackground.opacity(0.2), 1))
        .background(CorvaneColor::background)
        .clipShape(box)
        .apply(paleWhenDisabled);
}

View CorvaneBasicSegmentControl::body(Context&) const {
    Views row;
    for (std::size_t index = 0; index < segments.titles.size(); ++index) {
        if (index > 0) row.push_back(spacer(20));
        bool selected = segments.selected() == index;
        row.push_back(hstack({.spacing = 5},
                             {
                                 circle().frame(5, 5).padding(Edge::top, 3).opacity(selected ? 1 : 0),
                                 button(segments.titles[index], [this, index] { segments.select(index); })
                                     .layoutPriority(5),
                             })
                          .font(CorvaneFont::h6)
                          .lineLimit(1)
                          .minimumScale(0.6)
                          .buttonStyle(plain)
                          .opacity(selected ? 1 : 0.7)
                          .layoutPriority(5)
                          .id(index));
    }
    return hstack({.spacing = 0}, row).frame({.maxWidth = infinity}).apply(paleWhenDisabled);
}

View SegmentControl::body(Context&) const {
    auto segment = [this](int number) {
        auto index = std::size_t(number);
        return button(segments.titles[index], [this, index] { segments.select(index); })
            .padding()
            .opacity(segments.selected() == index ? 1 : 0.6);
    };
    return hstack({forEach(int(segments.titles.size()), segment)})
        .font(CorvaneFont::h4)
        .lineLimit(1)
        .minimumScale(0.6)
        .buttonStyle(plain)
        .frame({.maxWidth = infinity})
        .apply(paleWhenDisabled);
}

std::string title(CorvaneSegmentedControlItem item) {
    return item == CorvaneSegmentedControlItem::matchups ? "MATCHUPS" : "STATS";
}

namespace {
struct SegmentsPreview : Component<SegmentsPreview> {
    std::vector<std::string> titles;

    View body(Context& context) const {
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
