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
};

// A row or column that builds only what is in sight, and remembers how long the rest was.
class LazyLine : public Element {
 public:
    LazyLine(Views views, Axis axis, double spacing, HorizontalAlignment horizontal,
             VerticalAlignment vertical);

    void build(Node& node) const override;
    Size measure(Node& node, Proposal offer) const override;
    void place(Node& node, Proposal offer, Size size) const override;
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override;
    bool shows(const Node& node, std::size_t row) const override;
    void describe(const Node& node, Description& description) const override;

    // Where the row with this key begins and how long it is, built or not.
    std::optional<Rect> frameOf(const Node& node, const Identifier& key) const;

 private:
    struct Memory;
    struct Cell {
        const View* view;
        const RowsElement* rows;
        std::size_t index;
    };
    View viewAt(Node& node, std::size_t cell) const;
    Proposal roomOf(Node& node) const;
    double length(Size size) const { return axis == Axis::horizontal ? size.width : size.height; }
    double breadth(Size size) const { return axis == Axis::horizontal ? size.height : size.width; }

    Views views;
    std::vector<Cell> cells;
    Axis axis;
    double spacing;
    Alignment alignment;
};

}  // namespace platform
