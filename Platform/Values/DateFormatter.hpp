#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/Region.hpp"

namespace platform {

// Writes and reads dates by a Unicode pattern ("M/d/yyyy") or in one of the language's own styles. Making one
// is slow: keep it. Any thread may use it.
class DateFormatter {
 public:
    enum class Style { none, shorter, medium, longer };

    explicit DateFormatter(std::string_view pattern, const Region& = region());
    explicit DateFormatter(Style date, Style time = Style::none, const Region& = region());

    std::string string(Date date) const;
    std::optional<Date> date(std::string_view text) const;  // the whole text must fit

    // One for each pattern, made at first use and shared. They follow a change of the region.
    static DateFormatter shared(std::string_view pattern);
    static DateFormatter shared(Style date, Style time = Style::none);
    static DateFormatter english(std::string_view pattern);  // whatever the region's language

 private:
    struct State;
    std::shared_ptr<State> state;
};

}  // namespace platform
