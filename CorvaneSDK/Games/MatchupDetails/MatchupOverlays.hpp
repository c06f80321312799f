/*
 * Declares four components that differ in how they reach the rest of the screen. Two share the
 * details' view model and act on it directly, while the others take plain values and a way to
 * close.
 */
#pragma once

#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetailsViewModel.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"
#include "Platform/UI/Component.hpp"

// What opens in front of a matchup's details.
namespace corvane {

struct InvitePlayersPanel : Component<InvitePlayersPanel> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;

    View body(Context& context) const;
};

struct MatchupOptions : Component<MatchupOptions> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;

    View body(Context& context) const;
};

struct PayoutDetails : Component<PayoutDetails> {
    CorvaneMatchupSubtype subtype;
    Action close;

    View body(Context& context) const;
};

struct GYPGroupParticipantsSheet : Component<GYPGroupParticipantsSheet> {
    // Belongs to the presenter; the Ok button writes false through it.
    Binding<bool> isPresented;
    std::vector<CorvaneMatchupGroup> groups;  // the first two are shown

    View body(Context& context) const;
};

}  // namespace corvane
