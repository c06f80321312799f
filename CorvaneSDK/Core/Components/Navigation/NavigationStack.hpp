#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/Async/Published.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

struct Screen;

// The screens that a player has opened one from another. A NavigationStackView shows them and gives the stack
// to all of them:
//
//     auto stack = context.environment<NavigationStack>();
//     button("Rules", [=] { stack->push(RulesView{}); })
//
// Everything happens on a later turn, so a screen may open another one while it is being built.
class NavigationStack : public ObservableObject {
 public:
    struct ViewElement {
        std::string id = {};
        View view;
        bool allowsSwipeBack = true;
    };
    struct Push {
        std::optional<Transition> transition = slide();
        std::string id = {};
        bool allowsSwipeBack = true;
    };

    explicit NavigationStack(const Animation& easing = defaultEasing) : easing(easing) {}

    // An id that is on the stack already isn't pushed again: the player goes back to it.
    void push(const View& view, const Push& options);
    void push(const View& view) { push(view, {}); }
    void push(const Screen& screen);

    // Without a transition they go at once.
    void pop(const std::optional<Transition>& transition = slide());
    void popToRoot(const std::optional<Transition>& transition = slide());
    void popTo(const std::string& id, const std::optional<Transition>& transition = slide());

    // Others in place of all of them, from the lowest to the one that is seen.
    void set(const std::vector<ViewElement>& views, const std::optional<Transition>& transition = slide());

    // In front of everything that is on the stack, one at a time: what is presented already goes first. The
    // id of the screen that is seen changes nothing.
    void present(const View& view, const std::string& id = {});
    void present(const Screen& screen);
    // The completion runs when it can't be seen any more.
    void dismissPresented(const Action& completion = {});

    std::string root = "root";  // the id of the screen below all of them

    // --- What is open; the root isn't counted ---

    const std::vector<ViewElement>& views() const;
    std::optional<ViewElement> currentView() const;
    const std::optional<ViewElement>& presentedView() const;
    // How screens come and go just now.
    const Transition& transition() const;

    // Lets go of all screens without a word, because nobody shows them any more. Most of them hold the stack.
    void abandon();

    static constexpr Animation defaultEasing = Animation::easeOut(0.3);
    static Transition slide() { return Transition::move(Edge::trailing); }

 private:
    void later(const std::optional<Transition>& transition, std::function<void()> change);
    // How many screens stand up to this one, including it.
    std::optional<std::size_t> depth(const std::string& id) const;
    void keep(std::size_t count);

    const Animation easing;
    Transition moves = slide();
    std::vector<ViewElement> pushed;
    std::optional<ViewElement> presented;
};

}  // namespace corvane
