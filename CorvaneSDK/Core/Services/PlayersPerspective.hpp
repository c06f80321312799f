/*
 * Implements Perspective with answers drawn from the running services and settings, and holds no
 * state of its own.
 */
#pragma once

#include "CorvaneSDK/Core/Models/Perspective.hpp"

namespace corvane {

class PlayersPerspective : public Perspective {
 public:
    const CorvaneUser& currentUser() const override;
    int gypMaxTeamSize() const override;
    double liveContestMaxAcceptMinutes() const override;
    bool allowsTestingOverrides() const override;
};

}  // namespace corvane
