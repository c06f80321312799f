/*
 * Lays out cells along an axis, in one or more columns, and builds only those that come into
 * sight. build matches the cells with those of the last build by key, measure and place compute
 * the lines from known and guessed lengths, and laidOut then builds what the visible part needs
 * and has rows far away let go. If that built anything, it reports a changed size, since true
 * lengths may differ from the guesses. What lasts between these calls lives in the node's Memory,
 * whose cells run parallel to the node's children.
 */
#include "Platform/UI/LazyLine.hpp"

#include <algorithm>
#include <cmath>

#include "Platform/UI/Names.hpp"
#include "Platform/UI/Scene.hpp"
#include "Platform/UI/Scrolling.hpp"

namespace platform {

// Less than each measured length, so that std::max in arrange lets one measured cell decide for
// its line.
static constexpr double unseen = -1;

// The methods of the element are const and a new element may take over the node, so all that
// changes is kept here. Index i means the same cell in keys, in cells and in the node's children.
struct LazyLine::Memory : Kept {
    struct Known {
        double length = unseen;
        bool outdated = true;
        bool inSight = false;
        std::unique_ptr<Node> state = {};  // what is left of a row far out of sight
    };
    std::vector<RowKey> keys;
    std::vector<Known> cells;
    Lines lines;
    Range near;

    Lasts lasts() const override {
        // A single row with state put aside makes the whole memory count as state.
        bool hasState = std::ranges::any_of(cells, [](const Known& cell) { return cell.state != nullptr; });
        return hasState ? Lasts::asState : Lasts::asTheWay;
    }
};

// Flattens the views into cells: a view of rows gives one cell for each row, another view one
// cell, an empty view none. A text, three rows and a button make five cells. The cells point into
// views, which must therefore stay unchanged from here on.
LazyLine::LazyLine(Views all, Manner wanted) : views(std::move(all)), manner(std::move(wanted)) {
    // Screens compute lengths, too, and not every result is one.
    std::vector<double*> lengths{&manner.spacing};
    if (manner.grid) {
        lengths.push_back(&manner.grid->spacing);
        for (GridColumn& column : manner.grid->columns) lengths.push_back(&column.minimum);
    }
    for (double* length : lengths)
        if (!std::isfinite(*length)) *length = 0;
    for (const View& view : views) {
        auto* rows = dynamic_cast<const RowsElement*>(view.element().get());
        if (rows)
            for (std::size_t i = 0; i < rows->rows.count; ++i) cells.push_back({&view, rows, i});
        else if (view)
            cells.push_back({&view, nullptr, 0});
    }
}

// --- Building ---

void LazyLine::build(Node& node) const {
    auto& memory = node.kept<Memory>();
    std::vector<RowKey> keys;
    keys.reserve(cells.size());
    // The position of the view is part of the key, so that equal row keys in two sets of rows stay
    // apart. A view that is no set of rows is known by its position alone.
    for (const Cell& cell : cells)
        keys.push_back({std::size_t(cell.view - views.data()),
                        cell.rows ? cell.rows->rows.key(cell.index) : Identifier(0)});
    if (keys != memory.keys) {
        // Both lists are rearranged by the same places, or a child would end up with the length
        // and the flags of another cell. What finds no new place is left over and dismissed, with
        // a farewell that depends on whether it was in sight.
        auto places = placesBefore(memory.keys, keys);
        auto cellsLeft = rearrange(memory.cells, places);
        auto childrenLeft = rearrange(node.children, places);
        for (std::size_t i = 0; i < cellsLeft.size(); ++i) {
            if (cellsLeft[i].inSight)
                node.scene.dismiss(std::move(childrenLeft[i]));
            else
                node.scene.dismissUnseen(std::move(childrenLeft[i]));
            node.scene.dismissUnseen(std::move(cellsLeft[i].state));
        }
        memory.keys = std::move(keys);
        // The old range counted cells that may now stand elsewhere. An empty one differs from each
        // range that laidOut computes, so letGo is certain to be scheduled again.
        memory.near = {};
    }
    // What is out of sight waits with its news until it comes back.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        memory.cells[i].outdated = true;
        if (memory.cells[i].inSight) show(node, i);
    }
}

