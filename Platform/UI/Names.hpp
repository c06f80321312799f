#pragma once

#include "Platform/UI/Node.hpp"

namespace platform {

// An explicit id.
class Named : public Modifier {
 public:
    Named(View view, Identifier id) : Modifier(std::move(view)), id(std::move(id)) {}

    bool continues(const Element& other) const override {
        return typeid(other) == typeid(Named) && id == static_cast<const Named&>(other).id;
    }
    bool identifies() const override { return true; }

    // Whether a view that isn't built has this id.
    static bool bears(const View& view, const Identifier& id);

    const Identifier id;
};

}  // namespace platform
