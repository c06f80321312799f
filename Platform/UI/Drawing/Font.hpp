#pragma once

#include <string>

namespace platform {

enum class Weight : short {
    ultraLight = 100,
    thin = 200,
    light = 300,
    regular = 400,
    medium = 500,
    semibold = 600,
    bold = 700,
    heavy = 800,
    black = 900,
};

// Font{.size = 16, .weight = Weight::semibold}. No family means the system's face. A named family may be the
// name of a single face, such as "Inter Bold"; then the weight is already in it.
struct Font {
    std::string family = {};
    double size = 17;
    Weight weight = Weight::regular;
    bool italic = false;
    bool monospaced = false;
    bool monospacedDigits = false;
    bool compressed = false;
    double lineSpacing = 0;  // room that its lines ask for; a text may ask for more

    bool operator==(const Font&) const = default;

    static Font largeTitle() { return {.size = 34}; }
    static Font title() { return {.size = 28}; }
    static Font title2() { return {.size = 22}; }
    static Font title3() { return {.size = 20}; }
    static Font headline() { return {.size = 17, .weight = Weight::semibold}; }
    static Font body() { return {.size = 17}; }
    static Font callout() { return {.size = 16}; }
    static Font subheadline() { return {.size = 15}; }
    static Font footnote() { return {.size = 13}; }
    static Font caption() { return {.size = 12}; }
    static Font caption2() { return {.size = 11}; }
};

}  // namespace platform
