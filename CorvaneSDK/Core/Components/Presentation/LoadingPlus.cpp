/*
 * Draws the sign for work in progress, still or rocking, and a form for layouts that can hold it
 * back for a while. LoadingPlus contains AnimatedLoadingIcon, which in turn rotates LoadingIcon.
 * Both of the changing ones keep a state flag that body reads and a task sets.
 */
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View LoadingIcon::body(Context&) const {
    return zstack({
        circle().fill(CorvaneColor::corvanePrimary).frame(size, size),
        image("icon_plus")
            .resizable()
            .scaledToFit()
            .frame(20, 20)
            .foregroundColor(CorvaneColor::onCorvanePrimary),
    });
}

View AnimatedLoadingIcon::body(Context& context) const {
    constexpr double pause = 0.5, swing = 1;
    auto turned = context.state(false);
    return LoadingIcon{}
        .rotation(turned() ? 90 : 0)
        .animation(Animation::easeInOut(swing).delayed(pause), turned())
        .task([turned]() -> Async<> {
            // The first flip comes at once, the next ones every 0.5 + 1 = 1.5. That is the
            // animation's delay and swing together, so one swing ends before the next is due.
            do turned = !turned();
            while (co_await sleepFor(pause + swing));
        });
}

View LoadingPlus::body(Context& context) const {
    auto shown = context.state(false);
    View caption = text ? platform::text(localized(*text))
                              .font(CorvaneFont::h6)
                              .foregroundColor(CorvaneColor::onBackground.opacity(0.6))
                        : View();
    // The fixed frame keeps 36 by 36 free while the icon is hidden, so the caption doesn't jump
    // when it appears. The caption itself doesn't wait.
    return vstack({
                      zstack({shown() ? AnimatedLoadingIcon{}.transition(Transition::opacity()) : View()})
                          .frame(LoadingIcon::size, LoadingIcon::size),
                      caption,
                  })
        .task([shown, delay = delayShowing]() -> Async<> {
            if (co_await sleepFor(delay)) withAnimation(Animation::standard(), [&] { shown = true; });
        });
}

static const Preview loading("Loading", [] {
    return previewScreen({LoadingIcon{}, LoadingPlus{}, LoadingPlus{.text = "Looking for players near you"}},
                         40);
});

}  // namespace corvane
