#pragma once

#include <iterator>

#include "Platform/UI/View.hpp"
#include "Platform/Values/SecretText.hpp"
#include "Platform/Values/SharedList.hpp"

namespace platform {

// --- Texts ---

// text("Terms").bold() + text(" apply") is one paragraph. Words of its own (bold, underline, font, colour)
// are meant for this stretch and must stand before those of all views.
class Text : public Modifiers {
 public:
    explicit Text(std::string text);

    Text font(const Font& font) const;
    Text font(const Font& font, Weight weight) const;
    Text weight(Weight weight) const;
    Text bold() const { return weight(Weight::bold); }
    Text italic() const;
    Text underline(bool underlined = true) const;
    // A gradient runs through the glyphs of the whole paragraph.
    Text foregroundColor(const Paint& paint) const;
    // A tap there goes to the open-URL action in force.
    Text link(const std::string& url) const;
    Text operator+(const Text& next) const;

 private:
    friend class TextElement;
    template <class Change>
    Text changed(Change change) const;

    std::vector<TextRun> runs;
    std::optional<Paint> paint;
};

inline Text text(std::string text) {
    return Text(std::move(text));
}
// Words that stand in the program itself are shown as the host puts them, if it does: see localized.
Text text(const char* words);
// **bold** and [links](https://...) only.
Text markdown(const std::string& source);

// --- Pictures ---

class Image : public Modifiers {
 public:
    explicit Image(Picture::Ref picture, std::string name = {});

    // Takes the room it is offered instead of its natural size.
    Image resizable() const;
    // Drawn in the foreground colour. Symbols and drawings in `currentColor` always are.
    Image tinted(bool tinted = true) const;

 private:
    friend class ImageElement;
    Picture::Ref picture;
    std::string name;
    bool resizes = false;
    bool tints = false;
};

// Of the picture folders; a name that isn't there is tried as a symbol.
Image image(const std::string& name);
Image image(Picture::Ref picture);
Image symbol(const std::string& name);

// --- Shapes ---

// Takes all the room it is offered and fills it with the foreground colour, if nothing else is said.
class Shape : public Modifiers {
 public:
    explicit Shape(std::function<Path(const Rect&)> outline);

    Path path(const Rect& room) const { return outline(room); }
    View fill(const Paint& paint) const;
    // The middle of the line runs along the edge, so half of it lies outside.
    View stroke(const Paint& paint, double width = 1) const;
    View stroke(const Paint& paint, const Stroke& stroke) const;
    // The whole line lies inside.
    View strokeBorder(const Paint& paint, double width = 1) const;
    Shape inset(double by) const;

 private:
    std::function<Path(const Rect&)> outline;
};

Shape rectangle();
Shape roundedRectangle(double radius, Corner corners = Corner::all);
Shape capsule();
Shape circle();
Shape ellipse();

// --- Rows, columns, layers ---

struct HStack {
    VerticalAlignment alignment = VerticalAlignment::center;
    std::optional<double> spacing = {};  // the standard one, and none beside a spacer
};
struct VStack {
    HorizontalAlignment alignment = HorizontalAlignment::center;
    std::optional<double> spacing = {};
};

View hstack(const HStack& stack, Views views);
View hstack(Views views);
View vstack(const VStack& stack, Views views);
View vstack(Views views);
// From back to front.
View zstack(Alignment alignment, Views views);
View zstack(Views views);
// Takes what is left over in a row or column.
View spacer(double minimum = standardSpacing);
// Several views in the place of one; what stands around them arranges them.
View group(Views views);
// The first that is no larger than the room.
View firstThatFits(Views views, Axis axes = Axis::both);

// --- Repeated rows ---

// One view for each element. A row keeps its state as long as its key stays: the element's id if it has one,
// else the whole element; or what the key function says. forEach(5, ...) counts.
//
// The elements are copied, since rows are built later, too. Long lists are better held as a SharedList, which isn't.
template <class Elements, class Row>
    requires requires(const Elements& elements) { std::begin(elements); }
View forEach(Elements&& elements, Row row);
template <class Elements, class Key, class Row>
View forEach(Elements&& elements, Key key, Row row);
template <class Row>
View forEach(int count, Row row);

// Inside a scroll view these build a row when it comes into sight; it appears and disappears with that. The rows may
// also come from a group or a component among the views, and may be modified as a whole. In a plain stack or a scroll
// view alone all are built at once.
//
// Far out of sight a row keeps its state, its models and how far something in it was scrolled. Everything else goes and
// begins anew when it comes back: onChange and onReceive have heard nothing meanwhile, onSizeChange tells again. A row in
// which somebody types, or that has opened a sheet or a cover, stays as it is.
View lazyHStack(const HStack& stack, Views views);
View lazyHStack(Views views);
View lazyVStack(const VStack& stack, Views views);
View lazyVStack(Views views);

struct GridColumn {
    enum class Kind : unsigned char { fixed, flexible, adaptive };
    Kind kind = Kind::flexible;
    double minimum = 10;
    double maximum = infinity;

