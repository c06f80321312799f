// Rows, columns and layers.

#include <algorithm>
#include <numeric>
#include <tuple>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/LazyLine.hpp"

namespace platform {

// --- Layers and what all stacks share ---

void Stack::draw(const Node& node, Canvas& canvas) const {
    // The cast is there because backToFront needs a node that isn't const.
    for (Node* item : const_cast<Node&>(node).backToFront()) item->draw(canvas);
}

Node* Stack::hit(Node& node, Point at) const {
    // The reverse of the drawing order, so of overlapping items the one in front gets the touch.
    for (Node* item : node.backToFront() | std::views::reverse)
        if (Node* found = item->hit(at)) return found;
    return nullptr;
}

namespace {

// Lays its items over each other. Each gets the full offer, and the largest width and height make
// the size, perhaps from different items: 100 by 20 and 40 by 60 give 100 by 60.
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
        // The item is measured again with the same offer, since its own size decides where the
        // alignment puts it.
        for (Node* item : node.items()) item->place(alignment.place(item->measure(offer), size), offer);
    }
    std::optional<double> firstBaseline(Node& node, Proposal offer) const override {
        // The first item that has a baseline decides, moved down by where the alignment places it
        // in the stack.
        for (Node* item : node.items())
            if (auto baseline = item->element().firstBaseline(*item, offer))
                return alignment.place(item->measure(offer), node.measure(offer)).y + *baseline;
        return std::nullopt;
    }
    void describe(const Node&, Description& description) const override { description.kind = "zstack"; }

 private:
    Alignment alignment;
};

}  // namespace

// --- Rows and columns ---

double Line::length(Size size) const {
    // Length runs along the axis and breadth across it. Through these helpers the same arithmetic
    // serves rows and columns.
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
    // A spacing that was given holds beside spacers too. The standard one falls away there, or a
    // spacer would bring two gaps of its own.
    if (spacing) return *spacing;
    return before.as<Spacer>() || after.as<Spacer>() ? 0 : standardSpacing;
}

double Line::gaps(const std::vector<Node*>& items) const {
    double all = 0;
    // Starts at the second item, so none or one has no gaps.
    for (std::size_t i = 1; i < items.size(); ++i) all += gap(*items[i - 1], *items[i]);
    return all;
}

// Higher priorities first; within one the least flexible, each an equal share of what is left. What lower
// priorities need at least is kept for them.
std::vector<Proposal> Line::share(Node& node, Proposal offer) const {
    auto& items = node.items();
    double across = breadth(offer);
    // Without a limit there is nothing to divide, and each item gets the same unlimited offer.
    if (length(offer) == Proposal::open || length(offer) == infinity)
        return std::vector(items.size(), offering(length(offer), across));

    struct Claim {
        std::size_t index;
        double priority, least, flexibility;
    };
    std::vector<Claim> claims;
    claims.reserve(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) {
        Node& item = *items[i];
        // Measures each item twice, with nothing and with endless length, to learn its least
        // length and how far it can stretch.
        double least = length(item.measure(offering(0, across)));
        double most = length(item.measure(offering(infinity, across)));
        claims.push_back({i, item.element().layoutPriority(item), least, most - least});
    }
    // The index comes last in the key, so equal claims keep their order in the stack.
    std::ranges::sort(claims, {},
                      [](const Claim& one) { return std::tuple(-one.priority, one.flexibility, one.index); });

    std::vector<Proposal> shares(items.size());
    double left = length(offer) - gaps(items);
    for (auto claim = claims.begin(); claim != claims.end();) {
        auto end = std::find_if(claim, claims.end(),
                                [&](const Claim& one) { return one.priority != claim->priority; });
        // The sum of what all lower priorities need at least. It is taken out while this priority
        // shares and put back for the next. With 300 to give and 40 needed below, this one shares
        // 260.
        double reserved =
            std::accumulate(end, claims.end(), 0.0, [](double sum, const Claim& c) { return sum + c.least; });
        left -= reserved;
        for (; claim != end; ++claim) {
            // Inflexible items go first, so what they don't use reaches the others. Of 300 for
            // three, one fixed at 50 is offered 100, and the two flexible ones then get 125 each.
            // Items that overrun can make the rest negative, hence the maximum.
            Proposal share = offering(std::max(0.0, left / double(end - claim)), across);
            shares[claim->index] = share;
            // Subtracts what the item really takes, not what it was offered.
            left -= length(items[claim->index]->measure(share));
        }
        left += reserved;
    }
    return shares;
}

