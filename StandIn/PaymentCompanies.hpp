#pragma once

#include "StandIn/World.hpp"

namespace standin {

// The payment companies' clients on the player's device, as their makers deliver them: PayPal and Venmo, the system's
// pay sheet, and the dialogue that links a bank account. Each asks on a page of its own in the player's browser, and
// hands out what pays once.
//
//     World world;
//     registerPaymentCompanies(world);  // before the program asks for them
void registerPaymentCompanies(World& world);

}  // namespace standin
