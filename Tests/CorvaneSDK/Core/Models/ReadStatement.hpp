/*
 * Turns a sentence about a matchup back into a yes or no for two given figures, so that tests can
 * compare its meaning with the real result. A table pairs phrases with claims; the first phrase
 * found in the sentence supplies the number, if it has one, and its claim is worked out on the own
 * and the other figure. Nothing is known here of metrics or spreads: the words alone decide.
 */
#pragma once

#include <optional>
#include <regex>
#include <string>

#include "Platform/Values/Decimal.hpp"

namespace corvane {

using platform::Decimal;

// Reads a sentence as a person would, for the figures that both sides have reached.
inline std::optional<bool> comesTrue(const std::string& sentence, const Decimal& own, const Decimal& other) {
    using Claim = bool (*)(const Decimal& own, const Decimal& other, const Decimal& number);
    // Order matters where one phrase contains another: "is better than or equal to" has to stand
    // before "is better than ", or a level result would be read as false. The table is static, so
    // the expressions are compiled once and not for each of the many sentences.
    static const std::pair<std::regex, Claim> claims[] = {
        {std::regex("has over ([0-9.]+) more "),
         [](auto& own, auto& other, auto& n) { return own - other > n; }},
        {std::regex(" (?:is|are) over ([0-9.]+) higher"),
         [](auto& own, auto& other, auto& n) { return own - other > n; }},
        {std::regex(" minus ([0-9.]+) (?:is|are) higher"),
         [](auto& own, auto& other, auto& n) { return own - n > other; }},
        {std::regex(" plus ([0-9.]+) (?:are more|is higher)"),
         [](auto& own, auto& other, auto& n) { return own + n > other; }},
        {std::regex("(?:as many or more|the same or higher) "),
         [](auto& own, auto& other, auto&) { return own >= other; }},
        {std::regex("(?:has|scores) (?:more|a higher) "),
         [](auto& own, auto& other, auto&) { return own > other; }},

        {std::regex("has fewer "), [](auto& own, auto& other, auto&) { return own < other; }},
        {std::regex(" minus ([0-9.]+) are less"),
         [](auto& own, auto& other, auto& n) { return own - n < other; }},
        {std::regex(" plus ([0-9.]+) are less"),
         [](auto& own, auto& other, auto& n) { return own + n < other; }},

        // The first place is the best.
        {std::regex("is better than or equal to"),
         [](auto& own, auto& other, auto&) { return own <= other; }},
        {std::regex("is better or within ([0-9.]+) \\w+ worse"),
         [](auto& own, auto& other, auto& n) { return own - other <= n; }},
        {std::regex("is more than ([0-9.]+) \\w+ better"),
         [](auto& own, auto& other, auto& n) { return other - own > n; }},
        {std::regex("is better than "), [](auto& own, auto& other, auto&) { return own < other; }},

        {std::regex("by more than ([0-9.]+) points?\\."),
         [](auto& own, auto& other, auto& n) { return own - other > n; }},
        {std::regex("or lose by less than ([0-9.]+) points?\\."),
         [](auto& own, auto& other, auto& n) { return other - own < n; }},
        {std::regex("win\\."), [](auto& own, auto& other, auto&) { return own > other; }},
    };
    // The phrase may stand anywhere in the sentence, and later entries are not tried once one is
    // found.
    for (const auto& [words, claim] : claims) {
        std::smatch found;
        if (!std::regex_search(sentence, found, words)) continue;
        // Phrases without a group pass 0, which their claims ignore. In the others a space follows
        // the number, so the dot allowed in [0-9.] cannot swallow the full stop. For "win by more
        // than 1 point." with 10 and 9 the claim is 10 - 9 > 1, which is false.
        return claim(own, other, Decimal::parse(found.size() > 1 ? found[1].str() : "0").value());
    }
    // Empty means that the sentence was not understood, which is different from a claim that is
    // false.
    return std::nullopt;
}

}  // namespace corvane
