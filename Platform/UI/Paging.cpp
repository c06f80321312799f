// Pages side by side, of which one is seen.

#include <algorithm>
#include <cmath>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

namespace {

// The node has one child slot for each page, null until that page is needed. What lasts between
// calls is in Turning, which the node keeps: build takes the page from the selection, touched sets
// how far it is pulled, and the other methods read both to tell where a page stands and whether it
// is seen.
class Pages : public Element {
 public:
    Pages(Binding<int> selection, Views pages, Site site)
        : Element(site), selection(std::move(selection)), pages(std::move(pages)) {}

    // A page is built when it is first turned to, or when a finger pulls it into sight.
    void build(Node& node) const override {
        auto& turning = node.kept<Turning>();
        int selected = node.listen([&] { return selection(); });
        // A selection out of range shows the nearest page: 7 with three pages gives page 2.
        // Without pages the inner max keeps the upper bound at 0, since clamp needs one that isn't
        // below the lower.
        int before = std::exchange(turning.page, std::clamp(selected, 0, std::max(0, int(pages.size()) - 1)));
        if (before != turning.page) turning.forward = turning.page > before;
        // Slots beyond the last page are fitted with an empty view before they are cut off.
        for (std::size_t i = pages.size(); i < node.children.size(); ++i) node.fit(i, View());
        node.children.resize(pages.size());
        // A page that was built once is fitted again on every build, even out of sight, so its
        // node is kept when one turns away.
        for (std::size_t i = 0; i < pages.size(); ++i)
            if (node.children[i] || inSight(turning, int(i)))
                node.fit(i, pages[i].transition(
                                Transition::move(turning.forward ? Edge::trailing : Edge::leading)));
    }

    // Pages that aren't built yet count as empty, so the largest size covers only those built so
    // far.
    Size measure(Node& node, Proposal offer) const override {
        Size largest;
        for (auto& page : node.children) {
            Size size = page ? page->measure(offer) : Size{};
            largest = {std::max(largest.width, size.width), std::max(largest.height, size.height)};
        }
        return offer.orElse(largest);
    }
    void place(Node& node, Proposal, Size size) const override {
        auto& turning = node.kept<Turning>();
        for (std::size_t i = 0; i < node.children.size(); ++i) {
            if (!node.children[i]) continue;
            Size wanted = node.children[i]->measure(size);
            // With a width of 400, page 1 selected and a pull of -100, page 1 starts at -100 and
            // page 2 at 300.
            Point left{(double(i) - turning.page) * size.width + turning.pulled, 0};
            node.children[i]->place(left + Alignment::center.place(wanted, size), size, wanted);
        }
    }
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override {
        auto& turning = node.kept<Turning>();
        for (std::size_t i = 0; i < node.children.size(); ++i) {
            if (!node.children[i]) continue;
            if (inSight(turning, int(i)))
                node.scene.appear(*node.children[i]);
            else
                node.scene.disappear(*node.children[i]);
        }
    }

    bool shows(const Node& node, std::size_t page) const override {
        return inSight(node.kept<Turning>(), int(page));
    }
    void draw(const Node& node, Canvas& canvas) const override {
        // Neighbours are placed beside the node's own bounds and would be drawn over whatever is
        // there.
        auto clipped = canvas.clip(Path::rectangle(Rect({}, node.size)));
        Element::draw(node, canvas);
    }
    Node* hit(Node& node, Point at) const override {
        return Rect({}, node.size).contains(at) ? Element::hit(node, at) : nullptr;
    }
    bool solid(const Node&, Point) const override { return true; }
    std::optional<Gesture> gesture(const Node&, Point) const override {
        return Gesture{.kind = Gesture::Kind::drag, .distance = 10, .axes = Axis::horizontal};
    }
    void touched(Node& node, const Touch& touch) const override {
        auto& turning = node.kept<Turning>();
        if (touch.phase == Touch::Phase::changed) {
            // The build that follows creates the neighbour that this pull brings into sight.
            turning.pulled = touch.drag.translation.x;
            return node.mustBuild();
        }
        // Clears the pull in any case. If there was none, nothing has to move back.
        if (std::exchange(turning.pulled, 0) == 0) return;
        // Whoever loses the finger turns back.
        double pages = touch.phase == Touch::Phase::ended
                           ? -touch.drag.predictedTranslation.x / std::max(1.0, node.size.width)
                           : 0;
        // At most one page at a time: a predicted -250 on a width of 400 is 0.625 and turns
        // forward, -160 is 0.4 and stays. The outer clamp holds at the first and last page.
        int next = std::clamp(turning.page + std::clamp(int(std::round(pages)), -1, 1), 0,
                              std::max(0, int(this->pages.size()) - 1));
        // The build is asked for even if the page stays the same, as the pulled page must still
        // spring back to its place.
        withAnimation(Animation::spring(0.4, 1), [&] {
            if (next != turning.page) selection = next;
            node.mustBuild();
        });
    }
    void describe(const Node&, Description& description) const override { description.kind = "pages"; }

 private:
    struct Turning : Kept {
        int page = 0;
        bool forward = true;
        double pulled = 0;
    };
    // A pull to the left, below 0, uncovers the next page; one to the right uncovers the previous.
    static bool inSight(const Turning& turning, int page) {
        return page == turning.page || (turning.pulled < 0 && page == turning.page + 1) ||
               (turning.pulled > 0 && page == turning.page - 1);
    }

    Binding<int> selection;
    Views pages;
};

}  // namespace

View pagedTabs(const Binding<int>& selection, Views pages, Site site) {
    return viewOf<Pages>(selection, std::move(pages), site);
}

}  // namespace platform
