#pragma once

#include "Programs/Simulation/Phone.hpp"

namespace simulation {

// Sensors and services of the phone, for the program that is about to start. What goes out through them is judged.
void addDevices(Phone& phone, const standin::Backend& backend, Umpire& umpire);

}  // namespace simulation
