#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Services/LocationService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// Who plays on which side of a game among friends. What is moved here stays here until it is sent.
class GYPManageMatchupViewModel : public ObservableObject {
 public:
    explicit GYPManageMatchupViewModel(std::string matchupId) : matchupId(std::move(matchupId)) {}
    void init();

    Loaded<std::optional<CorvaneMatchup>> matchup{this, [this] { return updates(); }};
    Published<std::vector<CorvaneMatchupGroup>> groups{this};  // as they are arranged now
    Submission updating{this};
    Published<bool> success{this, false};

    bool isFreeForAll() const;
    std::string gameName() const;
    std::optional<CorvaneMatchupGroup> team(MatchupSide side) const;
    std::vector<CorvaneUser> allParticipants() const;

    // False when nobody here has this id, or there is no such side.
    bool move(const std::string& userId, MatchupSide side);
    bool remove(const std::string& userId);
    void update();

    // The device's owner may never say whether the place may be known. Until they have, the player can leave, and nothing
    // is sent any more.
    Published<bool> isAskingForPlace{this, false};
    void leave();

 private:
    AsyncStream<Update<MatchupByIdFiringQuery>> updates() const;
    void matchupChanged(const std::optional<CorvaneMatchup>& before);
    Async<bool> send(UpdateRecreationalMatchupGroups arrangement);

    Injected<GraphQLAPI> api;
    Injected<LocationService> location;

    const std::string matchupId;
};

}  // namespace corvane
