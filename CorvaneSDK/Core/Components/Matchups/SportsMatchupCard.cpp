/*
 * Draws the card of a sports matchup as three parts without gaps: a header with both sides, the
 * terms in the middle and a strip along the bottom. The body wraps the matchup in a view model and
 * hands it down with the two sides, and the helper functions ask that model what applies at the
 * moment. They keep no state; only the countdown has some, which makes it redraw as time passes.
 * The strip is either a plain status, a button to accept, or the status as a button that opens the
 * creation of a similar matchup.
 */
#include "CorvaneSDK/Core/Components/Matchups/SportsMatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"
#include "CorvaneSDK/Core/Components/Sports/ProjectionOrSeasonAvgText.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Role = CorvaneColor;

constexpr double pictureSize = 75;
// So that a card keeps its height, and the reader of a list their place, when somebody takes the matchup.
constexpr double headerHeight = 87, statementHeight = 32;

// Long words shrink down to 0.7 of their size first, and only what still doesn't fit is cut off at
// the end.
View line(const std::string& words) {
    return text(words).lineLimit(1).minimumScale(0.7).truncation(Truncation::tail);
}

// Counts down for as long as it is seen.
struct RemainingTime : Component<RemainingTime> {
    std::shared_ptr<const CorvaneMatchup> matchup;

    View body(Context& context) const {
        auto ticks = context.state(0);
        // The value itself isn't used. Reading it ties the body to this state, so that each tick
        // builds the words anew from startsText().
        ticks();
        const std::string words = matchup->startsText();
        // Without words there is no row, and so no task that goes on ticking.
        if (words.empty()) return {};
        // The task raises the count after each sleep of 10 and ends when sleepFor gives false.
        return hstack({.spacing = 3},
                      {image("icon_expires").resizable().frame(12, 12), line(words).font(CorvaneFont::h8)})
            .task([ticks]() -> Async<> {
                while (co_await sleepFor(10)) ticks = ticks() + 1;
            });
    }
};

// --- The upper part: who plays, and when ---

View team(const CorvaneMatchupGroup& side) {
    const auto& backed = side.professionalTeamDetails;
    // The clear color still takes up the picture's frame, so the names keep their place between
    // the two sides.
    if (!backed) return Color::clear;
    return ProfessionalTeamAbbreviationView{.team = backed->team, .font = CorvaneFont::h24, .size = {65, 65}};
}

View player(const CorvaneMatchupGroup& side) {
    const auto& backed = side.professionalPlayerDetails;
    // A side that backs no player gets the same view without a URL, so what stands in for the
    // picture is left to PlayerHeadshotImage.
    return PlayerHeadshotImage{.headshotUrl = backed ? backed->player.headshotUrl : std::nullopt};
}

View versus() {
    View side = image("choose_side_icon").resizable().frame(19, 16);
    // One icon serves both ends; the right one is turned by 180 degrees.
    return hstack({.spacing = 8.5},
                  {side, image("vs_icon_2").resizable().frame(26.7, 16), side.rotation(180)});
}

// The countdown is asked for first, then the status of a running game while the matchup is open.
// Otherwise the place stays empty, and the header's minimum height makes up for it.
View when(const MatchupCardViewModel& model) {
    if (model.isOpenOrConfirmedBeforeStart()) return RemainingTime{.matchup = model.matchup};
    return model.isOpenAndLive() ? line(model.gameStatusText()).font(CorvaneFont::h8) : View();
}

View players(const CorvaneMatchup& matchup) {
    const auto name = [](const Found<CorvaneUser>& user, bool isOwn) {
        // A user who isn't found becomes a default one, because reading through an empty result
        // isn't allowed and the row needs something on both sides of the "vs".
        return CorvaneInteractiveUsername{.user = user ? *user : CorvaneUser(),
                                          .isFirstUserPerspective = isOwn,
                                          .overrideOpacity = 1,
                                          .font = CorvaneFont::h7}
            .lineLimit(1)
            .minimumScale(0.6);
    };
    return hstack({.spacing = 4}, {
                                      name(matchup.currentUser(), true),
                                      text("vs").font(CorvaneFont::h7).fixedSize(),
                                      name(matchup.opponentUser(), false),
                                  });
}

View header(const MatchupCardViewModel& model, const CorvaneMatchupGroup& own,
            const CorvaneMatchupGroup& other) {
    // Both functions have the same signature, so the choice is made once, by the player's own
    // side, and holds for both pictures.
    const auto picture = own.professionalTeamDetails ? team : player;
    return hstack({.alignment = VerticalAlignment::bottom, .spacing = 4},
                  {
                      picture(own).frame(pictureSize, pictureSize),
                      vstack({.spacing = 8}, {players(*model.matchup), versus(), when(model)})
                          .padding(Edge::vertical, 12)
                          .frame({.maxWidth = infinity, .minHeight = headerHeight}),
                      picture(other).frame(pictureSize, pictureSize),
                  })
        .padding(Edge::horizontal, 16)
        .foregroundColor(Role::onCorvanePrimary)
        .background(Role::corvanePrimary);
}

// --- The middle: whom they back, and what decides it ---

