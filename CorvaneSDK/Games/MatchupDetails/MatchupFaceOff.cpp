/*
 * Draws who meets whom and what is at stake. MatchupFaceOff picks between two layouts: a card for
 * either side with the badge laid over the middle, or a single card when it is free for all. The
 * words about the sides come from GYPMatchupTexts, while taps go to the shared view model as flags
 * or a chosen id; nothing is sent from here. RewardOnTheLine shows a fixed reward, and
 * WinnerChoice lists the players so that one can be marked as the winner.
 */
#include "CorvaneSDK/Games/MatchupDetails/MatchupFaceOff.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Presentation/ThreeDotLoadingIndicator.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Role = CorvaneColor;
using Group = std::optional<CorvaneMatchupGroup>;

// Both sides take it as their minimum height, so a card with nobody on it doesn't shrink beside a
// full one.
constexpr double cardHeight = 260;

View card(const View& content) {
    const auto outline = roundedRectangle(20);
    return content.foregroundColor(Role::onSurface)
        .background(outline.fill(Role::surfaceDim))
        .overlay(outline.stroke(Role::onSurfaceBorder.opacity(0.15), 1));
}

// --- The stake ---

bool isFree(const std::optional<Decimal>& stake) {
    // No stake and a stake of 0 count alike, so a stake that isn't free has a value that can be
    // dereferenced.
    return stake.value_or(0).isZero();
}

// Light runs around it.
struct RewardBadge : Component<RewardBadge> {
    std::optional<Decimal> stake;
    std::string title;
    Action showPayout;

    // With a stake it shows a title and the amount, and a tap opens the payout; else it is a
    // smaller VS that takes no tap of its own.
    View body(Context& context) const {
        const auto turned = context.state(0.0);
        const bool isStaked = !isFree(stake);
        const Size size = isStaked ? Size{88, 74} : Size{67, 60};
        const auto outline = roundedRectangle(16);
        // Begins and ends with the same colour, so no seam shows where the circle closes.
        const Gradient light =
            angularGradient({Role::corvanePrimary, Role::corvaneSecondary, Role::corvanePrimary});
        // The square of light has to cover the badge at any angle. A badge of 88 by 74 measures
        // about 115 from corner to corner and gets 132; one of 67 by 60 measures about 90 and gets
        // 100.5.
        const double diagonal = size.width * 1.5;
        // The order matters: the light is turned first and masked afterwards, so the outline
        // stands still while the colours run along it. A turn of 360 ends where 0 began, so
        // repeating it doesn't jump.
        const View ring = View(light)
                              .frame(diagonal, diagonal)
                              .rotation(turned())
                              .frame(size.width, size.height)
                              .mask(outline.strokeBorder(Color::black, 3))
                              .animation(Animation::linear(10).repeating(false), turned())
                              .onAppear([=] { turned = 360; });
        const View words =
            isStaked
                ? vstack({.spacing = 4}, {text(title)
                                              .font(CorvaneFont::body(Weight::medium))
                                              .foregroundColor(Role::onBackgroundVariant),
                                          text(formattedMoney(*stake)).font(CorvaneFont::H5(Weight::medium))})
                : View(text("VS").font(CorvaneFont::H5(Weight::medium)));
        const View badge = words.lineLimit(1)
                               .minimumScale(0.5)
                               .padding(8)
                               .frame(size.width, size.height)
                               .foregroundColor(Role::onSurface)
                               .background(outline.fill(Role::surfaceDim))
                               .overlay(ring)
                               .shadow({.color = Role::surface.opacity(0.6), .radius = 10, .offset = {0, 4}});
        return isStaked ? badge.contentShape().onTap(showPayout) : badge;
    }
};

// --- A side ---

View avatar(const CorvaneUser& user, double size) {
    return CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}
        .frame(size, size)
        .overlay(circle().stroke(Role::onSurfaceBorder.opacity(0.08), 3));
}

// Needs at least two players, which side() makes sure of: the subtraction below is unsigned and
// would wrap with fewer. outwards is -1 on the left and 1 on the right; it mirrors the offsets, so
// the lead stands towards the outer edge on both cards.
View several(const GYPMatchupTexts& texts, const Group& group, double outwards) {
    constexpr double size = 70;
    const auto lead = texts.leadUser(group), mate = texts.teammate(group);
    if (!lead || !mate) return {};
    // Two players give 0, and both faces are shown. Four give 2, and the second circle counts
    // everybody but the lead: 2 + 1 = 3.
    const std::size_t more = group->participants.size() - 2;
    const View others = text(othersText(std::int64_t(more + 1)))
                            .font(CorvaneFont::H4)
                            .lineLimit(1)
                            .minimumScale(0.6)
                            .padding(6)
                            .frame(size, size)
                            .background(circle().fill(Role::surface))
                            .overlay(circle().stroke(Role::onSurfaceBorder.opacity(0.15), 1));
    return zstack({
                      avatar(*lead, size).offset(outwards * 20, -12),
                      (more > 0 ? others : avatar(*mate, size)).offset(outwards * -15, 13),
                  })
        .frame({.height = 100});
}

