/*
 * Declares the username sheet, which closes itself by setting isPresented to false.
 */
#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

struct EditUsernameSheet : Component<EditUsernameSheet> {
    Binding<bool> isPresented;

    View body(Context& context) const;
};

}  // namespace corvane
