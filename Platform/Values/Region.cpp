#include "Platform/Values/Region.hpp"

#include <unicode/locid.h>
#include <unicode/timezone.h>

#include <filesystem>
#include <forward_list>
#include <memory>
#include <mutex>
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

std::string systemsTimeZone() {
    icu::UnicodeString id;
    return zoneOf(utf8(std::unique_ptr<icu::TimeZone>(icu::TimeZone::detectHostTimeZone())->getID(id)));
}

// The older ones may still be read by other threads.
struct Regions {
    std::mutex mutex;
    std::forward_list<Region> latestFirst{Region()};
    std::string systemsTimeZone = latestFirst.front().timeZone;
};

}  // namespace

Region::Region() : locale(icu::Locale::getDefault().getName()), timeZone(systemsTimeZone()) {
    // A system without a language setting counts as American English, the language of all texts here.
    if (locale.starts_with("en_US_POSIX") || locale == "c") locale = "en_US";
}

Region& region() {
    auto& regions = process().part<Regions>();
    std::lock_guard lock(regions.mutex);
    return regions.latestFirst.front();
}

void followTimeZone() {
    auto& regions = process().part<Regions>();
    std::lock_guard lock(regions.mutex);
    const std::string now = systemsTimeZone();
    if (std::exchange(regions.systemsTimeZone, now) == now) return;
    regions.latestFirst.emplace_front(regions.latestFirst.front().locale, now);
}

}  // namespace platform
