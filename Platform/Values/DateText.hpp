#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Date.hpp"

namespace platform {

// The date in the person's time zone, in their language unless another is given. The form is a pattern of Unicode
// ("M/d/yyyy") or one of the language's own: "short", "medium", "long", "medium time" without the date, "long medium"
// with the time. Write "yyyy", never "YYYY": that is the year of the week.
std::string dateText(Date date, std::string_view form, std::string_view language = "");

// Nothing unless the whole text follows the pattern and the day exists.
std::optional<Date> dateFromText(std::string_view text, std::string_view form,
                                 std::string_view language = "");

}  // namespace platform