View LazyLine::viewAt(Node& node, std::size_t cell) const {
    const Cell& one = cells[cell];
    return one.rows ? node.listen([&] { return one.rows->rows.row(one.index); }) : *one.view;
}

void LazyLine::show(Node& node, std::size_t cell) const {
    auto& known = node.kept<Memory>().cells[cell];
    known.outdated = false;
    // The state goes back into its slot before fit runs, so that the new view meets what is left
    // of its row and not an empty place.
    if (known.state) node.children[cell] = std::move(known.state);
    node.fit(cell, viewAt(node, cell));
}

std::optional<LazyLine::Manner> LazyLine::mannerAround(const Node& group) {
    bool alone = false;  // something is said about the group as a whole, which then stands for itself
    // Climbs from the group towards the root. Elements that group are passed through, wrapping
    // ones too, though these leave the group standing alone, and anything else ends the search
    // without a manner. A group alone in a lazy line gets the default manner, another the axis,
    // spacing and alignment of the line, but never its grid.
    for (const Node *inside = &group, *around = group.parent; around;
         inside = around, around = around->parent) {
        if (auto* line = around->as<LazyLine>()) {
            if (alone) return Manner();
            return Manner{line->manner.axis, line->manner.spacing, line->manner.alignment};
        }
        // While a modifier is built, the place of what it wraps is still empty.
        bool wraps = around->element().content() && (!around->child() || around->child() == inside);
        if (!wraps && around->element().grouping() == Grouping::none) break;
        alone |= wraps;
    }
    return std::nullopt;
}

// --- Layout ---

std::vector<LazyLine::Column> LazyLine::columns(double across) const {
    const auto& grid = manner.grid;
    if (!grid || grid->columns.empty()) return {{0, across}};
    using enum GridColumn::Kind;
    // Spacing and fixed columns are taken off first, and the others share the rest evenly. With
    // 300 across, a spacing of 20, one column fixed at 80 and one flexible, 200 are left for the
    // flexible one.
    double left = across - grid->spacing * double(grid->columns.size() - 1), sharing = 0;
    for (const GridColumn& column : grid->columns)
        if (column.kind == fixed)
            left -= column.minimum;
        else
            ++sharing;
    std::vector<Column> all;
    double at = 0;
    for (const GridColumn& column : grid->columns) {
        // If the fixed columns take more than there is, the share is 0 and the clamp below raises
        // the width to the minimum. The division is only reached by a column that shares, so
        // sharing is at least 1 there.
        double share = column.kind == fixed ? column.minimum : std::max(0.0, left / sharing);
        int count = 1;
        // As many columns as fit at their minimum, each counted with its spacing. A share of 320
        // with a minimum of 100 and a spacing of 10 gives 330 / 110 = 3 columns of width 100,
        // starting at 0, 110 and 220.
        if (column.kind == adaptive)
            count = std::max(1, int((share + grid->spacing) / std::max(1.0, column.minimum + grid->spacing)));
        double width = std::clamp((share - grid->spacing * (count - 1)) / count, column.minimum,
                                  std::max(column.minimum, column.maximum));
        for (; count > 0; --count, at += width + grid->spacing) all.push_back({at, width});
    }
    // Behind the last column one spacing too many was added, which is taken off before the columns
    // are aligned as a whole.
    double beside = Alignment{grid->alignment}.place({at - grid->spacing, 0}, {across, 0}).x;
    for (Column& column : all) column.start += beside;
    return all;
}

Proposal LazyLine::roomOf(const Lines& lines, std::size_t cell) const {
    double across = lines.columns[cell % lines.columns.size()].width;
    return horizontal() ? Proposal(Proposal::open, across) : Proposal(across, Proposal::open);
}

LazyLine::Lines LazyLine::arrange(Node& node, double across) const {
    auto& known = node.kept<Memory>().cells;
    Lines lines{columns(across), {0}};
    std::size_t perLine = lines.columns.size();
    // Rounded up, so that a last line that is not full counts as well: 7 cells in 3 columns make 3
    // lines.
    std::vector<double> lengths((cells.size() + perLine - 1) / perLine, unseen);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        // Only what is in sight is measured. The others keep the length they had last, even when
        // their node was let go, so that the lines before the visible part keep their places.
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
    // Lines of 40, 60 and one never measured give a usual length of 50. With a spacing of 8 the
    // starts are 0, 48, 116 and 174. As long as nothing has been measured, 44 is assumed.
    double usual = seen > 0 ? std::round(sum / seen) : 44;
    lines.starts.reserve(lengths.size() + 1);
    for (double length : lengths)
        lines.starts.push_back(lines.starts.back() + (length == unseen ? usual : length) + manner.spacing);
    return lines;
}

