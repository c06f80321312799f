#include "Platform/UI/Drawing/Orientation.hpp"

#include <cstdint>
#include <iterator>

namespace platform {

namespace {

// Reads numbers out of a header; what lies behind its end is zero.
struct Header {
    std::string_view data;

    std::uint64_t byte(std::size_t at) const {
        return at < data.size() ? static_cast<unsigned char>(data[at]) : 0;
    }
    std::uint64_t big(std::size_t at, int bytes) const {
        return bytes == 0 ? 0 : big(at, bytes - 1) << 8 | byte(at + static_cast<std::size_t>(bytes) - 1);
    }
    std::uint64_t little(std::size_t at, int bytes) const {
        return bytes == 0 ? 0 : little(at + 1, bytes - 1) << 8 | byte(at);
    }
    bool has(std::size_t at, std::string_view mark) const {
        return at < data.size() && data.substr(at).starts_with(mark);
    }
    // Where the next segment of a JPEG file begins. Each may have more than one byte of 0xFF in front.
    std::size_t behind(std::size_t segment) const {
        return segment + (byte(segment + 1) == 0xFF ? 1 : 2 + big(segment + 2, 2));
    }
};

// What the camera wrote into the segment that begins there. The values are those of its format, 1 is upright.
std::uint64_t exifOrientation(const Header& header, std::size_t segment) {
    std::size_t start = segment + 10;
    bool bigEndian = header.has(start, "MM");
    auto number = [&](std::size_t at, int bytes) {
        return bigEndian ? header.big(start + at, bytes) : header.little(start + at, bytes);
    };
    constexpr std::uint64_t orientationTag = 0x0112;
    std::size_t directory = number(4, 4);
    for (std::size_t i = 0, count = number(directory, 2); i < count; ++i)
        if (std::size_t entry = directory + 2 + i * 12; number(entry, 2) == orientationTag)
            return number(entry + 8, 2);
    return 1;
}

}  // namespace

Orientation orientation(std::string_view data) {
    Header header{data};
    if (!header.has(0, "\xFF\xD8\xFF")) return {};
    for (std::size_t at = 2; header.byte(at) == 0xFF && header.byte(at + 1) != 0xDA; at = header.behind(at))
        if (header.byte(at + 1) == 0xE1 && header.has(at + 4, "Exif")) {
            static constexpr Orientation known[]{{},        {},         {true, 0}, {false, 2}, {true, 2},
                                                 {true, 3}, {false, 1}, {true, 1}, {false, 3}};
            auto value = exifOrientation(header, at);
            return value < std::size(known) ? known[value] : Orientation();
        }
    return {};
}

}  // namespace platform
