#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

class MatchupDetailsNavigationViewModel : public ObservableObject {
 public:
    explicit MatchupDetailsNavigationViewModel(std::string matchupId) : matchupId(std::move(matchupId)) {}
    void init();

    Loaded<std::optional<CorvaneMatchupType>> matchupType{this, [this] { return fetchMatchup(); }};

 private:
    Async<std::optional<CorvaneMatchupType>> fetchMatchup() const;

    Injected<GraphQLAPI> api;

    const std::string matchupId;
};

// Finds out what kind of matchup has this id, and shows the details that fit.
struct MatchupDetailsNavigationView : Component<MatchupDetailsNavigationView> {
    std::string matchupId;

    View body(Context& context) const;
};

}  // namespace corvane
