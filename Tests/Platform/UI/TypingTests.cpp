/*
 * Types into text fields through the scene, as a keyboard, an input method, the pasteboard and a
 * mouse would, and checks what reaches the bound values. Many of the forms repeat a value in a
 * text beside its field, so a test can tell what is written from what the field merely displays.
 * Focus is examined along the way: who has it, who may take it, and what becomes of unfinished
 * input when it moves. The last part searches the memory of the process for copies of a secret.
 */
#include <fstream>
#include <map>

#include "Platform/Values/PhoneNumber.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace platform {
namespace {

// Writes on a later turn; until then the old value is read.
template <class T>
Binding<T> later(const Binding<T>& value) {
    // The field may ask for its value again before the write has arrived. If it took that old
    // answer for a change from outside, it would lose the letters just typed.
    return {[=] { return value(); }, [=](T next) { mainQueue().post([=] { value = next; }); }};
}

// When the keyboard appears, the field gets padding and a background, so the views around it
// change while it is being typed in. Both its text and its focus are also bound through later(),
// which makes every answer come late.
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
    // Each letter is sent on its own and the queue is drained in between, so the late writes mix
    // with the typing instead of coming all at the end.
    for (const char* letter : {"A", "n", "n"}) {
        scene->text({letter});
        mainQueue().drain();
    }
    mainQueue().settle();
    EXPECT_TRUE(shows("has Ann")) << outline();
    EXPECT_TRUE(is("focused", "Ann"));
    // The same form is shown again while the field has the focus, so locking it has to take the
    // keyboard away.
    show(Form{.locked = true});
    EXPECT_FALSE(scene->typing()) << "a disabled field takes no letters";
}

// Shows the words between angle brackets and the code after "code ", so that both values can be
// read apart from their fields.
struct Editor : Component<Editor> {
    std::string initial;
    View body(Context& context) const {
        auto words = context.state(initial);
        auto code = context.state("");
        return vstack({textField("Words", words).accessibilityIdentifier("field"), text("<" + words() + ">"),
                       secureField("Code", code), text("code " + code())});
    }
};

// The samples take several bytes each, and the emoji even several code points: a hand with a skin
// tone, a flag made of two symbols, a family joined from three people. The last is a Hebrew
// letter, which runs from right to left. Backspace, the left key and forward delete must each
// treat such a sequence as one, going from "a" and two of them to "a" alone.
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

// The second value of text() says that the input is still being composed. Such text is displayed
// at the caret, here between "a" and "b", but reaches the binding only once it comes as final, and
// then it replaces what was composed.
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
    // Composing over a selection removes the selected text for good. Giving the composition up
    // with an empty text does not bring it back, so nothing is left.
    scene->text({"hao", true});
    scene->text({"", true});
    mainQueue().settle();
    EXPECT_TRUE(shows("<>")) << outline();
}

TEST_F(ScreenTest, WhatIsStillComposedIsWrittenBeforeAnythingElseHappens) {
    // Each of these ends the composition in a different way. They run later, inside the loop, so
    // the positions are looked up on the screen of that round.
    const std::map<std::string, std::function<void()>> nextSteps{
        {"a finger elsewhere", [&] { tap("code "); }},
        {"another field", [&] { tap("Code"); }},
        {"the field's beginning", [&] { tap(frame("field").at({0.01, 0.5})); }},
        {"the tab key", [&] { press(Key::tab); }},
        {"the enter key", [&] { press(Key::enter); }},
        {"the screen puts the keyboard away", [&] { keyboard().dismiss(); }},
    };
    for (const auto& [name, act] : nextSteps) {
        SCOPED_TRACE(name);
        close();
        show(Editor{.initial = "김철"});
        tap("field");
        press(Key::end);
        // Composed behind the two syllables that are already there, and not yet written. The step
        // that follows has to write it, exactly once and into this field.
        scene->text({"수야", true});
        act();
        mainQueue().settle();
        EXPECT_TRUE(shows("<김철수야>")) << outline();
        // An input method may write it when it hears of that, and what is long in pieces.
        scene->text({"", true});
        // The late report repeats what the field has already written by itself. It must neither be
        // added a second time nor end up in the code field, which may have the focus by now.
        for (const char* piece : {"수", "야"}) scene->text({piece});
        mainQueue().settle();
        EXPECT_TRUE(shows("<김철수야>") && !shows("code 수") && !shows("code 야")) << outline();
        // Some of the steps put the keyboard away, and then there is nowhere left to type.
        if (!scene->typing()) continue;
        // The repetition is swallowed only for a while. A second later the same syllable is real
        // input again, in whichever field has the focus, so the whole outline is compared.
        advance(1);
        const std::string before = outline();
        type("수");
        EXPECT_NE(outline(), before) << "this one was typed";
    }
}