    static GridColumn fixed(double width) { return {Kind::fixed, width, width}; }
    static GridColumn flexible(double minimum = 10, double maximum = infinity) {
        return {Kind::flexible, minimum, maximum};
    }
    // As many columns as fit.
    static GridColumn adaptive(double minimum, double maximum = infinity) {
        return {Kind::adaptive, minimum, maximum};
    }
};
struct Grid {
    std::vector<GridColumn> columns;
    HorizontalAlignment alignment = HorizontalAlignment::center;
    double spacing = standardSpacing;      // between columns
    double lineSpacing = standardSpacing;  // between rows
};
View lazyVGrid(const Grid& grid, Views views);

// --- Scrolling ---

enum class Snap : unsigned char {
    none,
    views,  // comes to rest with one of the rows at the centre
    pages,
};
struct Scroll {
    Axis axis = Axis::vertical;
    bool indicators = true;
    Snap snap = Snap::none;
    bool hugs = false;  // no larger than its content
    // Writing an id scrolls to the view that has it; it reads empty again then.
    std::optional<Binding<std::optional<Identifier>>> scrollTo = {};
    UnitPoint anchor = UnitPoint::center;
};
View scrollView(const Scroll& scroll, const View& content, Site site = {});
View scrollView(const View& content, Site site = {});
// Lazy rows over the whole width without separators.
View list(Views rows, Site site = {});
// Pages side by side; a swipe or a write to the selection turns them.
View pagedTabs(const Binding<int>& selection, Views pages, Site site = {});

// --- Controls ---

// Acts when the finger leaves it inside.
View button(const View& label, const Action& action, Site site = {});
View button(const std::string& title, const Action& action, Site site = {});
View button(const char* title, const Action& action, Site site = {});

// What a field writes: a text, or one that leaves no copy behind. The latter can't be copied out of the field, and
// outlines don't tell it.
struct FieldText {
    template <std::convertible_to<Binding<std::string>> Text>
    FieldText(Text&& text) : FieldText(plain(std::forward<Text>(text)), false) {}
    template <std::convertible_to<Binding<SecretText>> Text>
    FieldText(Text&& text) : FieldText(std::forward<Text>(text), true) {}

    Binding<SecretText> value;
    bool secret;

 private:
    FieldText(const Binding<SecretText>& value, bool secret) : value(value), secret(secret) {}
    static Binding<SecretText> plain(const Binding<std::string>& text);
};

struct TextField {
    std::string prompt = {};
    bool secure = false;  // written as dots
    Closure<void(bool editing)> onEditingChanged = {};
};
View textField(const TextField& field, const FieldText& text, Site site = {});
View textField(const std::string& prompt, const FieldText& text, Site site = {});
View secureField(const std::string& prompt, const FieldText& text, Site site = {});
// Several lines.
View textEditor(const Binding<std::string>& text, Site site = {});

// --- Measuring ---

// What is known about a place once it has its size.
class Geometry {
 public:
    Size size;
    Insets safeAreaInsets;

    Rect frame() const;  // on the screen

 private:
    friend class GeometryReader;
    class Node* node = nullptr;
};
// Takes all the room it is offered and puts its content in the top leading corner.
View geometryReader(const Closure<View(const Geometry&)>& content, Site site = {});

// --- How forEach keeps its elements ---

struct Rows {
    std::size_t count = 0;
    std::function<Identifier(std::size_t)> key;
    Closure<View(std::size_t)> row;
};
View forEach(Rows rows);

template <class Elements, class Key, class Row>
Rows rowsOf(Elements&& elements, Key key, Row row) {
    using Element = std::iter_value_t<decltype(std::begin(elements))>;
    auto kept = [&]() -> SharedList<Element> {
        if constexpr (std::convertible_to<Elements, SharedList<Element>>)
            return std::forward<Elements>(elements);
        else
            return std::vector<Element>(std::begin(elements), std::end(elements));
    }();
    return {kept.size(), [kept, key](std::size_t index) { return Identifier(std::invoke(key, kept[index])); },
            [kept, row](std::size_t index) { return View(std::invoke(row, kept[index])); }};
}
template <class Elements, class Row>
Rows rowsOf(Elements&& elements, Row row) {
    auto key = [](const auto& element) { return Identifier(idOf(element)); };
    return rowsOf(std::forward<Elements>(elements), key, std::move(row));
}

template <class Elements, class Key, class Row>
View forEach(Elements&& elements, Key key, Row row) {
    return forEach(rowsOf(std::forward<Elements>(elements), std::move(key), std::move(row)));
}
template <class Elements, class Row>
    requires requires(const Elements& elements) { std::begin(elements); }
View forEach(Elements&& elements, Row row) {
    return forEach(rowsOf(std::forward<Elements>(elements), std::move(row)));
}

template <class Row>
View forEach(int count, Row row) {
    return forEach(Rows{std::size_t(count > 0 ? count : 0),
                        [](std::size_t index) { return Identifier(index); },
                        [row](std::size_t index) { return View(std::invoke(row, int(index))); }});
}

}  // namespace platform
