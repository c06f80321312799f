#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "Platform/UI/Animation.hpp"
#include "Platform/UI/Binding.hpp"
#include "Platform/UI/Closure.hpp"
#include "Platform/UI/Drawing/Gradient.hpp"
#include "Platform/UI/Drawing/Paragraph.hpp"
#include "Platform/UI/Drawing/Path.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/UI/Drawing/Styles.hpp"
#include "Platform/UI/Identifier.hpp"
#include "Platform/UI/Site.hpp"
#include "Platform/Values/Identity.hpp"

namespace platform {

class Element;
class Shape;
class View;

inline constexpr double standardPadding = 16;
inline constexpr double standardSpacing = 8;

enum class Axis : unsigned char { horizontal = 1, vertical = 2, both = 3 };
constexpr bool contains(Axis axes, Axis axis) {
    return (static_cast<int>(axes) & static_cast<int>(axis)) != 0;
}

enum class ContentMode : unsigned char { fit, fill };

// A fixed length wins over limits. What isn't given is left to the view inside. A maximum makes the frame
// take what it is offered, up to there; `infinity` takes all.
struct Frame {
    std::optional<double> width = {}, height = {};
    std::optional<double> minWidth = {}, idealWidth = {}, maxWidth = {};
    std::optional<double> minHeight = {}, idealHeight = {}, maxHeight = {};
    Alignment alignment = Alignment::center;
};

// Who gets a touch that several views want. By default the innermost one does, and only that.
enum class Precedence : unsigned char {
    normal,
    high,          // before everything inside
    simultaneous,  // beside whoever gets it
};

struct LongPress {
    double duration = 0.5;
    Precedence precedence = Precedence::normal;
    Closure<void(bool pressing)> pressing = {};
};
struct DragValue {
    Point start;
    Point location;
    Point translation;
    Point predictedTranslation;  // where it would end if the finger went on for a moment
};
struct Drag {
    Axis axis =
        Axis::both;  // along one only, a finger on its way across means what lies around, such as the page
    Closure<void(const DragValue&)> changed = {};
    Closure<void(const DragValue&)> ended = {};
    double minimumDistance = 10;
    Precedence precedence = Precedence::normal;
};
struct Pinch {
    Closure<void(double scale)> changed = {};
    Closure<void(double scale)> ended = {};
};

// What a button style draws from.
struct ButtonFace;
using ButtonStyle = Closure<View(const ButtonFace&)>;

enum class KeyboardType : unsigned char { standard, numberPad, decimalPad, phonePad, emailAddress, url };

struct CoverOptions {
    Action onDismiss = {};
    bool opaque = true;  // false lets the presenting screen show through
};
struct SheetOptions {
    Action onDismiss = {};
    bool dismissable = true;   // by drag or by a tap beside it
    bool fitsContent = false;  // as high as what it shows, else nearly the whole screen
    Paint paper = Color::of(Color::white, Color(0x1C1C1E));
    double cornerRadius = 16;
};

// All that can be said about a view. Each word wraps what stands before it, so the order counts: padding
// before a background lies inside it, after it outside.
class Modifiers {
 public:
    // --- Room ---

    View frame(const Frame& frame) const;
    View frame(double width, double height, Alignment alignment = Alignment::center) const;
    View padding(double length = standardPadding) const;
    View padding(Edge edges, double length = standardPadding) const;
    View padding(const Insets& insets) const;
    // As large as it would like to be, whatever it is offered.
    View fixedSize(Axis axes = Axis::both) const;
    View aspectRatio(double ratio, ContentMode mode) const;
    View scaledToFit() const;
    View scaledToFill() const;
    // Stacks serve higher priorities first.
    View layoutPriority(double priority) const;
    // Moves what is seen and tapped; the room stays.
    View offset(double x, double y) const;
    // Larger numbers stand in front of their siblings.
    View zIndex(double index) const;
    View ignoresSafeArea(Edge edges = Edge::all) const;
    // A bar at the edge; the content keeps clear of it, or scrolls beneath it.
    View safeAreaInset(Edge edge, const View& bar, double spacing = 0, Site site = {}) const;

    // --- Looks ---

