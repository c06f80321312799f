/*
 * Draws three gray dots and moves the bright one along with a task that runs beside the view.
 */
#include "CorvaneSDK/Core/Components/Presentation/ThreeDotLoadingIndicator.hpp"

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View ThreeDotLoadingIndicator::body(Context& context) const {
    auto lit = context.state(0);
    auto dot = [lit](int index) {
        return circle().fill(Color::gray).frame(20, 20).opacity(lit() == index ? 1 : 0.3);
    };
    // The index runs 0, 1, 2 and back to 0, as (2 + 1) % 3 is 0. The loop ends once sleepFor
    // yields false.
    return hstack({.spacing = 8}, {dot(0), dot(1), dot(2)})
        .animation(Animation::easeInOut(0.4), lit())
        .task([lit]() -> Async<> {
            while (co_await sleepFor(0.4)) lit = (lit() + 1) % 3;
        });
}

static const Preview threeDots("Three dots", [] { return previewScreen({ThreeDotLoadingIndicator{}}); });

}  // namespace corvane