// Three hundred characters overflow both the editor of 200 by 60 and the field of width 50. Both
// have to scroll their content to keep the caret inside their frame, and scroll back sideways when
// the home key is pressed.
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

// Thirty fields of height 60 make at least 1800, so most of them begin out of sight. They share
// one answer, as only their positions matter.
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
    // Forty-five steps go past the last of the thirty fields, so the jump from the end back to the
    // beginning is covered too.
    for (int i = 0; i < 45; ++i) {
        Rect field = scene->focused()->frameOnScreen();
        ASSERT_TRUE(field.y >= 0 && field.bottom() <= scene->size().height) << i;
        press(Key::tab);
    }
}

// In the plain field, cutting and pasting both work. The secure field accepts a paste but gives
// nothing out, so the pasteboard keeps what it had.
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
    // The field has a single line, so a line break at the end is dropped: pasted twice, this gives
    // 1212.
    pasteboard = "12\n";
    command('v');
    command('v');
    EXPECT_TRUE(shows("<1212>")) << outline();
    command('a');
    // A break in the middle becomes one space, even when it consists of two characters, and the
    // one at the end is dropped again.
    pasteboard = "Main Street\r\nApt 2\n";
    command('v');
    EXPECT_TRUE(shows("<Main Street Apt 2>")) << outline();
    pasteboard = "12";
    tap("Code");
    command('v');
    EXPECT_TRUE(shows("code 12"));
    command('a');
    pasteboard = "nothing";
    command('c');
    EXPECT_EQ(pasteboard, "nothing");
}

// Two ways of grouping. With digits() the spaces exist only in the field and the value keeps bare
// digits, while the phone field writes the formatted text back into the value itself.
struct CardForm : Component<CardForm> {
    View body(Context& context) const {
        auto number = context.state("");
        auto phone = context.state("");
        auto grouped = [=](std::string text) { phone = formatPhoneNumber(text); };
        return vstack(
            {textField("Card number", number).digits("XXXX XXXX XX").accessibilityIdentifier("card"),
             text("<" + number() + ">"),
             textField("Phone", phone).onChange(phone(), grouped).accessibilityIdentifier("phone"),
             text("<" + phone() + ">")});
    }
};

TEST_F(ScreenTest, DigitsAreGroupedAndTheCaretStaysWhereItIs) {
    show(CardForm{});
    // A small language for the table below: '<' is backspace, '-' is the left key, and anything
    // else is typed as it stands.
    auto keys = [this](const std::string& keys) {
        for (char key : keys)
            if (key == '<')
                press(Key::backspace);
            else if (key == '-')
                press(Key::left);
            else
                type({key});
    };
    // The third entry is what the field shows and the fourth is the value behind it. In
    // "12345678----<0" the caret goes back four digits to the gap between the groups, where
    // backspace must take the 4 and not the space, and the 0 takes its place: 1230 5678. A full
    // card number refuses another digit, whereas in the last phone case the new 9 and 0 push the
    // final 7 out at the end.
    const struct {
        const char* field;
        const char* keys;
        const char* seen;
        const char* text;
    } cases[] = {
        {"card", "12345", "1234 5", "<12345>"},
        {"card", "12 3a4", "1234", "<1234>"},
        {"card", "12345678--9", "1234 5697 8", "<123456978>"},
        {"card", "12345678---<0", "1234 0678", "<12340678>"},
        {"card", "12345678----<0", "1230 5678", "<12305678>"},
        {"card", "1234567890--5", "1234 5678 90", "<1234567890>"},
        {"phone", "5551234567", "(555) 123-4567", "<(555) 123-4567>"},
        {"phone", "555123467--5", "(555) 123-4567", "<(555) 123-4567>"},
        {"phone", "5551234567---<90", "(555) 123-9056", "<(555) 123-9056>"},
    };
    for (auto& [field, typed, seen, text] : cases) {
        SCOPED_TRACE(typed);
        close();
        show(CardForm{});
        tap(field);
        keys(typed);
        EXPECT_TRUE(shows(seen) && shows(text)) << outline();
    }
    close();
    show(CardForm{});
    enter("card", "12345");
    // This input holds no digit at all and must leave the earlier number in place.
    enter("card", "x");
    EXPECT_TRUE(shows("<12345>")) << "a letter takes nothing away";
}

