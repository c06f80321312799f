#pragma once

#include <optional>
#include <ranges>
#include <vector>

#include "Platform/UI/Node.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

// Arranges several views. Larger z-indices stand in front, whatever the order.
class Stack : public Element {
 public:
    explicit Stack(Views views) : views(std::move(views)) {}

    void build(Node& node) const override { node.fit(views); }
    void draw(const Node& node, Canvas& canvas) const override;
    Node* hit(Node& node, Point at) const override;

 protected:
    const Views views;
};

// A row or a column.
class Line : public Stack {
 public:
    Line(Views views, const HStack& stack)
        : Stack(std::move(views)),
          axis(Axis::horizontal),
          spacing(stack.spacing),
          vertical(stack.alignment) {}
    Line(Views views, const VStack& stack)
        : Stack(std::move(views)),
          axis(Axis::vertical),
          spacing(stack.spacing),
          horizontal(stack.alignment) {}

    Size measure(Node& node, Proposal offer) const override;
    void place(Node& node, Proposal offer, Size size) const override;
    std::optional<double> firstBaseline(Node& node, Proposal offer) const override;
    void describe(const Node& node, Description& description) const override;

    const Axis axis;

 protected:
    struct Arrangement {
        std::vector<Proposal> offers;
        std::vector<Size> sizes;
        std::vector<Point> places;
        Size size;
    };
    // It is nearly always placed as it was measured last.
    struct Last : Kept {
        Proposal offer;
        Arrangement arrangement;
    };

 private:
    double length(Size size) const;
    double length(Proposal offer) const;
    double breadth(Size size) const;
    double breadth(Proposal offer) const;
    Proposal offering(double length, double breadth) const;
    double gap(const Node& before, const Node& after) const;
    double gaps(const std::vector<Node*>& items) const;
    std::vector<Proposal> share(Node& node, Proposal offer) const;
    Arrangement arrange(Node& node, Proposal offer) const;

    std::optional<double> spacing;
    HorizontalAlignment horizontal = HorizontalAlignment::center;
    VerticalAlignment vertical = VerticalAlignment::center;
};

// Gives its views to the stack around it; where there is none, they stand one below the other. In a lazy stack it is
// lazy as well, also when a component has brought it.
class Group : public Line {
 public:
    explicit Group(Views views) : Line(std::move(views), VStack{}) {}
    void build(Node& node) const override;
    Grouping grouping() const override { return Grouping::group; }
    void describe(const Node&, Description& description) const override { description.kind = "group"; }
};

// Takes what is left over along the row or column.
class Spacer : public Element {
 public:
    explicit Spacer(double minimum) : minimum(minimum) {}
    Size measure(Node& node, Proposal offer) const override;
    double layoutPriority(const Node&) const override { return -infinity; }
    void describe(const Node&, Description& description) const override { description.kind = "spacer"; }

 private:
    double minimum;
};

}  // namespace platform
