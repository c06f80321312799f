#pragma once

#include <memory>
#include <string>

#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scrolling.hpp"
#include "Platform/UI/UI.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace platform {

// A person in front of a screen, without a display: shows views, taps what can be read, types, drags, and
// turns the clock. Views are found by their text, their accessibility label or their accessibility
// identifier; of several the first counts. Every test starts in a program that has just begun.
class ScreenTest : public FreshProgram {
 protected:
    // Views that leave may still tell the test something.
    void TearDown() override { scene.reset(); }

    void show(const View& view) {
        if (scene)
            scene->show(view);
        else
            scene = std::make_unique<Scene>(view);
        mainQueue().settle();
    }
    void show(const View& view, Size size) {
        scene = std::make_unique<Scene>(view, size, Insets());
        mainQueue().settle();
    }
    // The screen goes, and with it all that it kept.
    void close() {
        scene.reset();
        mainQueue().settle();
    }

    // --- Hands ---

    void tap(const std::string& name) {
        if (Node* node = reach(name)) tap(node->frameOnScreen().center());
    }
    void tap(Point at) {
        scene->pointer({PointerEvent::Phase::down, at});
        scene->pointer({PointerEvent::Phase::up, at});
        mainQueue().settle();
    }
    void press(const std::string& name, double seconds) {
        Node* node = reach(name);
        if (!node) return;
        Point at = node->frameOnScreen().center();
        scene->pointer({PointerEvent::Phase::down, at});
        advance(seconds);
        scene->pointer({PointerEvent::Phase::up, at});
        mainQueue().settle();
    }
    void drag(const std::string& name, Point by) {
        if (Node* node = reach(name)) drag(node->frameOnScreen().center(), by);
    }
    void drag(Point from, Point by) {
        constexpr int steps = 10;
        scene->pointer({PointerEvent::Phase::down, from});
        for (int i = 1; i <= steps; ++i) {
            advance(0.016);
            scene->pointer({PointerEvent::Phase::move, from + by * (double(i) / steps)});
        }
        // The finger rests before it leaves, so nothing is flung.
        advance(0.2);
        for (int i = 0; i < 8; ++i) scene->pointer({PointerEvent::Phase::move, from + by});
        scene->pointer({PointerEvent::Phase::up, from + by});
        mainQueue().settle();
    }
    // Shows what lies further down.
    void scroll(double down) {
        scene->scroll({Rect({}, scene->size()).center(), {0, -down}});
        mainQueue().settle();
    }
    // Into whatever has the focus.
    void type(const std::string& text) {
        ASSERT_TRUE(scene->text({text})) << "Nothing has the focus.\n" << outline();
        mainQueue().settle();
    }
    void press(Key key) {
        scene->key({key});
        mainQueue().settle();
    }
    // Taps the field, and replaces what it holds.
    void enter(const std::string& field, const std::string& text) {
        tap(field);
        scene->key({.key = Key::character, .character = 'a', .control = true});
        type(text);
    }
    void advance(double seconds) { mainQueue().advance(seconds); }

    // --- Eyes ---

    bool shows(const std::string& name) { return find(name) != nullptr; }
    Rect frame(const std::string& name) {
        Node* node = find(name);
        EXPECT_TRUE(node) << "\"" << name << "\" isn't there.\n" << outline();
        return node ? node->frameOnScreen() : Rect();
    }
    // "disabled", "focused", "pressed": of the view itself or the control around it.
    bool is(const std::string& state, const std::string& name) {
        for (Node* node = find(name); node; node = node->parent) {
            Description description;
            node->element().describe(*node, description);
            if (std::ranges::count(description.states, state)) return true;
        }
        return false;
    }
    std::string outline() { return platform::outline(*scene); }

    Node* find(const std::string& name) { return platform::find(*scene, name); }

    std::unique_ptr<Scene> scene;

 private:
    // Scrolls it into sight first.
    Node* reach(const std::string& name) {
        Node* node = find(name);
        EXPECT_TRUE(node) << "\"" << name << "\" isn't there.\n" << outline();
        if (!node) return nullptr;
        ScrollView::reveal(*node);
        mainQueue().settle();
        return find(name);
    }
};

}  // namespace platform
