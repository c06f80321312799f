/*
 * Gives views their dealings with the keyboard: putting it away on a tap, making room for it, and
 * changing a view while it shows. The parts build on each other: the keyboard's notices set a
 * flag, the flag switches a transform on, and the toolbar is one such transform. Wrapper
 * components are there because the flag and the height need a state that outlasts one body.
 */
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Keyboard.hpp"
#include "Platform/UI/Node.hpp"

namespace corvane {

View dismissKeyboardOnTap(const View& view) {
    return view.onTap([] { keyboard().dismiss(); });
}

namespace {

// Hears every tap. The one that gives a field the keyboard doesn't take it away again.
class KeyboardDismissal : public Modifier {
 public:
    using Modifier::Modifier;

    // Simultaneous precedence lets this gesture run beside those of the buttons and fields inside,
    // instead of competing with them.
    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.precedence = Precedence::simultaneous};
    }
    void touched(Node& node, const Touch& touch) const override {
        if (touch.phase != Touch::Phase::ended) return;
        // The end of the touch decides. If the element found there can take the focus, the
        // keyboard stays, so moving from one field to another doesn't close it; a tap that finds
        // no element closes it.
        Node* tapped = hit(node, touch.drag.location);
        if (!tapped || !tapped->element().focusable(*tapped)) keyboard().dismiss();
    }
};

}  // namespace

View dismissKeyboardOnTapSimultaneously(const View& view) {
    return viewOf<KeyboardDismissal>(view);
}

// The flag is written on the notices that come before the keyboard moves, so a view that depends
// on it can change along with the keyboard.
View keyboardShowing(const View& view, const Binding<bool>& showing) {
    return view.onReceive(keyboard().willShow(), [showing] { showing = true; })
        .onReceive(keyboard().willHide(), [showing] { showing = false; });
}

namespace {

struct FollowKeyboard : Component<FollowKeyboard> {
    View content;

    View body(Context& context) const {
        // The height comes with the notice: at 300 the content gets 300 of padding below, and when
        // the keyboard hides it goes back to 0.
        auto keyboardHeight = context.state(0.0);
        return content.padding(Edge::bottom, keyboardHeight())
            .onReceive(keyboard().willShow(), [keyboardHeight](double height) { keyboardHeight = height; })
            .onReceive(keyboard().willHide(), [keyboardHeight] { keyboardHeight = 0; });
    }
};

struct KeyboardShowingWrapper : Component<KeyboardShowingWrapper> {
    View content;
    Closure<View(const View&)> transform;

    View body(Context& context) const {
        auto showing = context.state(false);
        // The listening is put around the conditional view, so it goes on whether the transform is
        // applied or not.
        return content.when(showing(), transform).apply(keyboardShowing, showing);
    }
};

// The colours are fixed for a dark bar in either colour scheme. The ground reaches past the safe
// area below and at the sides, while the buttons stay within it.
View toolbar(const View& trailing) {
    return hstack({
                      button(symbol("keyboard.chevron.compact.down"), [] { keyboard().dismiss(); }),
                      spacer(),
                      trailing,
                  })
        .padding(Edge::horizontal)
        .padding(Edge::vertical, 8)
        .foregroundColor(Color::white)
        .background(View(Color(0x1C1C1E)).ignoresSafeArea(Edge::bottom | Edge::horizontal))
        .colorScheme(ColorScheme::dark);
}

}  // namespace

View followKeyboard(const View& view) {
    return FollowKeyboard{.content = view};
}

View ifKeyboardShowing(const View& view, const Closure<View(const View&)>& transform) {
    return KeyboardShowingWrapper{.content = view, .transform = transform};
}

View corvaneKeyboardToolbar(const View& view, const Closure<View()>& trailingButtonContent) {
    // The trailing content is asked for inside the transform, not when the toolbar is applied to
    // the view.
    return view.apply(ifKeyboardShowing, [trailingButtonContent](const View& typing) {
        return typing.safeAreaInset(Edge::bottom, toolbar(trailingButtonContent()));
    });
}

static const Preview keyboardToolbar("Keyboard toolbar", [] {
    auto name = Binding<std::string>::constant("Robin");
    return previewScreen({textField("", name).apply(CorvaneTextFieldStyle{.label = "First name"})})
        .safeAreaInset(Edge::bottom,
                       toolbar(button("NEXT", [] {}).buttonStyle(CorvaneButtonStyle::secondarySmall)));
});

}  // namespace corvane
