/*
 * Holds the pushed screens and at most one screen in front of them, and tells observers when
 * either changes. Pushes, pops and replacements all go through later, which announces the
 * transition at once and posts the change itself to the main queue. A caller that reads the stack
 * right after a push therefore still sees the old one. Presenting and dismissing are posted in the
 * same way; abandon alone empties everything on the spot and announces nothing.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Keyboard.hpp"
#include "Platform/Values/UUID.hpp"

namespace corvane {

// Unnamed screens get a random id, so each push of one adds a screen rather than going back to an
// earlier one.
static std::string named(const std::string& id) {
    return id.empty() ? UUID::random().toString() : id;
}

// --- The stack ---

void NavigationStack::push(const View& view, const Push& options) {
    later(options.transition, [=, this] {
        // Pushing an id that is already there goes back to it: with a, b, c open, pushing a leaves
        // only a, with its old view. The lookup waits until now because changes posted earlier may
        // have altered the stack.
        if (auto there = depth(options.id)) return keep(*there);
        pushed.push_back({named(options.id), view, options.allowsSwipeBack});
    });
}
void NavigationStack::push(const Screen& screen) {
    push(screen.view, {.id = screen.id, .allowsSwipeBack = screen.allowsSwipeBack});
}

void NavigationStack::pop(const std::optional<Transition>& transition) {
    later(transition, [this] { keep(pushed.empty() ? 0 : pushed.size() - 1); });
}
void NavigationStack::popToRoot(const std::optional<Transition>& transition) {
    later(transition, [this] { keep(0); });
}
void NavigationStack::popTo(const std::string& id, const std::optional<Transition>& transition) {
    later(transition, [=, this] {
        // An unknown id leaves the screens as they are.
        if (auto there = depth(id)) return keep(*there);
        if (auto log = container().resolveIfRegistered<LoggingService>())
            log->debug("There is no screen " + id + " to go back to");
    });
}

void NavigationStack::set(const std::vector<ViewElement>& views,
                          const std::optional<Transition>& transition) {
    later(transition, [=, this] {
        pushed = views;
        for (ViewElement& each : pushed) each.id = named(each.id);
    });
}

// The screens learn at once how they will move, so that those which are about to go know it, too.
void NavigationStack::later(const std::optional<Transition>& transition, std::function<void()> change) {
    willChange();
    moves = transition.value_or(Transition::none());
    // The copied pointer keeps the stack alive until the posted work has run; this alone wouldn't.
    mainQueue().post([=, this, alive = shared_from_this()] {
        keyboard().dismiss();
        withAnimation(transition ? std::optional(easing) : std::nullopt, [&] {
            willChange();
            change();
        });
    });
}

std::optional<std::size_t> NavigationStack::depth(const std::string& id) const {
    // Depth counts from one, so it is also the number of screens to keep: in a, b, c the depth of
    // b is 2, and keep(2) leaves a and b.
    auto found = std::ranges::find(pushed, id, &ViewElement::id);
    if (found == pushed.end()) return std::nullopt;
    return found - pushed.begin() + 1;
}

void NavigationStack::keep(std::size_t count) {
    // The minimum makes sure that this can only shorten the stack.
    pushed.resize(std::min(count, pushed.size()));
}

// --- What stands in front of it ---

void NavigationStack::present(const View& view, const std::string& id) {
    mainQueue().post([=, this, alive = shared_from_this()] {
        // What the player sees is the screen in front, else the last one pushed, else the root.
        // Presenting that again does nothing.
        const std::string& seen = presented ? presented->id : pushed.empty() ? root : pushed.back().id;
        if (id == seen) return;
        // Only one screen fits in front, so the present one goes first and the call is repeated
        // once it has gone, with the checks made afresh.
        if (presented) return dismissPresented([=, this, alive = alive] { present(view, id); });
        keyboard().dismiss();
        withAnimation(easing, [&] {
            willChange();
            presented = ViewElement{named(id), view, false};
        });
    });
}
void NavigationStack::present(const Screen& screen) {
    present(screen.view, screen.id);
}

void NavigationStack::dismissPresented(const Action& completion) {
    mainQueue().post([=, this, alive = shared_from_this()] {
        withAnimation(
            Animation::standard(),
            [&] {
                willChange();
                presented.reset();
            },
            completion);
    });
}

// --- What is open ---

const std::vector<NavigationStack::ViewElement>& NavigationStack::views() const {
    wasRead();
    return pushed;
}
std::optional<NavigationStack::ViewElement> NavigationStack::currentView() const {
    return views().empty() ? std::nullopt : std::optional(views().back());
}
const std::optional<NavigationStack::ViewElement>& NavigationStack::presentedView() const {
    wasRead();
    return presented;
}
const Transition& NavigationStack::transition() const {
    wasRead();
    return moves;
}

void NavigationStack::abandon() {
    // Screens end things when they go, and may look at the stack then.
    auto screens = std::exchange(pushed, {});
    // Both members are empty before either local ends. The cover is destroyed first, then the
    // pushed screens, as locals end in reverse order.
    auto cover = std::exchange(presented, {});
}

}  // namespace corvane