View backed(const MatchupCardViewModel& model, const CorvaneMatchupGroup& side) {
    const auto& player = side.professionalPlayerDetails;
    // Kept as a function because it reads through player, which is empty for a side that backs a
    // team. It may only be called after the check below.
    const auto form = [&] {
        return ProjectionOrSeasonAvgText{.player = player->player, .metric = player->metric}
            .font(CorvaneFont::h15)
            .foregroundColor(Role::onSurfaceVariant);
    };
    return vstack({.spacing = 3},
                  {
                      line(MatchupCardViewModel::label(side)).font(CorvaneFont::h5),
                      player && model.isNotClosedOrCancelled() ? form() : View(),
                  })
        .frame({.maxWidth = infinity});
}

View live(const MatchupCardViewModel& model, bool isInDetails) {
    const auto value = [&](MatchupSide side) {
        // Outside the details both figures keep the plain color. In the details the model may
        // color a side, and where it gives nothing the plain color applies again.
        const auto color = isInDetails ? model.figureColor(side) : std::nullopt;
        // A figure that is missing becomes empty text, which still fills its column and keeps the
        // live sign in the middle.
        return text(model.matchup->statText(side).value_or(""))
            .font(CorvaneFont::h7)
            .foregroundColor(color.value_or(Role::onSurface))
            .frame({.maxWidth = infinity});
    };
    return hstack({
        value(MatchupSide::currentUser),
        image("live").resizable().scaledToFit().frame(20, 14).foregroundColor(Role::liveGameGreen),
        value(MatchupSide::opponent),
    });
}

View prize(const MatchupCardViewModel& model, bool isInDetails) {
    // A reward from the creator goes before the prize text. In the details this returns an empty
    // view instead of falling through to that text, so the reward isn't told twice.
    if (const auto reward = model.matchup->creatorTenantReward())
        return isInDetails
                   ? View()
                   : RewardPill{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(*reward),
                                .size = RewardPillSize::small};
    const std::string words = model.prizeText();
    return words.empty() ? View() : line(words).font(CorvaneFont::h7);
}

View terms(const MatchupCardViewModel& model, const CorvaneMatchupGroup& own,
           const CorvaneMatchupGroup& other, bool isInDetails) {
    const bool isLive = model.isLive();
    const View content =
        vstack({.spacing = 10},
               {
                   hstack({.alignment = VerticalAlignment::top},
                          {
                              backed(model, own),
                              model.showsSpread()
                                  ? View(text(model.spreadText()).underline().font(CorvaneFont::h6))
                                  : View(),
                              backed(model, other),
                          }),
                   isLive ? live(model, isInDetails) : View(),
                   text(statement(*model.matchup))
                       .font(CorvaneFont::h5)
                       .lineLimit(2)
                       .minimumScale(0.7)
                       .frame({.minHeight = statementHeight}),
                   prize(model, isInDetails),
               })
            .textAlignment(TextAlignment::center)
            .padding(Edge::horizontal, 16)
            .padding(Edge::vertical, 14);
    return ContestCardPlayersDataContainer{.content = content};
}

// --- The lower edge: how it stands, and what to do ---

View sign(const std::string& picture, double size) {
    return image(picture).resizable().tinted().frame(size, size);
}

// The color of the words is derived from the ground, so a caller picks only the ground and the two
// stay matched.
View strip(const Views& content, const Role& ground) {
    return hstack(content)
        .font(CorvaneFont::h6)
        .padding(Edge::horizontal, 16)
        .apply(onBottomPanel, ground, corvaneForegroundColor(ground));
}

}  // namespace

View SportsMatchupCard::body(Context& context) const {
    // The matchup must be set by now, because the sides and the terms read through the pointer
    // without a check.
    const MatchupCardViewModel model{matchup};
    const auto stack = context.environment<NavigationStack>();
    // A side that nobody has begun yet stays blank.
    const auto side = [this](MatchupSide which) {
        return matchup->group(which).value_or(CorvaneMatchupGroup());
    };
    // value_or returns copies, and the helpers below take them by reference, so they are kept here
    // until the card is built.
    const CorvaneMatchupGroup own = side(MatchupSide::currentUser), other = side(MatchupSide::opponent);

    const auto standing = model.standingIconName();
    // This strip is the default. A button with a strip of its own replaces it when the matchup can
    // be accepted; when a similar one can be created, this same strip becomes the face of the
    // button. Accepting is asked first, so it wins if both apply.
    View action = strip({line(model.statusText()), spacer(), standing ? sign(*standing, 9) : View()},
                        model.standingColor());
    // At the other end the sign would be under the button that floats over a feed.
    if (model.canAccept())
        action = button(strip({line(localized("ACCEPT MATCHUP")), sign("checkMarkWhite", 25), spacer()},
                              Role::corvanePrimary),
                        accept);
    else if (model.canCreateSimilar())
        action = button(
            action, [=, this] { stack->present(Screen::createContest(platform::make<CACState>(*matchup))); });
    return vstack({.spacing = 0}, {header(model, own, other), terms(model, own, other, isInDetails),
                                   ContestCardBottomPanel{.content = action}});
}

}  // namespace corvane
