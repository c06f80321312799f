#include "Platform/Values/Region.hpp"

#include <unicode/locid.h>
#include <unicode/timezone.h>

#include <filesystem>
#include <memory>
#include <string_view>

#include "Platform/Async/Process.hpp"
#include "Platform/Values/ICUText.hpp"

namespace platform {

namespace {

// Some systems name the file that describes the zone, or a link to it: "/etc/localtime".
std::string zoneOf(const std::string& name) {
    constexpr std::string_view folder = "/zoneinfo/";
    if (!name.starts_with('/')) return name;
    std::error_code missing;
    const std::string file = std::filesystem::canonical(name, missing);
    const auto start = file.find(folder);
    return start == file.npos ? name : file.substr(start + folder.size());
}

}  // namespace

Region::Region() : locale(icu::Locale::getDefault().getName()) {
    // A system without a language setting counts as American English, the language of all texts here.
    if (locale.starts_with("en_US_POSIX") || locale == "c") locale = "en_US";
    icu::UnicodeString id;
    timeZone = zoneOf(utf8(std::unique_ptr<icu::TimeZone>(icu::TimeZone::detectHostTimeZone())->getID(id)));
}

Region& region() {
    return process().part<Region>();
}

}  // namespace platform
