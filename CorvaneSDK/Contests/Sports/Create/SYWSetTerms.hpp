#pragma once

#include "CorvaneSDK/Contests/Sports/Create/SYWSetTermsViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The terms in one sentence, what changes them, and the button that makes a matchup of it. Then others are invited.
struct SYWSetTerms : Component<SYWSetTerms> {
    SportsSides sides;
    Decimal spread = 0;
    Action close;  // the whole creation

    View body(Context& context) const;
};

}  // namespace corvane
