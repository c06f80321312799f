#include "Platform/UI/Rows.hpp"

#include <algorithm>
#include <cmath>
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

struct RowsElement::Keys : Last {
    std::vector<Identifier> all;
};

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

static constexpr double unseen = -1;

struct LazyLine::Memory : Kept {
    struct Known {
        double length = unseen;
        bool outdated = true;
        bool inSight = false;
    };
    std::vector<Identifier> keys;
    std::vector<Known> cells;
    Lines lines;
};

LazyLine::LazyLine(Views views, Axis axis, double spacing, Alignment alignment, std::optional<Grid> grid)
    : views(std::move(views)), axis(axis), spacing(spacing), alignment(alignment), grid(std::move(grid)) {
    // Screens compute lengths, too, and not every result is one.
    std::vector<double*> lengths{&this->spacing};
    if (this->grid) {
        lengths.push_back(&this->grid->spacing);
        for (GridColumn& column : this->grid->columns) lengths.push_back(&column.minimum);
    }
    for (double* length : lengths)
        if (!std::isfinite(*length)) *length = 0;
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
    auto before = std::exchange(memory.cells, {});
    for (std::size_t origin : RowsElement::reorder(node, memory.keys, std::move(keys)))
        memory.cells.push_back(origin == RowsElement::isNew ? Memory::Known() : before[origin]);
    // What is out of sight waits with its news until it comes back.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        memory.cells[i].outdated = !memory.cells[i].inSight;
        if (memory.cells[i].inSight) node.fit(i, viewAt(node, i));
    }
}

std::vector<LazyLine::Column> LazyLine::columns(double across) const {
    if (!grid || grid->columns.empty()) return {{0, across}};
    using enum GridColumn::Kind;
    double left = across - grid->spacing * double(grid->columns.size() - 1), sharing = 0;
    for (const GridColumn& column : grid->columns)
        if (column.kind == fixed)
            left -= column.minimum;
        else
            ++sharing;
    std::vector<Column> all;
    double at = 0;
    for (const GridColumn& column : grid->columns) {
        double share = column.kind == fixed ? column.minimum : std::max(0.0, left / sharing);
        int count = 1;
        if (column.kind == adaptive)
            count = std::max(1, int((share + grid->spacing) / std::max(1.0, column.minimum + grid->spacing)));
        double width = std::clamp((share - grid->spacing * (count - 1)) / count, column.minimum,
                                  std::max(column.minimum, column.maximum));
        for (; count > 0; --count, at += width + grid->spacing) all.push_back({at, width});
    }
    double beside = Alignment{grid->alignment}.place({at - grid->spacing, 0}, {across, 0}).x;
    for (Column& column : all) column.start += beside;
    return all;
}

Proposal LazyLine::roomOf(const Lines& lines, std::size_t cell) const {
    double across = lines.columns[cell % lines.columns.size()].width;
    return axis == Axis::horizontal ? Proposal(Proposal::open, across) : Proposal(across, Proposal::open);
}

LazyLine::Lines LazyLine::arrange(Node& node, double across) const {
    auto& known = node.kept<Memory>().cells;
    Lines lines{columns(across), {0}};
    std::size_t perLine = lines.columns.size();
    std::vector<double> lengths((cells.size() + perLine - 1) / perLine, unseen);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (known[i].inSight && node.children[i]) {
            Size size = node.children[i]->measure(roomOf(lines, i));
            known[i].length = length(size);
            lines.broadest = std::max(lines.broadest, breadth(size));
        }
        lengths[i / perLine] = std::max(lengths[i / perLine], known[i].length);
    }
    // What was never seen is taken to be like the rest.
    double sum = 0, seen = 0;
    for (double length : lengths)
        if (length != unseen) sum += length, ++seen;
    double usual = seen > 0 ? sum / seen : 44;
    for (double length : lengths)
        lines.starts.push_back(lines.starts.back() + (length == unseen ? usual : length) + spacing);
    return lines;
}

