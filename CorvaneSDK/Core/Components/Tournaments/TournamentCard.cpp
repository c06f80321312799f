/*
 * Fills the shared MatchupCardFrame from one tournament. The card names and pictures at most five
 * participants and sums up the rest as a number. Its lower line has two forms: body asks
 * placementText first, and if that is empty the card invites people to see details and shows
 * potText; otherwise the placement stands alone. The preview at the end draws an open tournament
 * and a closed one.
 */
#include "CorvaneSDK/Core/Components/Tournaments/TournamentCard.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardFrame.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

std::string TournamentCard::placementText() const {
    const auto place = tournament.place(CorvaneUser::current());
    // A place alone is not enough: some reward tier must have exactly this position. With tiers
    // for 1 and 2, third place yields no text.
    const bool wins = place && std::ranges::any_of(tournament.rewardStructure, [&](const auto& reward) {
                          return reward.position == Decimal(*place);
                      });
    return wins && tournament.status == "CLOSED" ? uppercased("You placed " + ordinalString(*place) + "!")
                                                 : "";
}

std::string TournamentCard::potText() const {
    if (tournament.rewardType == TournamentsMatchup::RewardType::noReward) return "";
    Decimal prizes = 0;
    // Tiers without an amount count as 0. Tiers of 50, 30 and 20 beside a potNetAmount of 50 give
    // 100; with no tiers at all, potNetAmount is what remains.
    for (const auto& tier : tournament.rewardStructure) prizes += tier.tierNetAmount.value_or(0);
    // What the lists call the pot is only its first prize.
    return moneyText(std::max(prizes, tournament.potNetAmount)) + " Pot Total";
}

View TournamentCard::body(Context&) const {
    constexpr std::size_t room = 5;
    // A copy, since it is cut to five while the tournament keeps its whole list.
    auto top = tournament.participants;
    top.resize(std::min(top.size(), room));
    // With a playerCount() of 7 and five shown, others is 2: the names end in othersText(2) and
    // the pictures in an item that has no user, just that number.
    const std::int64_t others = tournament.playerCount() - std::ssize(top);

    std::vector<ParticipantsCarouselItem> players;
    for (const auto& one : top)
        players.push_back({.user = {.id = one.id, .username = one.username, .avatarURL = one.avatarUrl}});
    if (others) players.push_back({.user = {}, .remainingAmount = others});

    const std::string placement = placementText();
    return MatchupCardFrame{
        .names = TournamentsMatchup::Participant::namesText(top) + (others ? ", " + othersText(others) : ""),
        .avatars = CorvaneAvatarHorizontalStack{.avatarSize = 50, .participants = players},
        .kind = localized("Tournament"),
        .kindColor = readable(CorvaneColor::corvaneTertiary, CorvaneColor::surface),
        .title = tournament.title,
        .leading = placement.empty() ? localized("SEE DETAILS") : placement,
        .trailing = placement.empty() ? potText() : "",
        .cornerRadius = 8,
        .status = CorvaneColor::corvaneTertiary};
}

static const Preview cards("Tournament cards", [] {
    using Tournament = TournamentsMatchup;
    Tournament open{.id = "1",
                    .title = "Home run derby of the riverside regulars and their friends",
                    .potNetAmount = 1234.5_decimal,
                    .rewardType = Tournament::RewardType::poolTournamentCashFixedReward};
    for (const char* name : {"ann", "Bob", "cleo", "dana", "Eli", "finn", "Gus"})
        open.participants.push_back({.id = name, .username = name});
    // Copied with all seven participants. The second takes the current user's id and place 2,
    // which matches the tier set below, and is still there when the list is cut to three.
    Tournament over = open;
    over.status = "CLOSED";
    over.participants[1].id = CorvaneUser::current().id;
    over.participants[1].place = 2;
    over.rewardStructure = {{.position = 2}};
    over.participants.resize(3);
    return previewScreen({TournamentCard{.tournament = open}, TournamentCard{.tournament = over}});
});

}  // namespace corvane
