#pragma once

#include "Platform/UI/Node.hpp"

namespace platform {

// An explicit id.
class Named : public Modifier {
 public:
    Named(View view, Identifier id) : Modifier(std::move(view)), id(std::move(id)) {}

    Identity identity() const override { return {.kind = typeid(Named), .site = Site::anywhere(), .id = id}; }
    bool identifies() const override { return true; }

    // Whether a view that isn't built has this id.
    static bool bears(const View& view, const Identifier& id);

    const Identifier id;
};

}  // namespace platform