View side(const GYPMatchupTexts& texts, const Group& group, double outwards) {
    const std::size_t count = group ? group->participants.size() : 0;
    const bool isCanceled = texts.isCanceled();
    // With nobody there, a canceled matchup makes the dots invisible and doesn't leave them out,
    // so they keep their height of 100.
    const View figure = count == 0
                            ? ThreeDotLoadingIndicator{}.opacity(isCanceled ? 0 : 1).frame({.height = 100})
                        : count == 1 ? avatar(group->participants[0].user, 100)
                                     : several(texts, group, outwards);
    const Text names = count > 0 ? text(texts.memberNamesText(group)).font(CorvaneFont::body)
                                 : text(isCanceled ? "No one joined..." : "Waiting...")
                                       .font(CorvaneFont::bodySmall)
                                       .foregroundColor(Role::onSurfaceVariant);
    const View title = text(texts.teamName(group))
                           .font(CorvaneFont::bodySmall)
                           .lineLimit(1)
                           .minimumScale(0.7)
                           .truncation(Truncation::tail)
                           .foregroundColor(Role::onSurfaceVariant);
    return card(vstack({.spacing = 24},
                       {
                           title,
                           figure.offset(outwards * 13, 0),  // clear of the stake in the middle
                           names.lineLimit(1).minimumScale(0.7).truncation(Truncation::tail),
                       })
                    .padding(Edge::horizontal, 12)
                    .frame({.maxWidth = infinity, .minHeight = cardHeight}));
}

// --- Everybody for themselves ---

View everybody(const CorvaneMatchup& matchup, const View& badge) {
    constexpr std::size_t room = 6;
    const MatchupPlayers players = firstOfEachSide(matchup, room);
    const bool isForNothing = isFree(matchup.currentUserWager());
    return card(
        vstack({.spacing = 25},
               {
                   isForNothing ? View() : badge,
                   CorvaneAvatarHorizontalStack{.avatarSize = 48, .participants = players},
                   text(namesOf(players)).font(CorvaneFont::bodySmall).textAlignment(TextAlignment::center),
               })
            .padding(Edge::horizontal, 25)
            .padding(Edge::top, isForNothing ? 57 : 37)
            .padding(Edge::bottom, 37)
            .frame({.maxWidth = infinity}));
}

}  // namespace

// isHere starts out false, which puts the cards one screen width away; onAppear turns it true and
// the spring brings them in. On a screen 390 wide the left card starts at -390 and the right one
// at 390. The single card of a free for all comes from the right.
View MatchupFaceOff::body(Context& context) const {
    const auto isHere = context.state(false);
    const double away = isHere() ? 0 : screen().size().width;
    const CorvaneMatchup& matchup = texts.matchup;
    const View badge = RewardBadge{.stake = matchup.currentUserWager(),
                                   .title = texts.stakeTitle(),
                                   .showPayout = [this] { model->showPayoutDetails = true; }};
    // The badge is laid over the row and not over a card, so it fades in and grows in the middle
    // while the cards move in from both sides.
    const View sides = hstack({.spacing = 12},
                              {
                                  side(texts, matchup.currentUserGroup(), -1).offset(-away, 0),
                                  side(texts, matchup.opponentGroup(), 1).offset(away, 0),
                              })
                           .overlay(badge.opacity(isHere() ? 1 : 0).scale(isHere() ? 1.1 : 0.8))
                           .contentShape()
                           .onTap([this] { model->showTeamParticipants = true; });
    return (matchup.isFreeForAll() ? everybody(matchup, badge).offset(away, 0) : sides)
        .padding(Edge::horizontal, 16)
        .when(texts.isCanceled(), [](const View& sides) { return sides.apply(faded, 0.5); })
        .animation(Animation::spring(0.6, 0.7), isHere())
        .onAppear([=] { isHere = true; });
}

View RewardOnTheLine::body(Context&) const {
    const View line = CorvaneDivider{};
    const View pill = RewardPill{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(reward),
                                 .backgroundColor = Role::surfaceDim,
                                 .size = RewardPillSize::large};
    return vstack(
               {.spacing = 25},
               {
                   hstack({.spacing = 16},
                          {line,
                           text("REWARD ON THE LINE").font(CorvaneFont::caption(Weight::medium)).fixedSize(),
                           line}),
                   pill,
               })
        .padding(Edge::horizontal, 16);
}

View WinnerChoice::body(Context&) const {
    const auto row = [this](const CorvaneMatchupGroup& group) {
        const bool isChosen = model->ffaSelectedWinningTeam() == group.id;
        const View ring = circle()
                              .fill(isChosen ? Role::corvanePrimary.color() : Color::clear)
                              .overlay(circle().stroke(Role::onBackgroundVariant, 1))
                              .frame(20, 20);
        // A tap stores the group's id, and the ring is filled where the id matches, so a new
        // choice replaces the last. The action takes a copy of the id, as it outlives the call
        // that was given the group.
        return button(
            vstack({.spacing = 16},
                   {
                       hstack({text(group.participantNames(true)).font(CorvaneFont::body), spacer(), ring}),
                       CorvaneDivider{},
                   })
                .padding(Edge::bottom, 16)
                .contentShape(),
            [=, this, id = group.id] { model->ffaSelectedWinningTeam = id; });
    };
    // Sides without players are left out, so a place nobody has taken can't be picked as the
    // winner. The rows are told apart by group id.
    std::vector<CorvaneMatchupGroup> players;
    for (const auto& group : texts.matchup.participantGroups)
        if (!group.participants.empty()) players.push_back(group);
    return lazyVStack({.spacing = 0}, {forEach(players, &CorvaneMatchupGroup::id, row)})
        .padding(Edge::horizontal, 15);
}

}  // namespace corvane