// Works in three steps: sizes from the shares, then the breadth of the whole, then the places. The
// breadth must be known first, because aligning an item depends on it.
Line::Arrangement Line::arrange(Node& node, Proposal offer) const {
    auto& items = node.items();
    Arrangement all{share(node, offer), {}, {}, {}};
    all.sizes.reserve(items.size());
    all.places.reserve(items.size());
    // In a column the baselines play no part, and the list of them stays empty.
    bool onBaseline = axis == Axis::horizontal && vertical == VerticalAlignment::firstBaseline;
    std::vector<double> baselines;
    double lowest = 0, along = 0, across = 0;
    for (std::size_t i = 0; i < items.size(); ++i) {
        Size size = items[i]->measure(all.offers[i]);
        all.sizes.push_back(size);
        across = std::max(across, breadth(size));
        if (!onBaseline) continue;
        // What has no text stands on the line with its lower edge.
        baselines.push_back(
            items[i]->element().firstBaseline(*items[i], all.offers[i]).value_or(size.height));
        lowest = std::max(lowest, baselines.back());
    }
    // Moving items onto a common baseline can need more room than the tallest has. With heights 30
    // and 40 and baselines 10 and 30, the first starts at 20 and ends at 50, so the breadth is 50.
    for (std::size_t i = 0; i < baselines.size(); ++i)
        across = std::max(across, lowest - baselines[i] + all.sizes[i].height);
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (i > 0) along += gap(*items[i - 1], *items[i]);
        // The square serves both axes; of the point that comes out, just the coordinate across is
        // used.
        Point aligned = Alignment{horizontal, vertical}.place(all.sizes[i], {across, across});
        if (axis == Axis::horizontal)
            all.places.push_back({along, onBaseline ? lowest - baselines[i] : aligned.y});
        else
            all.places.push_back({aligned.x, along});
        along += length(all.sizes[i]);
    }
    all.size = axis == Axis::horizontal ? Size{along, across} : Size{across, along};
    return all;
}

Size Line::measure(Node& node, Proposal offer) const {
    // Keeps the arrangement along with its offer, so that place needn't share the room out again.
    auto& last = node.kept<Last>();
    last.arrangement = arrange(node, offer);
    last.offer = offer;
    return last.arrangement.size;
}

void Line::place(Node& node, Proposal offer, Size) const {
    node.measure(offer);
    auto& last = node.kept<Last>();
    // A node is measured with various offers, by share for one, so the arrangement kept may belong
    // to another. Placing by it would give items wrong sizes. Measuring again fills the same
    // object that last refers to.
    if (!(last.offer == offer)) measure(node, offer);
    const Arrangement& arrangement = last.arrangement;
    for (std::size_t i = 0; i < node.items().size(); ++i)
        node.items()[i]->place(arrangement.places[i], arrangement.offers[i], arrangement.sizes[i]);
}

std::optional<double> Line::firstBaseline(Node& node, Proposal offer) const {
    // Arranged on the side, without touching what measure has kept for place.
    auto arrangement = arrange(node, offer);
    for (std::size_t i = 0; i < node.items().size(); ++i) {
        Node& item = *node.items()[i];
        if (auto baseline = item.element().firstBaseline(item, arrangement.offers[i]))
            return arrangement.places[i].y + *baseline;
    }
    return std::nullopt;
}

