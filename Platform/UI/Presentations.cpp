// Covers and sheets: what stands above the screen until it is dismissed.

#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

class Presentation : public Modifier {
 public:
    Presentation(View view, Binding<bool> shown, Closure<View()> content, Action onDismiss, Site site)
        : Modifier(std::move(view), site),
          shown(std::move(shown)),
          content(std::move(content)),
          onDismiss(std::move(onDismiss)) {}

    void build(Node& node) const override {
        bool before = node.children.size() > 1 && node.children[1];
        View presented = node.listen([&] {
            if (!shown()) return View();
            DismissAction dismiss{[shown = shown] { shown = false; }};
            return screenOf(content().environment(dismiss), node.scene.safeArea());
        });
        node.fit(1, presented);
        if (Node* layer = node.children[1].get(); layer && !before) node.scene.present(*layer);
        if (before && !presented) node.scene.afterLayout(node, [action = onDismiss] { action(); });
    }

 private:
    Binding<bool> shown;
    Closure<View()> content;
    Action onDismiss;
};

}  // namespace

View Modifiers::fullScreenCover(const Binding<bool>& shown, const Closure<View()>& content,
                                const CoverOptions& options, Site site) const {
    auto cover = [content, opaque = options.opaque] {
        View paper = opaque ? View(Color::of(Color::white, Color::black)).ignoresSafeArea() : View();
        return zstack({paper, content()}).frame({.maxWidth = infinity, .maxHeight = infinity});
    };
    return viewOf<Presentation>(*this, shown, cover, options.onDismiss, site);
}

View Modifiers::sheet(const Binding<bool>& shown, const Closure<View()>& content, const SheetOptions& options,
                      Site site) const {
    auto sheet = [content, shown, options] {
        View paper = roundedRectangle(16, Corner::top).fill(Color::of(Color::white, Color(0x1C1C1E)));
        View backdrop = View(Color::black.opacity(0.4)).ignoresSafeArea().onTap([shown, options] {
            if (options.dismissable) shown = false;
        });
        Frame room{.maxWidth = infinity, .alignment = Alignment::top};
        if (!options.fitsContent) room.maxHeight = infinity;
        return zstack(Alignment::bottom, {backdrop, content()
                                                        .frame(room)
                                                        .background(paper.ignoresSafeArea(Edge::bottom))
                                                        .padding(Edge::top, options.fitsContent ? 0 : 10)});
    };
    return viewOf<Presentation>(*this, shown, sheet, options.onDismiss, site);
}

}  // namespace platform