TEST_F(ScreenTest, TextIsSelectedByKeysByTheMouseAndByWords) {
    show(Editor{.initial = "play for money"});
    tap("field");
    scene->key({.key = Key::character, .character = 'a', .control = true});
    press(Key::left);
    type("I ");
    EXPECT_TRUE(shows("<I play for money>")) << "the caret goes to the edge of what was selected";

    Rect field = frame("field");
    double space = scene->caret().x;  // behind "I "
    // Five points to the right of the caret lies the word "play". The repeated press makes it a
    // double click, which selects the whole word, so typing replaces it.
    auto click = [&](bool again) {
        scene->pointer({PointerEvent::Phase::down, {space + 5, field.center().y}, again});
        scene->pointer({PointerEvent::Phase::up, {space + 5, field.center().y}});
        mainQueue().settle();
    };
    click(false), click(true);
    type("work");
    EXPECT_TRUE(shows("<I work for money>"));

    drag(Point{field.x + 1, field.center().y}, {scene->caret().x - field.x, 0});
    type("Few play");
    EXPECT_TRUE(shows("<Few play for money>")) << outline();

    auto byWord = [&](Key key) {
        scene->key({.key = key, .control = true});
        mainQueue().settle();
    };
    press(Key::end);
    // From the end, control and left goes before "money", control and backspace removes "for ",
    // and control and right goes behind "money", where the question mark belongs.
    byWord(Key::left), byWord(Key::backspace), byWord(Key::right);
    type("?");
    EXPECT_TRUE(shows("<Few play money?>")) << outline();
}

// While loading, the form cannot be touched, but the Load button stands outside it. The card
// number's state belongs to this component and is only handed to the sheet.
struct Payment : Component<Payment> {
    View body(Context& context) const {
        auto cards = context.state(false);
        auto loading = context.state(false);
        View form = vstack({textField("Amount", context.state("")), textField("Name", context.state("")),
                            button("Choose", [=] { cards = true; })});
        return vstack({form.allowsHitTesting(!loading()), button("Load", [=] { loading = true; })})
            .sheet(cards, [=, number = context.state("")] { return textField("Card", number); });
    }
};

TEST_F(ScreenTest, OnlyWhatStandsInFrontHasTheKeyboard) {
    show(Payment{});
    tap("Amount");
    type("25");
    tap("Choose");
    EXPECT_FALSE(scene->typing());
    // The result tells whether anyone took the text. The amount behind the sheet must not.
    EXPECT_FALSE(scene->text({"1"}));
    // However often tab is pressed, the focus stays within the sheet, where the card is the only
    // field.
    for (int i = 0; i < 3; ++i) press(Key::tab);
    EXPECT_TRUE(is("focused", "Card"));
    tap(Point{10, 10});  // beside the sheet
    tap("25");
    tap("Load");
    // Hit testing is now off for both fields, and tab must pass them over just as a finger does.
    press(Key::tab);
    EXPECT_FALSE(scene->typing()) << "what nobody can touch nobody can type into";
}

// The sheet is open from the start, so it covers whatever is shown together with it.
struct Notice : Component<Notice> {
    View body(Context& context) const {
        auto open = context.state(true);
        return text("Notice").sheet(open, [=] { return button("Read", [=] { open = false; }); });
    }
};

