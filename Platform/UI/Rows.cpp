#include "Platform/UI/Rows.hpp"

#include <algorithm>
#include <numeric>
#include <unordered_map>

#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Scrolling.hpp"

namespace platform {

namespace {

// Keys of different lists in one column, and of single views between them, must not meet.
struct RowKey {
    std::ptrdiff_t list;
    Identifier key;
    bool operator==(const RowKey&) const = default;
};

}  // namespace

}  // namespace platform

template <>
struct std::hash<platform::RowKey> {
    std::size_t operator()(const platform::RowKey& row) const {
        return row.key.hash() * 31 + std::size_t(row.list);
    }
};

namespace platform {

namespace {

struct Keys : Kept {
    std::vector<Identifier> all;
};

}  // namespace

std::vector<std::size_t> RowsElement::reorder(Node& node, std::vector<Identifier>& keys,
                                              std::vector<Identifier> next) {
    std::vector<std::size_t> origins(next.size(), isNew);
    if (keys == next) {
        std::iota(origins.begin(), origins.end(), 0);
    } else {
        std::unordered_multimap<std::size_t, std::size_t> places;
        for (std::size_t i = 0; i < keys.size(); ++i) places.emplace(keys[i].hash(), i);
        auto before = std::exchange(node.children, {});
        node.children.resize(next.size());
        for (std::size_t i = 0; i < next.size(); ++i) {
            auto [first, last] = places.equal_range(next[i].hash());
            auto found =
                std::find_if(first, last, [&](auto& place) { return keys[place.second] == next[i]; });
            if (found == last) continue;
            origins[i] = found->second;
            node.children[i] = std::move(before[found->second]);
            places.erase(found);
        }
        for (auto& left : before) node.scene.dismiss(std::move(left));
        keys = std::move(next);
    }
    node.children.resize(keys.size());
    return origins;
}

void RowsElement::build(Node& node) const {
    std::vector<Identifier> keys;
    Views views;
    node.listen([&] {
        for (std::size_t i = 0; i < rows.count; ++i) {
            keys.push_back(rows.key(i));
            views.push_back(rows.row(i));
        }
    });
    reorder(node, node.kept<Keys>().all, std::move(keys));
    node.fit(views);
}

// --- Lazy rows ---

struct LazyLine::Memory : Kept {
    struct Row {
        double length = 0;
        bool known = false;
        bool outdated = true;
        bool inSight = false;
    };
    std::vector<Identifier> keys;
    std::vector<Row> rows;
    std::vector<double> starts;  // one more than rows: the last is the whole length
    double breadth = 0;

    double estimate() const {
        double sum = 0;
        int known = 0;
        for (const Row& row : rows)
            if (row.known) sum += row.length, ++known;
        return known ? sum / known : 44;
    }
};

LazyLine::LazyLine(Views views, Axis axis, double spacing, HorizontalAlignment horizontal,
                   VerticalAlignment vertical)
    : views(std::move(views)), axis(axis), spacing(spacing), alignment{horizontal, vertical} {
    for (const View& view : this->views) {
        auto* rows = dynamic_cast<const RowsElement*>(view.element().get());
        if (rows)
            for (std::size_t i = 0; i < rows->rows.count; ++i) cells.push_back({&view, rows, i});
        else if (view)
            cells.push_back({&view, nullptr, 0});
    }
}

View LazyLine::viewAt(Node& node, std::size_t cell) const {
    const Cell& one = cells[cell];
    return one.rows ? node.listen([&] { return one.rows->rows.row(one.index); }) : *one.view;
}

void LazyLine::build(Node& node) const {
    auto& memory = node.kept<Memory>();
    std::vector<Identifier> keys;
    for (const Cell& cell : cells)
        keys.push_back(
            RowKey{cell.view - views.data(), cell.rows ? cell.rows->rows.key(cell.index) : Identifier(0)});
    auto before = std::exchange(memory.rows, {});
    for (std::size_t origin : RowsElement::reorder(node, memory.keys, std::move(keys)))
        memory.rows.push_back(origin == RowsElement::isNew ? Memory::Row() : before[origin]);
    // What is out of sight waits with its news until it comes back.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        memory.rows[i].outdated = true;
        if (!memory.rows[i].inSight) continue;
        node.fit(i, viewAt(node, i));
        memory.rows[i].outdated = false;
    }
}

