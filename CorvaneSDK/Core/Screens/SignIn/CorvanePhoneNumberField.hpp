#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Writes a number of the United States as people do, while it is typed.
struct CorvanePhoneNumberField : Component<CorvanePhoneNumberField> {
    Binding<std::string> phoneNumber;
    bool showError = false;
    bool showCountryCode = false;  // in front; a tap there says that no other country will do

    View body(Context& context) const;
};

}  // namespace corvane
