// Covers and sheets: what stands above the screen until it is dismissed.

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/UI/WayBack.hpp"

namespace platform {

namespace {

constexpr Animation rise = Animation::spring(0.4, 1);

// As high as the view would like to be while there is room for that; a list in it scrolls from then on.
class HuggedHeight : public Modifier {
 public:
    explicit HuggedHeight(View view) : Modifier(std::move(view)) {}

    Size measure(Node& node, Proposal offer) const override {
        return Modifier::measure(node, hugging(node, offer));
    }
    void place(Node& node, Proposal offer, Size size) const override {
        Modifier::place(node, hugging(node, offer), size);
    }

 private:
    // Asks for the height the view takes with no limit, then caps it: 300 stays 300 in a room of
    // 800, 1200 becomes 800. Both measure and place must pass on this same offer, or the content
    // would be laid out for another height than was measured.
    Proposal hugging(Node& node, Proposal offer) const {
        double ideal = Modifier::measure(node, {offer.width, Proposal::open}).height;
        return {offer.width, offer.height == Proposal::open ? ideal : std::min(ideal, offer.height)};
    }
};

// Stands at the lower end of the screen. A finger may pull it down and out.
struct Sheet : Component<Sheet> {
    View content;
    Binding<bool> shown;
    SheetOptions options;

    View body(Context& context) const;
};

// Holds the presented view as the child at index 1 and makes a layer of it. Only the binding
// decides whether it is there, so every way to close it just sets that to false and leaves the
// rest to build.
class Presentation : public Modifier {
 public:
    Presentation(View view, Binding<bool> shown, Closure<View()> content, Action onDismiss, Site site)
        : Modifier(std::move(view), site),
          shown(std::move(shown)),
          content(std::move(content)),
          onDismiss(std::move(onDismiss)) {}

    void build(Node& node) const override {
        // Must be read before fit replaces the child: the animation, the new layer and the call of
        // onDismiss all follow from comparing before and after.
        bool before = node.children.size() > 1 && node.children[1];
        View presented = node.listen([&] {
            if (!shown()) return View();
            DismissAction dismiss{[shown = shown] { shown = false; }};
            // What can be refreshed by pulling is the screen below.
            return screenOf(content().environment(dismiss).environment(Refresh()), node.scene.safeArea());
        });
        // It moves by itself, whatever else happens at the time.
        auto moved = node.scene.moving(before == bool(presented) ? std::nullopt : std::optional(rise));
        node.fit(1, presented);
        if (Node* layer = node.children[1].get(); layer && !before) node.scene.present(*layer);
        // Runs however the binding became false, and only after the layout. The action is copied,
        // so it doesn't depend on this element still being there.
        if (before && !presented) node.scene.afterLayout(node, [action = onDismiss] { action(); });
    }

 private:
    Binding<bool> shown;
    Closure<View()> content;
    Action onDismiss;
};

View Sheet::body(Context& context) const {
    constexpr double enoughToClose = 120;
    auto pulled = context.state(0.0);
    auto staysOpen = context.state(false);
    // Tap and drag both end here, so a sheet that can't be dismissed, or whose content asks to
    // stay open, ignores both.
    auto close = [=, shown = shown, allowed = options.dismissable] {
        if (allowed && !staysOpen()) shown = false;
    };
    // Upward pulls count as 0, so the sheet never rises above its place. On release the predicted
    // way decides: a quick pull of 40 that would reach 200 closes it. The offset goes back to 0 in
    // any case, which returns a sheet that stays open to its place.
    Drag pull{.axis = Axis::vertical,
              .changed = [=](const DragValue& drag) { pulled = std::max(0.0, drag.translation.y); },
              .ended =
                  [=](const DragValue& drag) {
                      if (drag.predictedTranslation.y > enoughToClose) close();
                      withAnimation(rise, [&] { pulled = 0; });
                  }};
    View backdrop = View(Color::black.opacity(0.4))
                        .ignoresSafeArea()
                        .onTap(close)
                        .apply(wayBack)
                        .transition(Transition::opacity());
    View paper = roundedRectangle(options.cornerRadius, Corner::top).fill(options.paper);
    Frame room{.maxWidth = infinity, .alignment = Alignment::top};
    // Without a maximum height the frame stays as high as the content, which is what HuggedHeight
    // needs to have an effect.
    if (!options.fitsContent) room.maxHeight = infinity;
    View inside = content
                      .background(View(Color::clear).preference(StaysOpen{false}))  // unless it says so
                      .onPreferenceChange<StaysOpen>([=](const StaysOpen& wish) { staysOpen = wish.stays; });
    // A sheet of full height leaves 10 free at the top, so the backdrop can be seen there. The
    // offset comes last and so moves paper and content together.
    View panel = (options.fitsContent ? viewOf<HuggedHeight>(inside) : inside)
                     .frame(room)
                     .background(paper.ignoresSafeArea(Edge::bottom))
                     .padding(Edge::top, options.fitsContent ? 0 : 10)
                     .offset(0, pulled());
    if (options.dismissable) panel = panel.onDrag(pull);
    // The two have transitions of their own: the backdrop fades where it is while the panel slides
    // in from below.
    return zstack(Alignment::bottom, {backdrop, panel.transition(Transition::move(Edge::bottom))});
}

}  // namespace

View Modifiers::fullScreenCover(const Binding<bool>& shown, const Closure<View()>& content,
                                const CoverOptions& options, Site site) const {
    // Called later, from the build of Presentation, so it holds copies and no references to the
    // arguments. Without paper the screen below shows through, and the cover fades in instead of
    // sliding.
    auto cover = [content, opaque = options.opaque] {
        View paper = opaque ? View(Color::of(Color::white, Color::black)).ignoresSafeArea() : View();
        return zstack({paper, content()})
            .frame({.maxWidth = infinity, .maxHeight = infinity})
            .transition(opaque ? Transition::move(Edge::bottom) : Transition::opacity());
    };
    return viewOf<Presentation>(*this, shown, cover, options.onDismiss, site);
}

View Modifiers::sheet(const Binding<bool>& shown, const Closure<View()>& content, const SheetOptions& options,
                      Site site) const {
    // The binding goes to both: Sheet sets it to false when it is tapped or pulled away,
    // Presentation reads it to add or remove the layer.
    auto sheet = [content, shown, options] {
        return Sheet{.content = content(), .shown = shown, .options = options};
    };
    return viewOf<Presentation>(*this, shown, sheet, options.onDismiss, site);
}

}  // namespace platform
