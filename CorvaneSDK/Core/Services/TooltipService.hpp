/*
 * Holds the wording of the deposit promotion's tooltip, which each instance may change.
 */
#pragma once

#include <string>

namespace corvane {

struct TooltipService {
    std::string depositPromoTooltipMessage = "Deposit Now!";
};

}  // namespace corvane
