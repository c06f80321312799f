// Sizes and other measures that views tell those around them.

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Node.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

// Its content depends on the size, which is only certain in place. So build merely marks the
// content as outdated, and place makes it.
class GeometryReader : public Element {
 public:
    GeometryReader(Closure<View(const Geometry&)> content, Site site)
        : Element(site), content(std::move(content)) {}

    void build(Node& node) const override { node.kept<Shown>().outdated = true; }
    Size measure(Node&, Proposal offer) const override { return offer.orElse({10, 10}); }
    void place(Node& node, Proposal, Size size) const override {
        auto& shown = node.kept<Shown>();
        if (shown.outdated || shown.size != size) {
            // Cleared before the content is made, so that asksPlace is set again only if the new
            // content still calls frame.
            shown.outdated = shown.asksPlace = false;
            shown.size = size;
            Geometry geometry;
            geometry.size = size;
            // These are the insets of the last layout, as those of the present one are known only
            // in laidOut. If they turn out to differ, laidOut asks for another build.
            geometry.safeAreaInsets = shown.insets;
            geometry.node = &node;
            node.fit(0, node.listen([&] { return content(geometry); }));
        }
        if (node.child()) node.child()->place({}, size);
    }
    // Where it stands is only certain when all around it stands.
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        auto& shown = node.kept<Shown>();
        Insets insets = node.safeAreaInsets();
        Transform toScreen = node.toScreen();
        // The exchange stands first, so the new transform is stored even if nobody asked for the
        // place. A move alone causes a build only if the content has asked.
        bool moved = std::exchange(shown.toScreen, toScreen) != toScreen && shown.asksPlace;
        // Here, too, the exchange must come first, or a move would keep the new insets from being
        // stored. The build marks the content as outdated, and the next place makes it with the
        // new values.
        if (std::exchange(shown.insets, insets) != insets || moved) node.mustBuild();
    }
    void describe(const Node&, Description& description) const override { description.kind = "geometry"; }

    static Rect frame(Node& node) {
        auto& shown = node.kept<Shown>();
        // Whoever asks for the frame depends on it from now on, so laidOut will have the content
        // built again when the place changes. Until then the answer rests on the transform of the
        // last layout.
        shown.asksPlace = true;
        return shown.toScreen.apply(Rect({}, node.size));
    }

 private:
    struct Shown : Kept {
        Size size;
        Insets insets;
        Transform toScreen;
        bool outdated = true;
        bool asksPlace = false;
    };

    Closure<View(const Geometry&)> content;
};

Rect Geometry::frame() const {
    return GeometryReader::frame(*node);
}

namespace {

class SizeChange : public Modifier {
 public:
    SizeChange(View view, Closure<void(Size)> action, Site site)
        : Modifier(std::move(view), site), action(std::move(action)) {}

    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        auto& last = node.kept<Last>().size;
        // At the first layout there is no last size, so the first size is reported, too, unlike
        // the first value in a Change.
        if (last == node.size) return;
        last = node.size;
        // The size is copied now, so the action hears the one that was compared, even if the node
        // has changed by the time it runs.
        node.scene.afterLayout(node, [action = action, size = node.size] { action(size); });
    }

 private:
    struct Last : Kept {
        std::optional<Size> size;
    };

    Closure<void(Size)> action;
};

// Only carries its value and takes no part in layout. A PreferenceChange further out finds it by
// its type when it walks the tree.
class Preference : public Modifier {
 public:
    Preference(View view, AnyValue value) : Modifier(std::move(view)), value(std::move(value)) {}
    const AnyValue value;
};

class PreferenceChange : public Modifier {
 public:
    PreferenceChange(View view, const std::type_info& preference, Closure<void(const void*)> action,
                     Site site)
        : Modifier(std::move(view), site), preference(preference), action(std::move(action)) {}

    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        std::optional<AnyValue> all;
        gather(*node.child(), all);
        auto& last = node.kept<Last>().value;
        // If no value is found, nothing is reported and the last one stays remembered. Should the
        // same value come back later, it counts as unchanged.
        if (!all || last == all) return;
        last = all;
        node.scene.afterLayout(node, [action = action, value = *all] { action(value.get()); });
    }

 private:
    struct Last : Kept {
        std::optional<AnyValue> value;
    };
    // An outer value stands for all inside.
    void gather(const Node& node, std::optional<AnyValue>& all) const {
        auto* one = node.as<Preference>();
        if (one && one->value.type() == preference) {
            // Values are joined in the order of the children, so the result depends on that order
            // if joining does.
            all = all ? all->joined(one->value) : one->value;
            return;
        }
        // A preference of another type is no obstacle; the search goes on inside it.
        for (auto& child : node.children)
            if (child) gather(*child, all);
    }

    // A reference is enough, since what typeid refers to lasts until the program ends.
    const std::type_info& preference;
    Closure<void(const void*)> action;
};

}  // namespace

View geometryReader(const Closure<View(const Geometry&)>& content, Site site) {
    return viewOf<GeometryReader>(content, site);
}
View Modifiers::onSizeChange(const Closure<void(Size)>& action, Site site) const {
    return viewOf<SizeChange>(*this, action, site);
}
View Modifiers::preferring(AnyValue value) const {
    return viewOf<Preference>(*this, std::move(value));
}
View Modifiers::gathering(const std::type_info& preference, Closure<void(const void*)> action,
                          Site site) const {
    return viewOf<PreferenceChange>(*this, preference, std::move(action), site);
}

}  // namespace platform
