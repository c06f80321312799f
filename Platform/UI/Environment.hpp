#pragma once

#include <memory>
#include <optional>

#include "Platform/UI/AnyValue.hpp"
#include "Platform/UI/Drawing/Gradient.hpp"
#include "Platform/UI/Drawing/Paragraph.hpp"

namespace platform {

// What a view takes over from those around it. Never changed once it is shared.
struct Environment {
    TextStyle text;
    bool reservesLines = false;
    bool mayBeCut = false;  // somebody said where
    Paint foreground = Color::of(Color::black, Color::white);
    std::optional<Color> tint;
    std::optional<Color> multiply;  // pictures take this colour into theirs
    ColorScheme scheme = ColorScheme::light;
    bool enabled = true;
    bool redacted = false;

    // Everything else, found by type; the innermost counts.
    struct Given {
        AnyValue value;
        std::shared_ptr<const Given> outer;  // compared by place: an equal surrounding is kept, not made anew
        bool operator==(const Given&) const;
    };
    struct Chain {
        std::shared_ptr<const Given> innermost;
        bool operator==(const Chain& other) const;
    };
    Chain given;

    template <class T>
    const T* find() const {
        for (const Given* one = given.innermost.get(); one; one = one->outer.get())
            if (const T* value = one->value.as<T>()) return value;
        return nullptr;
    }
    void give(AnyValue value);

    bool operator==(const Environment&) const;
};

}  // namespace platform
