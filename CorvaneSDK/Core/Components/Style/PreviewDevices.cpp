/*
 * Shows one view in several phone-sized frames side by side, with clear insets in place of the
 * status bar and the home indicator.
 */
#include "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp"

#include "Platform/UI/Views.hpp"

namespace corvane {

View previewDevices(const View& view, const std::vector<PreviewDevices>& devices) {
    struct Screen {
        Size size;
        double top, bottom;
    };
    // Rows are found by the enum's value, so they must keep its order, and a new device needs a
    // row here.
    constexpr std::array<Screen, 3> screens{
        {{{375, 667}, 20, 0}, {{390, 844}, 47, 34}, {{428, 926}, 47, 34}}};
    return hstack({forEach(devices, [=](PreviewDevices device) {
        const auto& [size, top, bottom] = screens[std::size_t(device)];
        // The insets lie inside the frame: of 844 points, 47 and 34 go, and 763 remain.
        return view.safeAreaInset(Edge::top, View(Color::clear).frame({.height = top}))
            .safeAreaInset(Edge::bottom, View(Color::clear).frame({.height = bottom}))
            .frame(size.width, size.height);
    })});
}

View allPreviewDevices(const View& view) {
    return previewDevices(
        view, {PreviewDevices::iPhoneSE, PreviewDevices::iPhone13, PreviewDevices::iPhone13ProMax});
}

}  // namespace corvane
