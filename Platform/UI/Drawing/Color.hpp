#pragma once

#include <cstdint>

namespace platform {

enum class ColorScheme : unsigned char { light, dark };

// An sRGB colour that may look different in the dark scheme. Which of the two is meant is settled when it is
// painted, so a colour can be named long before anybody knows where it will stand.
class Color {
 public:
    struct Components {
        float red = 0, green = 0, blue = 0, alpha = 0;
        bool operator==(const Components&) const = default;
    };

    constexpr Color() = default;
    // Color(0x0D0441), Color(0x0D0441, 0.5)
    constexpr explicit Color(std::uint32_t rgb, double alpha = 1)
        : Color(((rgb >> 16) & 255) / 255.0, ((rgb >> 8) & 255) / 255.0, (rgb & 255) / 255.0, alpha) {}
    // Color(0.05, 0.02, 0.25)
    constexpr Color(double red, double green, double blue, double alpha = 1)
        : light{float(red), float(green), float(blue), float(alpha)}, dark(light) {}
    // A colour for each scheme.
    static constexpr Color of(const Color& light, const Color& dark) {
        Color both = light;
        both.dark = dark.dark;
        return both;
    }

    bool operator==(const Color&) const = default;

    constexpr const Components& in(ColorScheme scheme) const {
        return scheme == ColorScheme::dark ? dark : light;
    }
    constexpr bool visible() const { return light.alpha > 0 || dark.alpha > 0; }
    constexpr Color opacity(double factor) const {
        Color faded = *this;
        faded.light.alpha *= float(factor);
        faded.dark.alpha *= float(factor);
        return faded;
    }
    // The way to another colour, for motion: 0 is this one, 1 the other.
    constexpr Color mixed(const Color& other, double part) const {
        Color between;
        between.light = mix(light, other.light, float(part));
        between.dark = mix(dark, other.dark, float(part));
        return between;
    }

    static const Color clear, black, white, gray, red, orange, yellow, green, blue, purple, pink;

 private:
    static constexpr Components mix(const Components& a, const Components& b, float part) {
        return {a.red + (b.red - a.red) * part, a.green + (b.green - a.green) * part,
                a.blue + (b.blue - a.blue) * part, a.alpha + (b.alpha - a.alpha) * part};
    }

    Components light, dark;
};

inline constexpr Color Color::clear{};
inline constexpr Color Color::black{0x000000}, Color::white{0xFFFFFF}, Color::gray{0x8E8E93};
inline constexpr Color Color::red{0xFF3B30}, Color::orange{0xFF9500}, Color::yellow{0xFFCC00};
inline constexpr Color Color::green{0x34C759}, Color::blue{0x007AFF}, Color::purple{0xAF52DE},
    Color::pink{0xFF2D55};

}  // namespace platform
