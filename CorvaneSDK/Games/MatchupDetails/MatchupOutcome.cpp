/*
 * Builds the closing view of a matchup: a card or banner that tells the result, with a table of
 * the game's figures below it. MatchupOutcome picks between a card for the winner of a
 * free-for-all and one for the current user's own result, and both go through outcomeCard and
 * reward. CancelledMatchup puts a plain banner in the card's place and shares the table, summary.
 * The wording, amounts and colours come mainly from texts, and the model is needed only for
 * redeeming a reward.
 */
#include "CorvaneSDK/Games/MatchupDetails/MatchupOutcome.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Role = CorvaneColor;

// --- What was won ---

View prize(const View& icon, const std::string& words, const View& trailing = {}) {
    // The spacer comes in only with a trailing view, which it pushes to the far edge. Without one
    // the row stays as wide as the icon and the words.
    return hstack({.spacing = 12}, {icon, text(words).font(CorvaneFont::body(Weight::medium)),
                                    trailing ? spacer(0) : View(), trailing})
        .padding(12)
        .background(roundedRectangle(16).fill(Role::surface.opacity(0.5)));
}

View reward(const std::shared_ptr<GYPMatchupDetailsViewModel>& model, const GYPMatchupTexts& texts,
            const std::string& amountText) {
    const View money = image("icon_money").resizable().frame(40, 40).clipShape(roundedRectangle(8));
    const auto reward = texts.matchup.creatorTenantReward();
    // Without a reward from the creator's tenant the prize is money, and an empty amount means
    // there is nothing to show. Where there is such a reward, amountText is not used at all.
    if (!reward) return amountText.empty() ? View() : prize(money, amountText);
    // Only a participant who has won sees the tenant's reward. Losers and onlookers get an empty
    // View rather than the money line.
    if (texts.currentUserWinState() != WinState::win || !texts.matchup.isCurrentUserParticipant()) return {};
    const View icon = CorvaneAsyncImage{.url = reward->iconUrl,
                                        .placeholder = assetPlaceholder("poweredByCorvaneBoltFilled")}
                          .frame(61, 61)
                          .clipShape(roundedRectangle(10));
    // This is only a label drawn like a button. The whole prize row around it is what takes the
    // tap.
    const View redeem = text("REDEEM")
                            .font(CorvaneFont::bodySmall(Weight::medium))
                            .fixedSize()
                            .padding(Edge::horizontal, 13)
                            .padding(Edge::vertical, 9.5)
                            .overlay(capsule().stroke(Role::onSurface, 1));
    return button(prize(icon, texts.rewardText(), redeem), [model] { model->redeemReward(); })
        .apply(agreesTo, model->claims());
}

