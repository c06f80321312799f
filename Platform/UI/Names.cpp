/*
 * Gives views names by wrapping them in modifiers: an id that can be found before the view is
 * built, or a text handed over when the view is described.
 */
#include "Platform/UI/Names.hpp"

namespace platform {

namespace {

// What tests and assistive tools call it.
class Accessible : public Modifier {
 public:
    Accessible(View view, std::string identifier, std::string label)
        : Modifier(std::move(view)), identifier(std::move(identifier)), label(std::move(label)) {}

    void describe(const Node&, Description& description) const override {
        description.identifier = identifier;
        description.text = label;
    }

 private:
    std::string identifier, label;
};

}  // namespace

// Goes inward through the modifiers and ends at the first view that wraps nothing, so ids of views
// inside a container don't count. With several ids around one view, each matches.
bool Named::bears(const View& view, const Identifier& id) {
    for (const View* one = &view; one && *one; one = one->element()->content()) {
        auto* named = dynamic_cast<const Named*>(one->element().get());
        if (named && named->id == id) return true;
    }
    return false;
}

View Modifiers::id(const Identifier& id) const {
    return viewOf<Named>(*this, id);
}
View Modifiers::accessibilityIdentifier(const std::string& identifier) const {
    return viewOf<Accessible>(*this, identifier, std::string());
}
View Modifiers::accessibilityLabel(const std::string& label) const {
    return viewOf<Accessible>(*this, std::string(), label);
}

}  // namespace platform
