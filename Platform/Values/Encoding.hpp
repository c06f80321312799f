#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

using Bytes = std::vector<uint8_t>;

inline std::span<const uint8_t> bytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::string hexEncoded(std::span<const uint8_t> bytes);  // in small letters
std::optional<Bytes> hexDecoded(std::string_view text);

std::string base64Encoded(std::span<const uint8_t> bytes);
std::optional<Bytes> base64Decoded(std::string_view text);

// The form for addresses and tokens: '-' and '_', no padding.
std::string base64URLEncoded(std::span<const uint8_t> bytes);
std::optional<Bytes> base64URLDecoded(std::string_view text);

// The form of what stands in addresses.
std::optional<std::string> percentDecoded(std::string_view text);

}  // namespace platform