View outcomeCard(const Gradient& ground, const View& picture, const std::string& title,
                 const std::string& comment, const View& reward) {
    // Both kinds of result share this layout. The title is held to one line: it shrinks to half
    // its size at the least, and is then cut in the middle, so that the beginning and end of a
    // long name stay readable. The title and comment are localized here, so callers pass them as
    // they are.
    return vstack({.spacing = 0},
                  {
                      picture.padding(Edge::top, 40).padding(Edge::bottom, 20),
                      text(localized(title))
                          .font(CorvaneFont::headline)
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .truncation(Truncation::middle)
                          .padding(Edge::bottom, 16),
                      text(localized(comment)).font(CorvaneFont::body),
                      reward.padding(Edge::top, 26),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, 20)
        .padding(Edge::bottom, 44)
        .frame({.maxWidth = infinity})
        .foregroundColor(Role::onSurface)
        .background(roundedRectangle(20).fill(ground));
}

// --- The figures ---

View row(const Text& label, const std::string& value) {
    // Each row brings its own divider below it, so rows can be stacked without anything between
    // them. A long value wraps against the trailing edge, and the label stays level with its first
    // line.
    return vstack({.spacing = 8}, {
                                      hstack({.alignment = VerticalAlignment::top, .spacing = 16},
                                             {
                                                 label.font(CorvaneFont::body(Weight::medium)),
                                                 spacer(0),
                                                 text(value)
                                                     .font(CorvaneFont::body)
                                                     .textAlignment(TextAlignment::trailing)
                                                     .foregroundColor(Role::onBackgroundVariant),
                                             })
                                          .padding(Edge::vertical, 4),
                                      CorvaneDivider{},
                                  });
}

View summary(const GYPMatchupTexts& texts) {
    // The limit handed to firstOfEachSide, so that a large free-for-all doesn't fill the table
    // with names.
    constexpr std::size_t mostPlayers = 6;
    const CorvaneMatchup& matchup = texts.matchup;
    const auto& extension = matchup.recreationGameExtension;
    const auto team = [&](MatchupSide side, const char* otherwise) {
        // The fallback name serves twice: when the side has no group yet, and when its group has
        // no name. An opponent side without a group is thus listed as "Team 2".
        const auto group = matchup.group(side);
        return row(text(group ? group->nameOr(otherwise) : std::string(otherwise)),
                   matchup.participantNames(side, true));
    };
    // Only group against group gets a row for each team. The other subtypes put their players
    // together in one row.
    const View players =
        matchup.subtype == CorvaneMatchupSubtype::groupVsGroup
            ? group({team(MatchupSide::currentUser, "Team 1"), team(MatchupSide::opponent, "Team 2")})
            : row(text("Players"), namesOf(firstOfEachSide(matchup, mostPlayers)));
    // A matchup without a game extension keeps its Game row with an empty value, so the table has
    // the same rows in the same order.
    return vstack({.spacing = 8}, {
                                      row(text("Game"), extension ? extension->game.name : ""),
                                      row(text("Winner"), texts.winnerName()),
                                      players,
                                      row(text("Date"), DateFormatter::monthDayYearText(matchup.createdAt)),
                                  });
}

}  // namespace

View MatchupOutcome::body(Context&) const {
    const auto winner = texts.winningUser();
    // The winner is part of the test because the first card dereferences it. A free-for-all
    // without a known winner therefore falls through to the card for the player's own result.
    const bool isFreeForAll = texts.matchup.isFreeForAll() && winner;
    // The second card uses resultLabel as the name of its picture, so each label needs an image of
    // the same name. Only the chosen branch is evaluated, and with it only one call to reward.
    const View result =
        isFreeForAll
            ? outcomeCard(linearGradient({Role::winnerGradientTop, Role::winnerGradientBottom},
                                         UnitPoint::topLeading, UnitPoint::bottomTrailing),
                          CorvaneUserAvatar{.user = *winner, .gradientPlaceholder = true}.frame(145, 145),
                          texts.winnerTitle(), texts.rematchText(),
                          reward(model, texts, texts.winnerAmountText()))
            : outcomeCard(texts.resultGradient(),
                          image(texts.resultLabel()).resizable().scaledToFit().frame(180, 180),
                          texts.resultTitle(), texts.groupRematchText(),
                          reward(model, texts, texts.amountResultText()));
    return vstack({.spacing = 24}, {result, summary(texts)})
        .padding(Edge::horizontal, 16)
        .padding(Edge::vertical, 24);
}

View CancelledMatchup::body(Context&) const {
    // An empty refund text means there is nothing to tell, and the second line of the banner is
    // then left out.
    const std::string refund = texts.refundText();
    const View words = vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                              {
                                  text(texts.cancelledText()).font(CorvaneFont::body(Weight::medium)),
                                  refund.empty() ? View() : text(refund).font(CorvaneFont::bodySmall),
                              });
    // The closing spacer takes up the spare width, which keeps the picture and words at the
    // leading edge and stretches the coloured ground across the row.
    const View banner = hstack({.spacing = 12},
                               {
                                   image("cancelled").resizable().frame(38, 38),
                                   words,
                                   spacer(0),
                               })
                            .padding(Edge::vertical, 8)
                            .padding(Edge::horizontal, 10)
                            .foregroundColor(Role::onSurface)
                            .background(roundedRectangle(12).fill(Role::surfaceBright));
    return vstack({.spacing = 24}, {banner, summary(texts)}).padding(Edge::horizontal, 16);
}

}  // namespace corvane