// The binding asks for the focus from the start, but the field cannot have it under the sheet. The
// wish is kept and fulfilled once the sheet has gone. After escape it must not be fulfilled again.
TEST_F(ScreenTest, AFieldThatWasCoveredGetsItsFocusWithTheWayToIt) {
    bool typing = true;
    const Binding<bool> wish{[&] { return typing; }, [&](bool now) { typing = now; }};
    show(vstack({Notice(), textField("Name", Binding<std::string>::constant("")).focused(wish)}));
    EXPECT_FALSE(scene->typing());
    tap("Read");
    advance(1);
    EXPECT_TRUE(scene->typing());
    press(Key::escape);
    advance(1);
    EXPECT_FALSE(scene->typing()) << "who puts the keyboard away keeps it away";
}

// The focus may live in an observable model as well as in a component's state, and it works both
// ways: setting it moves the keyboard, and tab, which goes round from the last field to the first,
// writes the new place back.
TEST_F(ScreenTest, AModelMayHoldTheFocus) {
    enum Place { name, amount };
    struct Form : ObservableObject {
        Published<std::optional<Place>> focus{this, {}};
    };
    auto form = make<Form>();
    auto nothing = Binding<std::string>::constant("");
    show(vstack({textField("Name", nothing).focused(form->focus, name),
                 textField("Amount", nothing).focused(form->focus, amount)}));
    form->focus = amount;
    mainQueue().settle();
    EXPECT_TRUE(is("focused", "Amount"));
    press(Key::tab);
    EXPECT_EQ(form->focus(), name);
}

// How often the text stands in this program's memory. It is given in disguise, or it would find itself.
__attribute__((no_sanitize("address", "undefined"))) int copiesInMemory(const std::string& disguised) {
    constexpr std::size_t mostOfARealProgram = 1 << 30;  // the sanitizers map far more than they use
    const char* searched = disguised.data();
    const std::size_t size = disguised.size();
    std::ifstream maps("/proc/self/maps");
    int found = 0;
    for (std::string line; std::getline(maps, line);) {
        std::uintptr_t from = 0, to = 0;
        char rights[5];
        unsigned long file = 0;
        // Keeps writable regions that belong to no file, such as the heap and the stacks, which
        // have 0 as their file number. The offset and the device are read over, so four values
        // must be found.
        if (std::sscanf(line.c_str(), "%lx-%lx %4s %*s %*s %lu", &from, &to, rights, &file) != 4 ||
            !std::string_view(rights).starts_with("rw") || file != 0 || to - from > mostOfARealProgram)
            continue;
        for (auto at = reinterpret_cast<const char*>(from); at + size <= reinterpret_cast<const char*>(to);
             ++at) {
            // The text is undone byte by byte during the comparison. Putting it together first
            // would create one more copy for the search to find.
            std::size_t same = 0;
            while (same < size && at[same] == char(searched[same] ^ 0x40)) ++same;
            found += same == size;
        }
    }
    return found;
}

TEST_F(ScreenTest, ASecretLeavesNoCopyBehind) {
    struct Card : ObservableObject {
        Published<SecretText> number{this, {}};
    };
    auto card = make<Card>();
    std::string disguised = "93718264509182";
    // Done in place, so the readable digits are overwritten in this string. Each one becomes
    // readable again only for the moment in which it is typed.
    for (char& digit : disguised) digit ^= 0x40;
    show(vstack({textField("Card number", card->number)
                     .digits("XXXX XXXX XXXX XXXX")
                     .accessibilityIdentifier("card")}));
    tap("card");
    for (char digit : disguised) {
        type({char(digit ^ 0x40)});
        // Draws after every digit, so that copies which drawing might leave behind are found as
        // well.
        scene->picture();
    }
    EXPECT_EQ(card->number().size(), disguised.size());
    EXPECT_EQ(copiesInMemory(disguised), 1) << "the model and the field share it";
    EXPECT_TRUE(shows("•••• •••• •••• ••")) << outline();
    pasteboard = "nothing";
    for (char letter : {'a', 'c', 'x'})
        scene->key({.key = Key::character, .character = letter, .control = true});
    EXPECT_EQ(pasteboard, "nothing");
    // Dropping the number is not enough. The search also reads freed memory that is still mapped,
    // so the digits must have been overwritten before their memory was given back.
    card->number = SecretText();
    mainQueue().settle();
    scene->picture();
    EXPECT_EQ(copiesInMemory(disguised), 0);
}

}  // namespace
}  // namespace platform
