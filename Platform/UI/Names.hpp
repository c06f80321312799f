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

    const Identifier id;
};

// What tests and assistive tools call it.
class Accessible : public Modifier {
 public:
    Accessible(View view, std::string identifier, std::string label)
        : Modifier(std::move(view)), identifier(std::move(identifier)), label(std::move(label)) {}

    void describe(const Node&, Description& description) const override {
        description.identifier = identifier;
        description.text = label;
    }

 private:
    std::string identifier, label;
};

}  // namespace platform
