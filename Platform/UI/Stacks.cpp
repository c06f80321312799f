// Rows, columns and layers.

#include <algorithm>
#include <map>
#include <numeric>
#include <tuple>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Stacks.hpp"

namespace platform {

// --- Layers and what all stacks share ---

void Stack::draw(const Node& node, Canvas& canvas) const {
    for (Node* item : frontToBack(const_cast<Node&>(node)) | std::views::reverse) item->draw(canvas);
}

Node* Stack::hit(Node& node, Point at) const {
    for (Node* item : frontToBack(node))
        if (Node* found = item->hit(at)) return found;
    return nullptr;
}

std::vector<Node*> Stack::frontToBack(Node& node) {
    std::vector<Node*> order(node.items().rbegin(), node.items().rend());
    auto index = [](Node* item) { return item->element().zIndex(*item); };
    if (std::ranges::is_sorted(order, std::greater(), index)) return order;
    std::multimap<double, Node*, std::greater<>> sorted;
    for (Node* item : order) sorted.emplace(index(item), item);
    std::ranges::copy(sorted | std::views::values, order.begin());
    return order;
}

namespace {

class Layers : public Stack {
 public:
    Layers(Views views, Alignment alignment) : Stack(std::move(views)), alignment(alignment) {}

    Size measure(Node& node, Proposal offer) const override {
        Size size;
        for (Node* item : node.items()) {
            Size one = item->measure(offer);
            size = {std::max(size.width, one.width), std::max(size.height, one.height)};
        }
        return size;
    }
    void place(Node& node, Proposal offer, Size size) const override {
        for (Node* item : node.items()) item->place(alignment.place(item->measure(offer), size), offer);
    }
    void describe(const Node&, Description& description) const override { description.kind = "zstack"; }

 private:
    Alignment alignment;
};

}  // namespace

// --- Rows and columns ---

double Line::length(Size size) const {
    return axis == Axis::horizontal ? size.width : size.height;
}
double Line::length(Proposal offer) const {
    return axis == Axis::horizontal ? offer.width : offer.height;
}
double Line::breadth(Size size) const {
    return axis == Axis::horizontal ? size.height : size.width;
}
double Line::breadth(Proposal offer) const {
    return axis == Axis::horizontal ? offer.height : offer.width;
}
Proposal Line::offering(double length, double breadth) const {
    return axis == Axis::horizontal ? Proposal(length, breadth) : Proposal(breadth, length);
}

double Line::gap(const Node& before, const Node& after) const {
    if (spacing) return *spacing;
    return before.as<Spacer>() || after.as<Spacer>() ? 0 : standardSpacing;
}

double Line::gaps(const std::vector<Node*>& items) const {
    double all = 0;
    for (std::size_t i = 1; i < items.size(); ++i) all += gap(*items[i - 1], *items[i]);
    return all;
}

// Higher priorities first; within one the least flexible, each an equal share of what is left. What lower
// priorities need at least is kept for them.
std::vector<Proposal> Line::share(Node& node, Proposal offer) const {
    auto& items = node.items();
    double across = breadth(offer);
    if (length(offer) == Proposal::open || length(offer) == infinity)
        return std::vector(items.size(), offering(length(offer), across));

    struct Claim {
        std::size_t index;
        double priority, least, flexibility;
    };
    std::vector<Claim> claims;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Node& item = *items[i];
        double least = length(item.measure(offering(0, across)));
        double most = length(item.measure(offering(infinity, across)));
        claims.push_back(
            {i, item.as<Spacer>() ? -infinity : item.element().layoutPriority(item), least, most - least});
    }
    std::ranges::sort(claims, {},
                      [](const Claim& one) { return std::tuple(-one.priority, one.flexibility, one.index); });

    std::vector<Proposal> shares(items.size());
    double left = length(offer) - gaps(items);
    for (auto claim = claims.begin(); claim != claims.end();) {
        auto end = std::find_if(claim, claims.end(),
                                [&](const Claim& one) { return one.priority != claim->priority; });
        double reserved =
            std::accumulate(end, claims.end(), 0.0, [](double sum, const Claim& c) { return sum + c.least; });
        left -= reserved;
        for (; claim != end; ++claim) {
            Proposal share = offering(std::max(0.0, left / double(end - claim)), across);
            shares[claim->index] = share;
            left -= length(items[claim->index]->measure(share));
        }
        left += reserved;
    }
    return shares;
}

double Line::shift(double free) const {
    if (axis == Axis::vertical)
        return horizontal == HorizontalAlignment::leading  ? 0
               : horizontal == HorizontalAlignment::center ? free / 2
                                                           : free;
    return vertical == VerticalAlignment::center   ? free / 2
           : vertical == VerticalAlignment::bottom ? free
                                                   : 0;
}

