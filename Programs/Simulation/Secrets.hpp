#pragma once

#include <bitset>
#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Platform/Network/HTTP.hpp"
#include "Platform/Values/JSON.hpp"

namespace simulation {

using namespace platform;

// Every secret that anybody has in the evening: what the world has issued, and what players keep to themselves. Reading
// is fast, however many there are, and finds long ones also where only a part of them stands.
class Secrets {
 public:
    // `fields` are the names under which it may be sent. It has no business anywhere else.
    void add(const std::string& kind, const std::string& text, const std::set<std::string>& fields = {});

    // Which one a text gives away, if any: "ann's phone number".
    std::optional<std::string> in(std::string_view text) const { return find(text, ""); }
    std::optional<std::string> in(const JSON& sent, const std::string& field = "") const;
    std::optional<std::string> in(const HTTPHeaders& sent) const;

 private:
    struct Secret {
        std::string kind;
        std::set<std::string> fields;
    };
    struct Piece {
        std::string text;
        std::size_t secret;
        bool standsAlone;  // a short number may also be a part of something harmless
    };

    static std::uint16_t keyOf(const char* start);
    std::optional<std::string> find(std::string_view text, const std::string& field) const;

    std::set<std::string> known;
    std::vector<Secret> secrets;
    std::unordered_multimap<std::uint16_t, Piece> pieces;  // by how they begin
    std::bitset<1 << 16> beginnings;
};

}  // namespace simulation
