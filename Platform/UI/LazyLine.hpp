#pragma once

#include <optional>
#include <vector>

#include "Platform/UI/Rows.hpp"

namespace platform {

// A row, a column or a grid that builds what comes into sight, lets go what is far out of it, and remembers how long
// all that was.
class LazyLine : public Element {
 public:
    struct Manner {
        Axis axis = Axis::vertical;
        double spacing = standardSpacing;
        Alignment alignment = Alignment::top;
        std::optional<Grid> grid = {};
    };
    LazyLine(Views views, Manner manner);

    void build(Node& node) const override;
    Size measure(Node& node, Proposal offer) const override;
    void place(Node& node, Proposal offer, Size size) const override;
    bool followsLayout() const override { return true; }
    void laidOut(Node& node) const override;
    bool shows(const Node& node, std::size_t cell) const override;
    // Who types goes on when the row scrolls out of sight.
    bool reaches(const Node&, std::size_t) const override { return true; }
    void describe(const Node& node, Description& description) const override;

    // Whether there is more before or behind all that is built.
    bool buildsMore(const Node& node, bool before) const;
    // Where the cell with this key stands, built or not.
    std::optional<Rect> frameOf(const Node& node, const Identifier& key) const;

    // How a group at this place has to arrange its views, when it is a lazy line that it gives them to.
    static std::optional<Manner> mannerAround(const Node& group);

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

        std::size_t lineAt(double position) const;
    };
    struct Range {
        std::size_t begin = 0, end = 0;
        bool contains(std::size_t cell) const { return cell >= begin && cell < end; }
        bool operator==(const Range&) const = default;
    };
    struct Memory;

    View viewAt(Node& node, std::size_t cell) const;
    void show(Node& node, std::size_t cell) const;
    Range bringIntoSight(Node& node, double from, double to) const;
    void letGo(Node& node) const;
    std::vector<Column> columns(double across) const;
    Lines arrange(Node& node, double across) const;
    Proposal roomOf(const Lines& lines, std::size_t cell) const;
    bool horizontal() const { return manner.axis == Axis::horizontal; }
    double length(Size size) const { return horizontal() ? size.width : size.height; }
    double breadth(Size size) const { return horizontal() ? size.height : size.width; }

    Views views;
    std::vector<Cell> cells;
    Manner manner;
};

}  // namespace platform
