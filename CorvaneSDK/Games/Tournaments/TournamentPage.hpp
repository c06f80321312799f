#pragma once

#include "CorvaneSDK/Games/Tournaments/TournamentDetailViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// All that there is to know about a tournament, from its picture to the questions that others had.
struct TournamentPage : Component<TournamentPage> {
    std::shared_ptr<TournamentDetailViewModel> model;

    View body(Context& context) const;
};

struct TournamentPageSkeleton : Component<TournamentPageSkeleton> {
    View body(Context& context) const;
};

}  // namespace corvane