Size LazyLine::measure(Node& node, Proposal offer) const {
    auto& memory = node.kept<Memory>();
    double across = axis == Axis::horizontal ? offer.height : offer.width;
    double broadest = 0;
    Proposal room =
        axis == Axis::horizontal ? Proposal(Proposal::open, across) : Proposal(across, Proposal::open);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        auto& row = memory.rows[i];
        if (!node.children[i] || (!row.inSight && row.known)) continue;
        Size size = node.children[i]->measure(room);
        row.length = length(size);
        row.known = true;
        broadest = std::max(broadest, breadth(size));
    }
    double estimate = memory.estimate();
    memory.starts.assign(1, 0);
    for (auto& row : memory.rows)
        memory.starts.push_back(memory.starts.back() + (row.known ? row.length : estimate) + spacing);
    double whole = std::max(0.0, memory.starts.back() - (cells.empty() ? 0 : spacing));
    if (across == Proposal::open || across == infinity) across = broadest;
    return axis == Axis::horizontal ? Size{whole, across} : Size{across, whole};
}

Proposal LazyLine::roomOf(Node& node) const {
    return axis == Axis::horizontal ? Proposal(Proposal::open, node.size.height)
                                    : Proposal(node.size.width, Proposal::open);
}

void LazyLine::place(Node& node, Proposal offer, Size) const {
    measure(node, offer);
    auto& memory = node.kept<Memory>();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!node.children[i]) continue;
        Size size = node.children[i]->measure(roomOf(node));
        Point beside = alignment.place(size, node.size);
        Point at =
            axis == Axis::horizontal ? Point{memory.starts[i], beside.y} : Point{beside.x, memory.starts[i]};
        node.children[i]->place(at, roomOf(node), size);
    }
}

void LazyLine::laidOut(Node& node) const {
    auto& memory = node.kept<Memory>();
    Rect seen = ScrollView::visiblePart(node);
    double from = axis == Axis::horizontal ? seen.x : seen.y;
    double to = from + length(seen.size());
    bool changed = false;
    auto first = std::ranges::upper_bound(memory.starts, from) - memory.starts.begin();
    std::size_t begin = first > 0 ? std::size_t(first - 1) : 0;
    // A row that is built now shows its true length, so the end is only known on the way.
    double at = begin < memory.starts.size() ? memory.starts[begin] : 0;
    std::size_t end = begin;
    for (; end < cells.size() && at < to; ++end) {
        auto& row = memory.rows[end];
        if (row.outdated) {
            node.fit(end, viewAt(node, end));
            row.outdated = false;
            changed = true;
        }
        if (Node* built = node.children[end].get()) {
            if (!row.inSight) node.scene.appear(*built);
            row.length = length(built->measure(roomOf(node)));
        }
        row.known = row.inSight = true;
        at += row.length + spacing;
    }
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if ((i >= begin && i < end) || !memory.rows[i].inSight) continue;
        memory.rows[i].inSight = false;
        if (node.children[i]) node.scene.disappear(*node.children[i]);
    }
    if (changed) node.sizeChanged();
}

bool LazyLine::shows(const Node& node, std::size_t row) const {
    return node.kept<Memory>().rows[row].inSight;
}

std::optional<Rect> LazyLine::frameOf(const Node& node, const Identifier& key) const {
    auto& memory = node.kept<Memory>();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!cells[i].rows || !(cells[i].rows->rows.key(cells[i].index) == key)) continue;
        double start = memory.starts[i], length = memory.starts[i + 1] - start - spacing;
        return axis == Axis::horizontal ? Rect(start, 0, length, node.size.height)
                                        : Rect(0, start, node.size.width, length);
    }
    return std::nullopt;
}

