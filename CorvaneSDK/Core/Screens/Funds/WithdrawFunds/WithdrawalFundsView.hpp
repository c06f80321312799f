/*
 * A component without fields of its own: body() builds the screen from the context.
 */
#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

struct WithdrawalFundsView : Component<WithdrawalFundsView> {
    View body(Context& context) const;
};

}  // namespace corvane
