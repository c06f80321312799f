#include "Platform/UI/Names.hpp"

namespace platform {

View Modifiers::id(const Identifier& id) const {
    return viewOf<Named>(*this, id);
}
View Modifiers::accessibilityIdentifier(const std::string& identifier) const {
    return viewOf<Accessible>(*this, identifier, std::string());
}
View Modifiers::accessibilityLabel(const std::string& label) const {
    return viewOf<Accessible>(*this, std::string(), label);
}

}  // namespace platform
