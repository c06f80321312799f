#pragma once

#include <optional>
#include <vector>

#include "Platform/UI/Node.hpp"
#include "Platform/UI/Stacks.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

// Repeated views that keep their state by key, wherever they move.
class RowsElement : public Group {
 public:
    explicit RowsElement(Rows rows) : Group({}), rows(std::move(rows)) {}

    void build(Node& node) const override;
    void describe(const Node&, Description& description) const override { description.kind = "rows"; }

    // Puts the children where the new order has them; what is left over goes. Tells for each place which one
    // it was.
    static constexpr std::size_t isNew = std::size_t(-1);
    static std::vector<std::size_t> reorder(Node& node, std::vector<Identifier>& keys,
                                            std::vector<Identifier> next);

    const Rows rows;

 private:
    struct Keys;
};

// A row, a column or a grid that builds only what is in sight, and remembers how long the rest was.
class LazyLine : public Element {
 public:
    LazyLine(Views views, Axis axis, double spacing, Alignment alignment, std::optional<Grid> grid = {});

    void build(Node& node) const override;
    Size measure(Node& node, Proposal offer) const override;
    void place(Node& node, Proposal offer, Size size) const override;
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override;
    bool shows(const Node& node, std::size_t cell) const override;
    // Who types goes on when the row scrolls out of sight.
    bool reaches(const Node&, std::size_t) const override { return true; }
    void describe(const Node& node, Description& description) const override;

    // Where the cell with this key stands, built or not.
    std::optional<Rect> frameOf(const Node& node, const Identifier& key) const;

 private:
    struct Cell {
        const View* view;
        const RowsElement* rows;
        std::size_t index;
    };
    struct Column {
        double start, width;
    };
    struct Lines {
        std::vector<Column> columns;
        std::vector<double> starts;  // one more than lines: the last is where another would begin
        double broadest = 0;
    };
    struct Memory;

    View viewAt(Node& node, std::size_t cell) const;
    std::vector<Column> columns(double across) const;
    Lines arrange(Node& node, double across) const;
    Proposal roomOf(const Lines& lines, std::size_t cell) const;
    double length(Size size) const { return axis == Axis::horizontal ? size.width : size.height; }
    double breadth(Size size) const { return axis == Axis::horizontal ? size.height : size.width; }

    Views views;
    std::vector<Cell> cells;
    Axis axis;
    double spacing;
    Alignment alignment;
    std::optional<Grid> grid;
};

}  // namespace platform