Size LazyLine::measure(Node& node, Proposal offer) const {
    double across = horizontal() ? offer.height : offer.width;
    bool open = across == Proposal::open || across == infinity;
    // Columns can't be computed from an open width, so a grid takes that of the screen.
    if (open && manner.grid) across = screen().size().width;
    Lines lines = arrange(node, across);
    // The last start includes the spacing behind the last line, which isn't part of the size.
    // Without cells there is none to take off.
    double whole = std::max(0.0, lines.starts.back() - (cells.empty() ? 0 : manner.spacing));
    // Only cells in sight are counted here, so the answer may change with scrolling.
    if (open) across = lines.broadest;
    return horizontal() ? Size{whole, across} : Size{across, whole};
}

void LazyLine::place(Node& node, Proposal, Size size) const {
    // Stored for laidOut and frameOf, which must work with the very lines the children are placed
    // on. The lines that measure computes are dropped.
    auto& lines = node.kept<Memory>().lines = arrange(node, breadth(size));
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!node.children[i]) continue;
        std::size_t line = i / lines.columns.size();
        const Column& column = lines.columns[i % lines.columns.size()];
        double length = lines.starts[line + 1] - lines.starts[line] - manner.spacing;
        Rect room = horizontal() ? Rect(lines.starts[line], column.start, length, column.width)
                                 : Rect(column.start, lines.starts[line], column.width, length);
        Size wanted = node.children[i]->measure(roomOf(lines, i));
        node.children[i]->place(room.origin() + manner.alignment.place(wanted, room.size()), roomOf(lines, i),
                                wanted);
    }
}

// --- What is in sight ---

std::size_t LazyLine::Lines::lineAt(double position) const {
    auto after = std::size_t(std::ranges::upper_bound(starts, position) - starts.begin());
    return after > 0 ? after - 1 : 0;
}

void LazyLine::laidOut(Node& node) const {
    auto& memory = node.kept<Memory>();
    Rect seen = ScrollView::visiblePart(node);
    double from = horizontal() ? seen.x : seen.y, screenful = length(seen.size());
    // What enters is announced before what leaves. The flags set here are what shows answers from.
    Range inSight = bringIntoSight(node, from, from + screenful);
    for (std::size_t i = 0; i < cells.size(); ++i)
        if (!inSight.contains(i) && std::exchange(memory.cells[i].inSight, false) && node.children[i])
            node.scene.disappear(*node.children[i]);

    std::size_t perLine = memory.lines.columns.size();
    // The range reaches one screenful to either side: with 100 in sight from 300 on, from 200 to
    // 500. Its end may lie beyond the last cell, which does no harm as it is only asked whether it
    // contains one.
    Range near{memory.lines.lineAt(from - screenful) * perLine,
               (memory.lines.lineAt(from + 2 * screenful) + 1) * perLine};
    if (std::exchange(memory.near, near) == near) return;
    // They have heard first that they went out of sight.
    node.scene.afterLayout(node, [&node] {
        // The node is asked anew for its line, as it may have another element by then.
        if (auto* line = node.as<LazyLine>()) line->letGo(node);
    });
}

