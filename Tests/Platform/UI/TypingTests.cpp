#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

// Writes on a later turn; until then the old value is read.
template <class T>
Binding<T> later(const Binding<T>& value) {
    return {[=] { return value(); }, [=](T next) { mainQueue().post([=] { value = next; }); }};
}

struct Form : Component<Form> {
    bool locked = false;
    View body(Context& context) const {
        auto typing = context.state(false);
        auto keyboardShown = context.state(false);
        auto words = context.state("");
        return vstack({
                          textField("Name", later(words))
                              .focused(later(typing))
                              .when(keyboardShown(),
                                    [](View view) { return view.padding().background(Color::yellow); })
                              .disabled(locked),
                          text("has " + words()),
                          button("Other", [] {}),
                      })
            .onReceive(keyboard().willShow(), [=] { keyboardShown = true; })
            .onReceive(keyboard().willHide(), [=] { keyboardShown = false; });
    }
};

TEST_F(ScreenTest, AFieldGoesOnWhileTheScreenChangesAroundItAndBindingsLagBehind) {
    show(Form{});
    Point at = frame("Name").center();
    scene->pointer({PointerEvent::Phase::down, at});
    scene->pointer({PointerEvent::Phase::up, at});
    for (const char* letter : {"A", "n", "n"}) {
        scene->text({letter});
        mainQueue().drain();
    }
    mainQueue().settle();
    EXPECT_TRUE(shows("has Ann")) << outline();
    EXPECT_TRUE(is("focused", "Ann"));
    show(Form{.locked = true});
    EXPECT_FALSE(scene->typing()) << "a disabled field takes no letters";
}

struct Editor : Component<Editor> {
    std::string initial;
    View body(Context& context) const {
        auto words = context.state(initial);
        auto code = context.state("");
        return vstack({textField("Words", words).accessibilityIdentifier("field"), text("<" + words() + ">"),
                       secureField("Code", code), text("code " + code())});
    }
};

TEST_F(ScreenTest, WhatLooksLikeOneLetterIsOne) {
    for (std::string letter : {"é", "👍🏽", "🇺🇸", "👨‍👩‍👧", "ש"}) {
        close();
        show(Editor{.initial = "a" + letter + letter});
        tap("field");
        press(Key::end);
        press(Key::backspace);
        EXPECT_TRUE(shows("<a" + letter + ">")) << outline();
        press(Key::left);
        press(Key::forwardDelete);
        EXPECT_TRUE(shows("<a>")) << outline();
    }
}

TEST_F(ScreenTest, InputMethodsComposeBeforeTheyWrite) {
    show(Editor{.initial = "ab"});
    tap("field");
    press(Key::end);
    press(Key::left);
    double before = scene->caret().x;
    scene->text({"ni", true});
    mainQueue().settle();
    EXPECT_TRUE(shows("<ab>")) << "nothing is written yet";
    EXPECT_GT(scene->caret().x, before) << "but it is seen";
    scene->text({"你", false});
    mainQueue().settle();
    EXPECT_TRUE(shows("<a你b>")) << outline();
    // What was selected gives way.
    scene->key({.key = Key::character, .character = 'a', .control = true});
    scene->text({"hao", true});
    scene->text({"", true});
    mainQueue().settle();
    EXPECT_TRUE(shows("<>")) << outline();
}

TEST_F(ScreenTest, TheCaretStaysInSight) {
    struct Letter : Component<Letter> {
        View body(Context& context) const {
            return vstack(
                {textEditor(context.state("")).frame(200, 60).accessibilityIdentifier("long"),
                 textField("", context.state("")).frame({.width = 50}).accessibilityIdentifier("wide")});
        }
    };
    show(Letter{});
    for (const char* field : {"long", "wide"}) {
        tap(field);
        for (int i = 0; i < 30; ++i) type("words and ");
        Rect room = frame(field);
        Rect caret = scene->caret();
        EXPECT_TRUE(caret.y >= room.y && caret.bottom() <= room.bottom() + 0.01) << field;
        EXPECT_TRUE(caret.x >= room.x && caret.x <= room.right()) << field;
        press(Key::home);
        EXPECT_NEAR(scene->caret().x, room.x, 1);
    }
}

struct Questions : Component<Questions> {
    View body(Context& context) const {
        auto answer = context.state("");
        return scrollView(vstack({forEach(30, [=](int i) {
            return textField("Question " + std::to_string(i), answer).frame({.height = 60});
        })}));
    }
};

TEST_F(ScreenTest, WhoeverTypesSeesTheField) {
    show(Questions{});
    tap("Question 0");
    for (int i = 0; i < 45; ++i) {
        Rect field = scene->focused()->frameOnScreen();
        ASSERT_TRUE(field.y >= 0 && field.bottom() <= scene->size().height) << i;
        press(Key::tab);
    }
}

TEST_F(ScreenTest, TextIsCopiedAndPastedButNoSecret) {
    auto command = [this](char letter) {
        scene->key({.key = Key::character, .character = letter, .control = true});
        mainQueue().settle();
    };
    show(Editor{.initial = "123456"});
    tap("field");
    command('a');
    command('x');
    EXPECT_TRUE(shows("<>"));
    EXPECT_EQ(pasteboard, "123456");
    pasteboard = "12\n";
    command('v');
    command('v');
    EXPECT_TRUE(shows("<1212>")) << outline();
    tap("Code");
    command('v');
    EXPECT_TRUE(shows("code 12"));
    command('a');
    pasteboard = "nothing";
    command('c');
    EXPECT_EQ(pasteboard, "nothing");
}

}  // namespace
}  // namespace platform
