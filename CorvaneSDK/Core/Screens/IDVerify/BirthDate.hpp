#pragma once

#include <optional>
#include <string>

#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// Dates of birth as people type them: "06142001" is 14 June 2001. Nothing until it is a day that has been.
std::optional<Date> birthDateFrom(const std::string& digits);
std::string birthDateDigits(Date date);

bool isAdult(const std::optional<Date>& birthDate);  // not without one

}  // namespace corvane
