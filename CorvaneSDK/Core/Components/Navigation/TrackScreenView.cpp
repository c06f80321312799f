/*
 * Looks up the AnalyticsService and hands it the name when the screen appears, not while the view
 * is built.
 */
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"

#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

View trackScreenView(const View& screen, const std::string& name) {
    return screen.onAppear([name] { container().resolve<AnalyticsService>()->trackScreen(name); });
}

}  // namespace corvane
