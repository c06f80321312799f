#pragma once

#include "Platform/UI/Node.hpp"

namespace platform {

// Keeps a binding and the focus of the field inside in step.
class Focusing : public Modifier {
 public:
    Focusing(View view, Binding<bool> focused) : Modifier(std::move(view)), focused(std::move(focused)) {}

    void build(Node& node) const override;
    void tell(bool gained) const {
        if (focused() != gained) focused = gained;
    }

 private:
    Binding<bool> focused;
};

// The fields of a subtree in the order in which the tab key visits them.
std::vector<Node*> fieldsIn(Node& subtree);

}  // namespace platform