    View background(const View& behind, Alignment alignment = Alignment::center, Site site = {}) const;
    View overlay(const View& front, Alignment alignment = Alignment::center, Site site = {}) const;
    View mask(const View& mask, Alignment alignment = Alignment::center, Site site = {}) const;
    View clipShape(const Shape& shape) const;
    View clipped() const;
    View opacity(double opacity) const;
    View shadow(const Shadow& shadow) const;
    View scale(double factor, UnitPoint anchor = UnitPoint::center) const;
    View scale(double x, double y, UnitPoint anchor = UnitPoint::center) const;
    View rotation(double degrees, UnitPoint anchor = UnitPoint::center) const;
    View colorMultiply(const Color& color) const;

    // --- What everything inside takes over ---

    View font(const Font& font) const;
    View font(const Font& font, Weight weight) const;
    View bold() const;
    View foregroundColor(const Paint& paint) const;
    View tint(const Color& color) const;
    View lineSpacing(double points) const;
    // Reserving keeps room for that many lines even when there are fewer.
    View lineLimit(int lines, bool reserving = false) const;
    View minimumScale(double factor) const;
    View textAlignment(TextAlignment alignment) const;
    // Where a text that has no room may be cut. Screens say it for those that people write; all others must fit.
    View truncation(Truncation truncation) const;
    View colorScheme(ColorScheme scheme) const;
    View disabled(bool disabled = true) const;
    // Grey blocks in place of texts and images.
    View redacted(bool redacted = true) const;
    View buttonStyle(const ButtonStyle& style) const;
    // A hint for an on-screen keyboard.
    View keyboardType(KeyboardType type) const;
    // Texts open their links with it, else in the person's browser.
    View openURL(const Closure<void(const std::string& url)>& open) const;
    // An object or a value that components below find by its type.
    template <class T>
    View environment(T value) const;

    // --- Hands ---

    View onTap(const Action& action, Site site = {}) const;
    View onTap(Precedence precedence, const Action& action, Site site = {}) const;
    View onLongPress(const Action& action, Site site = {}) const;
    View onLongPress(const LongPress& press, const Action& action, Site site = {}) const;
    // Again and again for as long as the finger stays there, quickly once it has rested for a moment. What a tap would
    // do is left out then: button("+", one).whileHeld(two)
    View whileHeld(const Action& action, Site site = {}) const;
    View onDrag(const Drag& drag, Site site = {}) const;
    View onPinch(const Pinch& pinch, Site site = {}) const;
    // The whole shape takes touches, empty parts too. By default only what is drawn does.
    View contentShape(const Shape& shape) const;
    View contentShape() const;
    View allowsHitTesting(bool allows) const;
    // Something to carry to a drop target; the payload is text, JSON as a rule. Carrying begins when the finger has rested
    // on it, or pulls where nothing else can be dragged, and ends in any case, wherever it is let go.
    View draggable(const Closure<std::string()>& payload, const Closure<void(bool carried)>& carrying = {},
                   Site site = {}) const;
    // The action says whether it took what was dropped.
    View dropTarget(const Closure<bool(const std::string& payload, Point location)>& drop,
                    const Closure<void(bool over)>& targeted = {}, Site site = {}) const;
    // A vertical scroll view within runs it when it is pulled down.
    View refreshable(const Closure<Async<>()>& refresh) const;

    // --- Focus and typing ---

    View focused(const Binding<bool>& focused) const;
    // One optional value tells which of several fields has the focus.
    template <OptionalSource Source>
    View focused(Source&& focused, const ValueOf<Source>& field) const;
    // A tap anywhere on the view goes to the field inside, unless something there wants it.
    View focusArea() const;
    View onSubmit(const Action& action) const;
    // The fields inside take digits and write them in groups, as "XXXX XXXX" or "(XXX) XXX-XXXX" shows. Their text holds
    // the digits alone.
    View digits(const std::string& groups) const;

    // --- Life ---