Size LazyLine::measure(Node& node, Proposal offer) const {
    double across = axis == Axis::horizontal ? offer.height : offer.width;
    bool open = across == Proposal::open || across == infinity;
    if (open && grid) across = screen().size().width;
    Lines lines = arrange(node, across);
    double whole = std::max(0.0, lines.starts.back() - (cells.empty() ? 0 : spacing));
    if (open) across = lines.broadest;
    return axis == Axis::horizontal ? Size{whole, across} : Size{across, whole};
}

void LazyLine::place(Node& node, Proposal, Size size) const {
    auto& lines = node.kept<Memory>().lines = arrange(node, breadth(size));
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!node.children[i]) continue;
        std::size_t line = i / lines.columns.size();
        const Column& column = lines.columns[i % lines.columns.size()];
        double length = lines.starts[line + 1] - lines.starts[line] - spacing;
        Rect room = axis == Axis::horizontal ? Rect(lines.starts[line], column.start, length, column.width)
                                             : Rect(column.start, lines.starts[line], column.width, length);
        Size wanted = node.children[i]->measure(roomOf(lines, i));
        node.children[i]->place(room.origin() + alignment.place(wanted, room.size()), roomOf(lines, i),
                                wanted);
    }
}

void LazyLine::laidOut(Node& node) const {
    auto& [keys, known, lines] = node.kept<Memory>();
    Rect seen = ScrollView::visiblePart(node);
    double from = axis == Axis::horizontal ? seen.x : seen.y, to = from + length(seen.size());
    auto after = std::size_t(std::ranges::upper_bound(lines.starts, from) - lines.starts.begin());
    std::size_t perLine = lines.columns.size(), line = after > 0 ? after - 1 : 0;
    std::size_t begin = line * perLine, end = begin;
    bool changed = false;
    // Lines that are built now show their true length, so where to stop is only known on the way.
    for (double at = line < lines.starts.size() ? lines.starts[line] : 0; end < cells.size() && at < to;) {
        double longest = 0;
        for (std::size_t stop = std::min(end + perLine, cells.size()); end < stop; ++end) {
            if (std::exchange(known[end].outdated, false)) {
                node.fit(end, viewAt(node, end));
                changed = true;
            }
            Node* built = node.children[end].get();
            if (!std::exchange(known[end].inSight, true) && built) node.scene.appear(*built);
            if (built) longest = std::max(longest, length(built->measure(roomOf(lines, end))));
        }
        at += longest + spacing;
    }
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if ((i >= begin && i < end) || !std::exchange(known[i].inSight, false)) continue;
        if (node.children[i]) node.scene.disappear(*node.children[i]);
    }
    if (changed) node.sizeChanged();
}

bool LazyLine::shows(const Node& node, std::size_t cell) const {
    return node.kept<Memory>().cells[cell].inSight;
}

std::optional<Rect> LazyLine::frameOf(const Node& node, const Identifier& key) const {
    const Lines& lines = node.kept<Memory>().lines;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!cells[i].rows || !(cells[i].rows->rows.key(cells[i].index) == key)) continue;
        std::size_t line = i / lines.columns.size();
        double start = lines.starts[line], length = lines.starts[line + 1] - start - spacing;
        return axis == Axis::horizontal ? Rect(start, 0, length, node.size.height)
                                        : Rect(0, start, node.size.width, length);
    }
    return std::nullopt;
}

void LazyLine::describe(const Node&, Description& description) const {
    description.kind = grid ? "grid" : axis == Axis::horizontal ? "lazy hstack" : "lazy vstack";
}

View forEach(Rows rows) {
    return viewOf<RowsElement>(std::move(rows));
}
View lazyHStack(const HStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views), Axis::horizontal, stack.spacing.value_or(standardSpacing),
                            Alignment{HorizontalAlignment::leading, stack.alignment});
}
View lazyHStack(Views views) {
    return lazyHStack({}, std::move(views));
}
View lazyVStack(const VStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views), Axis::vertical, stack.spacing.value_or(standardSpacing),
                            Alignment{stack.alignment, VerticalAlignment::top});
}
View lazyVStack(Views views) {
    return lazyVStack({}, std::move(views));
}
View lazyVGrid(const Grid& grid, Views views) {
    return viewOf<LazyLine>(std::move(views), Axis::vertical, grid.lineSpacing, Alignment::center, grid);
}

}  // namespace platform
