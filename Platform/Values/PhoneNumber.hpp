#pragma once

#include <string>
#include <string_view>

namespace platform {

// Numbers of the United States only. Whether one exists is for the service to judge that calls it.
bool isPhoneNumber(std::string_view text);  // at least two digits and no letters

// "(555) 123-4567", or as much of it as there are digits; a leading country code 1 is dropped.
std::string formatPhoneNumber(std::string_view text);

}  // namespace platform
