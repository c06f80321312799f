#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Phones side by side, to see at once whether a screen fits all of them: screen.apply(allPreviewDevices)
enum class PreviewDevices { iPhoneSE, iPhone13, iPhone13ProMax };
constexpr auto rawValues(PreviewDevices) {
    return std::array<std::string_view, 3>{"iPhone SE (3rd generation)", "iPhone 13", "iPhone 13 Pro Max"};
}

View previewDevices(const View& view, const std::vector<PreviewDevices>& devices);
View allPreviewDevices(const View& view);

}  // namespace corvane