// Only a placed view knows its baseline.
double Line::baselines(const std::vector<Node*>& items, const std::vector<Proposal>& shares) const {
    double lowest = 0;
    for (std::size_t i = 0; i < items.size(); ++i) {
        items[i]->place(items[i]->position, shares[i]);
        lowest = std::max(lowest, baseline(*items[i]));
    }
    return lowest;
}

double Line::baseline(const Node& item) {
    return item.element().firstBaseline(item).value_or(item.size.height);
}

Size Line::measure(Node& node, Proposal offer) const {
    auto& items = node.items();
    if (items.empty()) return {};
    auto shares = share(node, offer);
    double along = gaps(items), across = 0;
    bool onBaseline = axis == Axis::horizontal && vertical == VerticalAlignment::firstBaseline;
    double lowest = onBaseline ? baselines(items, shares) : 0;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Size one = items[i]->measure(shares[i]);
        along += length(one);
        across = std::max(across, breadth(one) + (onBaseline ? lowest - baseline(*items[i]) : 0));
    }
    return axis == Axis::horizontal ? Size{along, across} : Size{across, along};
}

void Line::place(Node& node, Proposal offer, Size size) const {
    auto& items = node.items();
    auto shares = share(node, offer);
    bool onBaseline = axis == Axis::horizontal && vertical == VerticalAlignment::firstBaseline;
    double lowest = onBaseline ? baselines(items, shares) : 0;
    double at = 0;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Node& item = *items[i];
        if (i > 0) at += gap(*items[i - 1], item);
        Size one = item.measure(shares[i]);
        double beside = onBaseline ? lowest - baseline(item) : shift(breadth(size) - breadth(one));
        item.place(axis == Axis::horizontal ? Point{at, beside} : Point{beside, at}, shares[i], one);
        at += length(one);
    }
}

void Line::describe(const Node&, Description& description) const {
    description.kind = axis == Axis::horizontal ? "hstack" : "vstack";
}

Size Spacer::measure(Node& node, Proposal offer) const {
    // It grows along the stack that it stands in, and is a layer of its own nowhere.
    const Line* line = nullptr;
    for (Node* around = node.parent; around && !line; around = around->parent) {
        line = around->as<Line>();
        if (!line && around->element().grouping() == Grouping::none && !around->element().content()) break;
    }
    Size least{minimum, minimum};
    Size room = offer.orElse(least);
    if (line && line->axis == Axis::horizontal) return {std::max(minimum, room.width), 0};
    if (line) return {0, std::max(minimum, room.height)};
    return {std::max(minimum, room.width), std::max(minimum, room.height)};
}

namespace {

// One view after another when nobody around it arranges them.
class Group : public Line {
 public:
    explicit Group(Views views) : Line(std::move(views), VStack{}) {}
    Grouping grouping() const override { return Grouping::group; }
    void describe(const Node&, Description& description) const override { description.kind = "group"; }
};

class FirstThatFits : public Stack {
 public:
    FirstThatFits(Views views, Axis axes) : Stack(std::move(views)), axes(axes) {}

    Size measure(Node& node, Proposal offer) const override {
        Node* fitting = choose(node, offer);
        return fitting ? fitting->measure(offer) : Size{};
    }
    void place(Node& node, Proposal offer, Size size) const override {
        if (Node* fitting = node.kept<Choice>().chosen = choose(node, offer)) fitting->place({}, offer, size);
    }
    void draw(const Node& node, Canvas& canvas) const override {
        if (Node* chosen = node.kept<Choice>().chosen) chosen->draw(canvas);
    }
    Node* hit(Node& node, Point at) const override {
        Node* chosen = node.kept<Choice>().chosen;
        return chosen ? chosen->hit(at) : nullptr;
    }

 private:
    struct Choice : Kept {
        Node* chosen = nullptr;
    };
    Node* choose(Node& node, Proposal offer) const {
        for (Node* item : node.items()) {
            Size ideal = item->measure({}), room = offer.orElse({infinity, infinity});
            if ((!contains(axes, Axis::horizontal) || ideal.width <= room.width) &&
                (!contains(axes, Axis::vertical) || ideal.height <= room.height))
                return item;
        }
        return node.items().empty() ? nullptr : node.items().back();
    }

    Axis axes;
};

}  // namespace

View hstack(const HStack& stack, Views views) {
    return viewOf<Line>(std::move(views), stack);
}
View hstack(Views views) {
    return hstack({}, std::move(views));
}
View vstack(const VStack& stack, Views views) {
    return viewOf<Line>(std::move(views), stack);
}
View vstack(Views views) {
    return vstack({}, std::move(views));
}
View zstack(Alignment alignment, Views views) {
    return viewOf<Layers>(std::move(views), alignment);
}
View zstack(Views views) {
    return zstack(Alignment::center, std::move(views));
}
View spacer(double minimum) {
    return viewOf<Spacer>(minimum);
}
View group(Views views) {
    return viewOf<Group>(std::move(views));
}
View firstThatFits(Views views, Axis axes) {
    return viewOf<FirstThatFits>(std::move(views), axes);
}

}  // namespace platform
