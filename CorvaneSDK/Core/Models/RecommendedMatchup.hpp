/*
 * Describes a suggested pairing as two parallel sets of schedule, player and metric, one for the
 * owner and one for the opponent, and offers texts and analytics values derived from them.
 */
#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/Values/Fields.hpp"

namespace platform {
// Declaring the class is enough for a return type; callers of analyticsProperties need the full
// JSON header.
class JSON;
}

namespace corvane {

// Two professional players whom the backend would set against each other.
struct RecommendedMatchup {
    std::string id;
    std::string title;
    std::string description;
    bool isAvailable = false;
    Schedule ownerSchedule;
    Player ownerPlayer;
    Metric ownerMetric;
    Schedule opponentSchedule;
    Player opponentPlayer;
    Metric opponentMetric;
    Date updatedAt;
    Date createdAt;

    JSON analyticsProperties() const;
    std::string startsText() const;
    std::string timeUntilStartText() const;

    const std::string& identity() const { return id; }
    // Handed to equalBy with the id as the key rather than defaulted, so the other fields aren't
    // named in the comparison. Compare updatedAt or isAvailable directly when a change in them
    // matters.
    friend bool operator==(const RecommendedMatchup& a, const RecommendedMatchup& b) {
        return equalBy(&RecommendedMatchup::id, a, b);
    }
};

}  // namespace corvane
