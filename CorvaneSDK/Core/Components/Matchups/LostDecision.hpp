#pragma once

namespace corvane {

// What a creator reads who has decided something about their matchup, when the answer to it was lost.
constexpr auto lostDecision =
    "We don't know yet whether this went through. The matchup shows it as soon as we do.";

}  // namespace corvane
