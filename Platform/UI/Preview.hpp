#pragma once

#include <functional>
#include <optional>
#include <source_location>
#include <string>
#include <vector>

#include "Platform/UI/View.hpp"

namespace platform {

// Shows a component or a screen with sample values. One line beside its code registers it:
//
//     const Preview warning("WarningBanner", [] { return WarningBannerView{.message = "Low funds"}; });
//
// `build/Previews` lists, pictures and outlines them all, or shows one in a window.
class Preview {
 public:
    // On a whole phone screen.
    Preview(std::string name, std::function<View()> view,
            std::source_location where = std::source_location::current())
        : Preview(std::move(name), {}, std::move(view), where) {}
    // In a room of its own size, for what is only a part of a screen.
    Preview(std::string name, std::optional<Size> size, std::function<View()> view,
            std::source_location where = std::source_location::current());
    ~Preview();
    Preview(const Preview&) = delete;

    // By name.
    static std::vector<const Preview*> all();

    const std::string name;
    const std::optional<Size> size;
    const std::function<View()> view;
    const std::string file;  // where it is written
};

}  // namespace platform
