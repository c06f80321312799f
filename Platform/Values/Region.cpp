#include "Platform/Values/Region.hpp"

#include <unicode/locid.h>
#include <unicode/timezone.h>

#include <memory>

#include "Platform/Async/Process.hpp"
#include "Platform/Values/ICUText.hpp"

namespace platform {

Region::Region() : locale(icu::Locale::getDefault().getName()) {
    // A system without a language setting counts as American English, the language of all texts here.
    if (locale.starts_with("en_US_POSIX") || locale == "c") locale = "en_US";
    icu::UnicodeString id;
    timeZone = utf8(std::unique_ptr<icu::TimeZone>(icu::TimeZone::detectHostTimeZone())->getID(id));
}

Region& region() {
    return process().part<Region>();
}

}  // namespace platform