    // Appearing happens once the view has its place.
    View onAppear(const Action& action, Site site = {}) const;
    View onDisappear(const Action& action, Site site = {}) const;
    // Never for the first value. The action may take the new value.
    template <std::equality_comparable T, class Function>
    View onChange(T value, Function action, Site site = {}) const;
    // To a publisher, a subject or a published field. Subscribes once, however often the view is built, and again
    // only to the field or subject of another object. The action may take the value.
    template <class Source, class Function>
    View onReceive(const Source& source, Function action, Site site = {}) const;
    // Starts when the view appears and is cancelled when it goes. A new id cancels it and starts it again.
    View task(const Closure<Async<>()>& work, Site site = {}) const;
    View task(const Identifier& id, const Closure<Async<>()>& work, Site site = {}) const;

    // --- Measures on their way up ---

    View onSizeChange(const Closure<void(Size)>& action, Site site = {}) const;
    // Where the view with this id, somewhere inside, stands on the screen; rows that aren't built have their place,
    // too. Tells it anew whenever it moves, nothing when there is none.
    View onFrameChange(const Identifier& id, const Closure<void(std::optional<Rect> onScreen)>& action,
                       Site site = {}) const;
    // Any type may carry a preference. When there are several, a member `void combine(const T& next)` joins
    // them in the order of the tree; without one the last counts.
    template <std::equality_comparable T>
    View preference(T value) const;
    template <std::equality_comparable T, class Function>
    View onPreferenceChange(Function action, Site site = {}) const;

    // --- What stands above the screen ---

    View fullScreenCover(const Binding<bool>& shown, const Closure<View()>& content,
                         const CoverOptions& options = {}, Site site = {}) const;
    template <OptionalSource Source, class Content>
    View fullScreenCover(Source&& item, Content content, const CoverOptions& options = {},
                         Site site = {}) const;
    View sheet(const Binding<bool>& shown, const Closure<View()>& content, const SheetOptions& options = {},
               Site site = {}) const;
    template <OptionalSource Source, class Content>
    View sheet(Source&& item, Content content, const SheetOptions& options = {}, Site site = {}) const;

    // --- Motion ---

    // Whatever changes together with the value moves.
    template <std::equality_comparable T>
    View animation(const std::optional<Animation>& animation, T value) const;
    View transition(const Transition& transition) const;

    // --- Names ---

    // Another id is another view: all state inside starts afresh.
    View id(const Identifier& id) const;
    View accessibilityIdentifier(const std::string& identifier) const;
    View accessibilityLabel(const std::string& label) const;

    // --- More words ---

    // text("x").when(flag, [](View v) { return v.padding(8); }); the view keeps its state when the flag
    // flips.
    template <class Change>
    View when(bool condition, Change change) const;
    // A word of one's own: view.apply(primaryButton, 12) is primaryButton(view, 12).
    template <class Function, class... Arguments>
    auto apply(Function&& function, Arguments&&... arguments) const;

 protected:
    using MakeView = View (*)(const Modifiers&);
    constexpr explicit Modifiers(MakeView make) : make(make) {}

 private:
    friend class View;

    using Handler = std::function<void(const void*)>;
    template <class T, class Function>
    static Closure<void(const void*)> taking(Function action) {
        Closure<void(const T&)> typed(std::move(action));
        return [typed](const void* value) { typed(*static_cast<const T*>(value)); };
    }

    template <class Source>
    static auto publisherOf(const Source& source) {
        if constexpr (requires { source.publisher(); })
            return source.publisher();
        else
            return source;
    }
    template <class Source>
    static AnyValue originOf(const Source& source) {
        if constexpr (requires { source.object(); })
            return AnyValue::of(std::pair(source.object()->shared_from_this(), &source));
        else if constexpr (std::equality_comparable<Source>)
            return AnyValue::of(source);
        else
            return AnyValue::of(Unit());
    }

    // Another item is another view, with a state of its own.
    template <class Item, class Content>
    static Closure<View()> contentOf(const Binding<std::optional<Item>>& item, Content content);

    View environmentValue(AnyValue value) const;
    View changing(AnyValue value, Closure<void(const void*)> action, Site site) const;
    View receiving(AnyValue origin, std::function<AnyCancellable(Handler)> subscribe,
                   Closure<void(const void*)> action, Site site) const;
    View preferring(AnyValue value) const;
    View gathering(const std::type_info& preference, Closure<void(const void*)> action, Site site) const;
    View animating(const std::optional<Animation>& animation, AnyValue value) const;

