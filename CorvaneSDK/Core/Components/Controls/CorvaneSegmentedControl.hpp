#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The options of a segmented control and which of them is chosen: {options, selection}. An option's text is
// its `title`: a field, or a function title(option) beside its type.
class Segments {
 public:
    template <class Option>
    Segments(std::vector<Option> options, const Binding<Option>& selection)
        : Segments(options, selection, [](const Option& option) -> std::string {
              if constexpr (requires { option.title; })
                  return option.title;
              else
                  return title(option);
          }) {}
    template <class Option, class Title>
    Segments(std::vector<Option> options, const Binding<Option>& selection, Title title)
        : selected([options, selection]() -> std::optional<std::size_t> {
              auto found = std::ranges::find(options, selection());
              if (found == options.end()) return {};
              return std::size_t(found - options.begin());
          }),
          select([options, selection](std::size_t index) { selection = options[index]; }) {
        for (const auto& option : options) titles.push_back(localized(title(option)));
    }

    std::vector<std::string> titles;
    Closure<std::optional<std::size_t>()> selected;
    Closure<void(std::size_t)> select;
};

struct CorvaneSegmentedControl : Component<CorvaneSegmentedControl> {
    enum class Style { small, large };  // as wide as its titles, or as the screen
    enum class Colors { primary, secondary, backgroundInverse };

    Segments segments;
    Style style = Style::large;
    Colors colors = Colors::primary;
    Color backgroundColor = Color::clear;  // of the large one

    View body(Context& context) const;
};

// Tall segments of equal width in a box.
struct CorvaneSystemSegmentedControl : Component<CorvaneSystemSegmentedControl> {
    Segments segments;

    View body(Context& context) const;
};

// Plain texts with a dot beside the chosen one.
struct CorvaneBasicSegmentControl : Component<CorvaneBasicSegmentControl> {
    Segments segments;

    View body(Context& context) const;
};

// Nothing but texts over the whole width; those that aren't chosen are faded.
struct SegmentControl : Component<SegmentControl> {
    Segments segments;

    View body(Context& context) const;
};

// The two halves of a player's profile.
enum class CorvaneSegmentedControlItem { matchups, stats };
std::string title(CorvaneSegmentedControlItem item);

}  // namespace corvane
