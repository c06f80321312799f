// What a view hands down to all within it.

#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"

namespace platform {

namespace {

// Copies the environment from outside, changes the copy and hands it to what stands within, so
// neighbours outside keep theirs. Of two nested modifiers the inner one acts later and has the
// last word.
template <class Change>
class Surrounding : public Modifier {
 public:
    Surrounding(View view, Change change) : Modifier(std::move(view)), change(std::move(change)) {}

    std::shared_ptr<const Environment> surroundings(const Environment& outside) const override {
        auto inside = std::make_shared<Environment>(outside);
        change(*inside);
        return inside;
    }

 private:
    Change change;
};

// Besides the environment it sets the canvas while its view is drawn, which a changed environment
// alone wouldn't do.
class Scheme : public Modifier {
 public:
    Scheme(View view, ColorScheme scheme) : Modifier(std::move(view)), scheme(scheme) {}

    std::shared_ptr<const Environment> surroundings(const Environment& outside) const override {
        auto inside = std::make_shared<Environment>(outside);
        inside->scheme = scheme;
        return inside;
    }
    void draw(const Node& node, Canvas& canvas) const override {
        // Kept in a variable so that it lasts until the drawing below is done.
        auto painted = canvas.scheme(scheme);
        Modifier::draw(node, canvas);
    }

 private:
    ColorScheme scheme;
};

// Each lambda has a type of its own and so makes its own modifier class. The lambdas capture
// copies, because they run long after the call has returned.
template <class Change>
View surrounded(const Modifiers& view, Change change) {
    return viewOf<Surrounding<Change>>(view, std::move(change));
}

}  // namespace

View Modifiers::font(const Font& font) const {
    return surrounded(*this, [font](Environment& around) { around.text.font = font; });
}
View Modifiers::font(const Font& font, Weight weight) const {
    Font weighted = font;
    weighted.weight = weight;
    // The parameter hides the method of the same name, hence this.
    return this->font(weighted);
}
// Changes the weight alone and keeps the font from outside. A font() nearer to the text replaces
// the whole font, its weight included.
View Modifiers::bold() const {
    return surrounded(*this, [](Environment& around) { around.text.font.weight = Weight::bold; });
}
View Modifiers::foregroundColor(const Paint& paint) const {
    return surrounded(*this, [paint](Environment& around) { around.foreground = paint; });
}
View Modifiers::tint(const Color& color) const {
    return surrounded(*this, [color](Environment& around) { around.tint = color; });
}
// Replaces an outer color; the two aren't multiplied with each other.
View Modifiers::colorMultiply(const Color& color) const {
    return surrounded(*this, [color](Environment& around) { around.multiply = color; });
}
View Modifiers::lineSpacing(double points) const {
    return surrounded(*this, [points](Environment& around) { around.text.lineSpacing = points; });
}
// Both values are always set together: lineLimit(2) inside lineLimit(3, true) also ends the
// reserving.
View Modifiers::lineLimit(int lines, bool reserving) const {
    return surrounded(*this, [lines, reserving](Environment& around) {
        around.text.lineLimit = lines;
        around.reservesLines = reserving;
    });
}
View Modifiers::minimumScale(double factor) const {
    return surrounded(*this, [factor](Environment& around) { around.text.minimumScale = factor; });
}
View Modifiers::textAlignment(TextAlignment alignment) const {
    return surrounded(*this, [alignment](Environment& around) { around.text.alignment = alignment; });
}
View Modifiers::truncation(Truncation truncation) const {
    return surrounded(*this, [truncation](Environment& around) {
        around.text.truncation = truncation;
        // Choosing how to cut also allows cutting.
        around.mayBeCut = true;
    });
}
View Modifiers::colorScheme(ColorScheme scheme) const {
    return viewOf<Scheme>(*this, scheme);
}
View Modifiers::disabled(bool disabled) const {
    // The only one here that combines with the value from outside: disabled(false) within
    // disabled(true) stays disabled. A redacted(false), by contrast, lifts an outer redaction.
    return surrounded(*this,
                      [disabled](Environment& around) { around.enabled = around.enabled && !disabled; });
}
View Modifiers::redacted(bool redacted) const {
    return surrounded(*this, [redacted](Environment& around) { around.redacted = redacted; });
}
View Modifiers::environmentValue(AnyValue value) const {
    return surrounded(*this, [value](Environment& around) { around.give(value); });
}
View Modifiers::buttonStyle(const ButtonStyle& style) const {
    return environment(style);
}
View Modifiers::keyboardType(KeyboardType type) const {
    return environment(type);
}
View Modifiers::openURL(const Closure<void(const std::string&)>& open) const {
    // Wrapped in a type of its own, as the value is asked for by type: environment<OpenURL>()
    // finds this one. Refresh and Submit below work alike.
    return environment(OpenURL{open});
}
View Modifiers::refreshable(const Closure<Async<>()>& refresh) const {
    return environment(Refresh{refresh});
}
View Modifiers::onSubmit(const Action& action) const {
    return environment(Submit{action});
}

}  // namespace platform