    MakeView make;
};

// What is seen somewhere: a small value that is cheap to copy. An empty one shows nothing and takes no room,
// but keeps its place among its siblings, so they keep their state when it comes and goes.
class View : public Modifiers {
 public:
    View() : Modifiers(itself) {}
    // Components, texts, images and shapes are views.
    View(const Modifiers& something) : View(something.make(something)) {}
    View(const View&) = default;
    View(View&&) = default;
    View& operator=(const View&) = default;
    View& operator=(View&&) = default;
    // A colour or a gradient fills all the room it is offered.
    template <class T>
        requires(!std::derived_from<T, Modifiers> && std::convertible_to<const T&, Paint>)
    View(const T& fill) : View(filled(fill)) {}
    explicit View(std::shared_ptr<const Element> element) : Modifiers(itself), element_(std::move(element)) {}

    explicit operator bool() const { return element_ != nullptr; }
    const std::shared_ptr<const Element>& element() const { return element_; }
    // Whether it is a text and nothing else; a few controls give that more room.
    bool isPlainText() const;

 private:
    static View itself(const Modifiers& view) { return static_cast<const View&>(view); }
    static View filled(const Paint& paint);

    std::shared_ptr<const Element> element_;
};

using Views = std::vector<View>;

struct ButtonFace {
    View label;
    bool pressed = false;
    bool enabled = true;
};

template <class T>
View Modifiers::environment(T value) const {
    return environmentValue(AnyValue::of(std::move(value)));
}

template <OptionalSource Source>
View Modifiers::focused(Source&& source, const ValueOf<Source>& field) const {
    Binding focused(source);
    return this->focused(Binding<bool>([focused, field] { return focused() == field; },
                                       [focused, field](bool gained) {
                                           if (gained)
                                               focused = field;
                                           else if (focused() == field)
                                               focused = std::nullopt;
                                       }));
}

template <std::equality_comparable T, class Function>
View Modifiers::onChange(T value, Function action, Site site) const {
    return changing(AnyValue::of(std::move(value)), taking<T>(std::move(action)), site);
}

template <class Source, class Function>
View Modifiers::onReceive(const Source& source, Function action, Site site) const {
    using T = typename std::decay_t<decltype(publisherOf(source))>::Value;
    return receiving(
        originOf(source),
        [publisher = publisherOf(source)](Handler handler) {
            return publisher.sink([handler](const T& value) { handler(&value); });
        },
        taking<T>(std::move(action)), site);
}

template <std::equality_comparable T>
View Modifiers::preference(T value) const {
    return preferring(AnyValue::of(std::move(value)));
}

template <std::equality_comparable T, class Function>
View Modifiers::onPreferenceChange(Function action, Site site) const {
    return gathering(typeid(T), taking<T>(std::move(action)), site);
}

template <std::equality_comparable T>
View Modifiers::animation(const std::optional<Animation>& animation, T value) const {
    return animating(animation, AnyValue::of(std::move(value)));
}

template <class Item, class Content>
Closure<View()> Modifiers::contentOf(const Binding<std::optional<Item>>& item, Content content) {
    return [item, content] {
        Item shown = *item();
        View view = content(shown);
        if constexpr (requires { Identifier(idOf(shown)); })
            return view.id(idOf(shown));
        else
            return view;
    };
}

template <OptionalSource Source, class Content>
View Modifiers::fullScreenCover(Source&& item, Content content, const CoverOptions& options,
                                Site site) const {
    return fullScreenCover(isPresent(item), contentOf(Binding(item), std::move(content)), options, site);
}

template <OptionalSource Source, class Content>
View Modifiers::sheet(Source&& item, Content content, const SheetOptions& options, Site site) const {
    return sheet(isPresent(item), contentOf(Binding(item), std::move(content)), options, site);
}

template <class Change>
View Modifiers::when(bool condition, Change change) const {
    return condition ? View(change(View(*this))) : View(*this);
}

template <class Function, class... Arguments>
auto Modifiers::apply(Function&& function, Arguments&&... arguments) const {
    return std::invoke(std::forward<Function>(function), View(*this), std::forward<Arguments>(arguments)...);
}

}  // namespace platform