void Line::describe(const Node&, Description& description) const {
    description.kind = axis == Axis::horizontal ? "hstack" : "vstack";
}

void Group::build(Node& node) const {
    // Within a lazy line the group's views go into a lazy line of the same manner; elsewhere they
    // become its children directly.
    auto manner = LazyLine::mannerAround(node);
    node.fit(manner ? Views{viewOf<LazyLine>(views, *manner)} : views);
}

// The stack that arranges it; a group does so only when nobody around it opens it.
static const Line* lineAround(const Node& spacer) {
    const Line* group = nullptr;
    for (const Node* around = spacer.parent; around; around = around->parent) {
        auto* line = around->as<Line>();
        if (line && line->grouping() == Element::Grouping::none) return line;
        if (line) group = line;
        // Wrappers around a single content are passed until a group has been met; beyond a group,
        // just further groups and components are.
        bool passes = line || around->element().grouping() == Element::Grouping::component ||
                      (around->element().content() && !group);
        if (!passes) break;
    }
    return group;
}

Size Spacer::measure(Node& node, Proposal offer) const {
    // An open offer gives the minimum, so a spacer doesn't grow without end when its stack has no
    // limit.
    Size room = offer.orElse({minimum, minimum});
    Size wanted{std::max(minimum, room.width), std::max(minimum, room.height)};
    if (const Line* line = lineAround(node))
        return line->axis == Axis::horizontal ? Size{wanted.width, 0} : Size{0, wanted.height};
    return wanted;
}

namespace {

// Builds all its views but shows one: the first whose ideal size fits the room on the given axes.
// The choice is made in place and kept in the node, where shows and draw read it.
class FirstThatFits : public Element {
 public:
    FirstThatFits(Views views, Axis axes) : views(std::move(views)), axes(axes) {}

    void build(Node& node) const override { node.fit(views); }
    Size measure(Node& node, Proposal offer) const override {
        auto fitting = choose(node, offer);
        // The ideal size serves for choosing; the chosen view is then measured with the real
        // offer. An index past the end means that there is nothing to show, which takes no room.
        return fitting < node.children.size() ? node.children[fitting]->measure(offer) : Size{};
    }
    void place(Node& node, Proposal offer, Size size) const override {
        // Measure doesn't record its choice, because it may be asked about offers that are never
        // placed.
        auto fitting = node.kept<Choice>().child = choose(node, offer);
        if (fitting < node.children.size()) node.children[fitting]->place({}, offer, size);
    }
    bool shows(const Node& node, std::size_t child) const override {
        return child == node.kept<Choice>().child;
    }
    // The others come along when it moves, and aren't seen then either.
    void draw(const Node& node, Canvas& canvas) const override {
        const std::size_t chosen = node.kept<Choice>().child;
        const Node* child = chosen < node.children.size() ? node.children[chosen].get() : nullptr;
        // A child that floats isn't drawn from here.
        if (child && !child->floats) child->draw(canvas);
    }

 private:
    struct Choice : Kept {
        std::size_t child = 0;
    };
    // When none fits, the last has to do.
    std::size_t choose(Node& node, Proposal offer) const {
        // An open direction counts as endless, so everything fits in it.
        Size room = offer.orElse({infinity, infinity});
        std::size_t chosen = node.children.size();
        for (std::size_t i = 0; i < node.children.size(); ++i) {
            if (!node.children[i] || node.children[i]->showsNothing()) continue;
            // Noted before the test, so the last candidate remains when none fits. Of the widths
            // 400, 250 and 120, a room of 300 takes the second and a room of 100 the third.
            chosen = i;
            Size ideal = node.children[i]->measure(offer.opened(axes));
            if ((!contains(axes, Axis::horizontal) || ideal.width <= room.width) &&
                (!contains(axes, Axis::vertical) || ideal.height <= room.height))
                break;
        }
        return chosen;
    }

    Views views;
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
    // The same Line as for a row; what is passed in makes the difference.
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