void LazyLine::describe(const Node&, Description& description) const {
    description.kind = axis == Axis::horizontal ? "lazy hstack" : "lazy vstack";
}

// --- Grids ---

namespace {

class GridElement : public Stack {
 public:
    GridElement(Views views, Grid grid) : Stack(std::move(views)), grid(std::move(grid)) {}

    Size measure(Node& node, Proposal offer) const override {
        double width = offer.orElse(Size{300, 0}).width;
        return {width, arrange(node, width, [](Node&, Point, Proposal, Size) {})};
    }
    void place(Node& node, Proposal, Size size) const override {
        arrange(node, size.width,
                [](Node& item, Point at, Proposal room, Size size) { item.place(at, room, size); });
    }
    void describe(const Node&, Description& description) const override { description.kind = "grid"; }

 private:
    std::vector<double> widths(double room) const {
        std::vector<double> widths;
        std::vector<std::size_t> flexible;
        double left = room - grid.spacing * double(grid.columns.size() - 1);
        for (const GridColumn& column : grid.columns)
            if (column.kind == GridColumn::Kind::fixed) left -= column.minimum;
        auto others = std::ranges::count_if(
            grid.columns, [](const GridColumn& column) { return column.kind != GridColumn::Kind::fixed; });
        for (const GridColumn& column : grid.columns) {
            if (column.kind == GridColumn::Kind::fixed) {
                widths.push_back(column.minimum);
                continue;
            }
            double share = std::max(0.0, left / double(others));
            int count = 1;
            if (column.kind == GridColumn::Kind::adaptive)
                count = std::max(1, int((share + grid.spacing) / (column.minimum + grid.spacing)));
            double each = (share - grid.spacing * (count - 1)) / count;
            widths.insert(widths.end(), count,
                          std::clamp(each, column.minimum, std::max(column.minimum, column.maximum)));
        }
        return widths;
    }

    // Tells where each view stands; gives the height of all.
    template <class Put>
    double arrange(Node& node, double width, Put put) const {
        auto widths = this->widths(width);
        auto& items = node.items();
        double whole =
            std::accumulate(widths.begin(), widths.end(), grid.spacing * double(widths.size() - 1));
        double left = Alignment{grid.alignment}.place({whole, 0}, {width, 0}).x;
        double top = 0;
        for (std::size_t begin = 0; begin < items.size(); begin += widths.size()) {
            std::size_t count = std::min(widths.size(), items.size() - begin);
            double height = 0;
            for (std::size_t i = 0; i < count; ++i)
                height = std::max(height, items[begin + i]->measure({widths[i], Proposal::open}).height);
            double x = left;
            for (std::size_t i = 0; i < count; ++i) {
                Proposal room(widths[i], Proposal::open);
                Size size = items[begin + i]->measure(room);
                Point within = Alignment::center.place(size, {widths[i], height});
                put(*items[begin + i], Point{x, top} + within, room, size);
                x += widths[i] + grid.spacing;
            }
            top += height + grid.lineSpacing;
        }
        return std::max(0.0, top - grid.lineSpacing);
    }

    Grid grid;
};

}  // namespace

View forEach(Rows rows) {
    return viewOf<RowsElement>(std::move(rows));
}
View lazyHStack(const HStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views), Axis::horizontal, stack.spacing.value_or(standardSpacing),
                            HorizontalAlignment::leading, stack.alignment);
}
View lazyHStack(Views views) {
    return lazyHStack({}, std::move(views));
}
View lazyVStack(const VStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views), Axis::vertical, stack.spacing.value_or(standardSpacing),
                            stack.alignment, VerticalAlignment::top);
}
View lazyVStack(Views views) {
    return lazyVStack({}, std::move(views));
}
View lazyVGrid(const Grid& grid, Views views) {
    return viewOf<GridElement>(std::move(views), grid);
}

}  // namespace platform