// Lines that are built now show their true length, so where to stop is only known on the way.
LazyLine::Range LazyLine::bringIntoSight(Node& node, double from, double to) const {
    auto& memory = node.kept<Memory>();
    const Lines& lines = memory.lines;
    std::size_t perLine = lines.columns.size(), line = lines.lineAt(from);
    Range range{line * perLine, line * perLine};
    bool changed = false;
    for (double at = line < lines.starts.size() ? lines.starts[line] : 0;
         range.end < cells.size() && at < to;) {
        double longest = 0;
        for (std::size_t stop = std::min(range.end + perLine, cells.size()); range.end < stop; ++range.end) {
            auto& known = memory.cells[range.end];
            // Cells that were in sight at the last build are up to date already; others were only
            // marked and are built here.
            if (known.outdated) {
                show(node, range.end);
                changed = true;
            }
            Node* built = node.children[range.end].get();
            if (!std::exchange(known.inSight, true) && built) node.scene.appear(*built);
            if (built) longest = std::max(longest, length(built->measure(roomOf(lines, range.end))));
        }
        // Goes on by the true length, not by the start computed before. In a visible part of 100
        // with a spacing of 8, rows guessed at 44 would fill it with two, but if they turn out to
        // be 20 long, four are built.
        at += longest + manner.spacing;
    }
    if (changed) node.sizeChanged();
    return range;
}

// What is more than a screenful away keeps nothing but its state.
void LazyLine::letGo(Node& node) const {
    auto& memory = node.kept<Memory>();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        auto& row = node.children[i];
        // Rows that are still on their way or in use by the scene stay, however far off they are.
        // They are asked again when the range next changes.
        if (!row || memory.near.contains(i) || row->onItsWay() || node.scene.isInUse(*row)) continue;
        // The empty slot needs the mark, or bringIntoSight would take the cell for built and show
        // nothing.
        memory.cells[i].outdated = true;
        memory.cells[i].state = node.scene.stateOf(std::move(row));
    }
}

bool LazyLine::shows(const Node& node, std::size_t cell) const {
    return node.kept<Memory>().cells[cell].inSight;
}

bool LazyLine::buildsMore(const Node& node, bool before) const {
    // Without cells this wraps round to the largest number, so the test for emptiness has to come
    // first below. An empty slot alone proves nothing, since a cell that was built may have no
    // node; it must be outdated, too.
    const std::size_t outermost = before ? 0 : cells.size() - 1;
    return !cells.empty() && !node.children[outermost] && node.kept<Memory>().cells[outermost].outdated;
}

std::optional<Rect> LazyLine::frameOf(const Node& node, const Identifier& key) const {
    // The names are bound in the order of Memory's fields, so a change there has to be followed
    // here.
    const auto& [keys, known, lines, near] = node.kept<Memory>();
    // Before the first layout there are no columns yet, and the index is divided by this number.
    const std::size_t perLine = std::max<std::size_t>(1, lines.columns.size());
    for (std::size_t i = 0; i < cells.size(); ++i) {
        if (!(cells[i].rows ? keys[i].key == key : Named::bears(*cells[i].view, key))) continue;
        std::size_t line = i / perLine;
        if (line + 1 >= lines.starts.size()) return std::nullopt;  // it has come since the last layout
        // For a line that was never measured this is the guess of arrange, so the frame may shift
        // once the line is built.
        double start = lines.starts[line], length = lines.starts[line + 1] - start - manner.spacing;
        return horizontal() ? Rect(start, 0, length, node.size.height)
                            : Rect(0, start, node.size.width, length);
    }
    return std::nullopt;
}

void LazyLine::describe(const Node&, Description& description) const {
    description.kind = manner.grid ? "grid" : horizontal() ? "lazy hstack" : "lazy vstack";
}

// --- Words ---

View lazyHStack(const HStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views),
                            LazyLine::Manner{Axis::horizontal, stack.spacing.value_or(standardSpacing),
                                             Alignment{HorizontalAlignment::leading, stack.alignment}});
}
View lazyHStack(Views views) {
    return lazyHStack({}, std::move(views));
}
View lazyVStack(const VStack& stack, Views views) {
    return viewOf<LazyLine>(std::move(views),
                            LazyLine::Manner{Axis::vertical, stack.spacing.value_or(standardSpacing),
                                             Alignment{stack.alignment, VerticalAlignment::top}});
}
View lazyVStack(Views views) {
    return lazyVStack({}, std::move(views));
}
View lazyVGrid(const Grid& grid, Views views) {
    // The centre is where a view stands within its cell; where the columns stand in the whole
    // width is up to the alignment of the grid itself.
    return viewOf<LazyLine>(std::move(views),
                            LazyLine::Manner{Axis::vertical, grid.lineSpacing, Alignment::center, grid});
}

}  // namespace platform
