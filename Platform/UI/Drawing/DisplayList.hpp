#pragma once

#include <memory>
#include <optional>
#include <variant>
#include <vector>

#include "Platform/UI/Drawing/Gradient.hpp"
#include "Platform/UI/Drawing/Paragraph.hpp"
#include "Platform/UI/Drawing/Path.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/UI/Drawing/Styles.hpp"

namespace platform {

struct Layer {
    double opacity = 1;
    std::optional<Shadow> shadow = {};

    bool operator==(const Layer&) const = default;
};

// All that is seen, from back to front. Two of them tell what has to be painted again.
struct DisplayList {
    struct Fill {
        Path path;
        Paint paint;
        bool operator==(const Fill&) const = default;
    };
    struct Outline {
        Path path;
        Paint paint;
        Stroke stroke;
        bool operator==(const Outline&) const = default;
    };
    struct Text {
        std::shared_ptr<const Paragraph> paragraph;
        Point origin;
        Paint paint;
        bool operator==(const Text&) const = default;
    };
    struct Image {
        Picture::Ref picture;
        Rect frame;
        std::optional<Color> tint;
        Tinting tinting;
        bool operator==(const Image&) const = default;
    };
    // These open a group that ends with its Pop. A mask is followed by the mask's own items, then by Masked.
    struct Clip {
        Path path;
        bool operator==(const Clip&) const = default;
    };
    struct Mask {
        bool operator==(const Mask&) const = default;
    };
    struct Masked {
        bool operator==(const Masked&) const = default;
    };
    struct Pop {
        bool operator==(const Pop&) const = default;
    };
    using Drawing = std::variant<Fill, Outline, Text, Image, Clip, Layer, Mask, Masked, Pop>;

    struct Item {
        Drawing drawing;
        Transform transform;
        ColorScheme scheme;
        Rect bounds;  // where it leaves colour; for a group, all within
    };

    std::vector<Item> items;
};

}  // namespace platform
