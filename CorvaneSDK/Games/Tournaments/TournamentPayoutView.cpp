/*
 * Shows what each place in a tournament wins, first as a table, then as an explanation with the
 * fee and the same tiers. Both views hold their own copy of the tournament, keep no state and
 * build their rows from rewardStructure. Each tier words its amount by the tournament's reward
 * type, while placeText names the places for both. The previews at the end draw them from one
 * shared example.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentPayoutView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Games/Tournaments/LearnMore.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

using Tier = TournamentsMatchup::RewardStructure;

// A tier may come without a position; its text is then empty and its row still shows the amount.
static std::string placeText(const Tier& tier) {
    return tier.position ? ordinalString(tier.position->toInteger()) : "";
}

View TournamentPayoutView::body(Context&) const {
    const auto outline = roundedRectangle(24);
    auto row = [this](const Tier& tier) {
        // The image needs a number even where placeText has nothing to say, so a tier without a
        // position asks medalImageName for place 0.
        const int64_t place = tier.position.value_or(0).toInteger();
        return hstack({.spacing = 12},
                      {
                          image(tournament.medalImageName(place)).resizable().scaledToFit().frame(24, 24),
                          text(placeText(tier)).foregroundColor(CorvaneColor::onSurfaceVariant),
                          spacer(),
                          text(tier.valueText(tournament.rewardType)).font(CorvaneFont::body(Weight::medium)),
                      });
    };
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 16},
                  {
                      text("Payout").font(CorvaneFont::sectionHeader),
                      vstack({.spacing = 24}, {forEach(tournament.rewardStructure, row)})
                          .font(CorvaneFont::body)
                          .padding(24)
                          .foregroundColor(CorvaneColor::onSurface)
                          .background(outline.fill(CorvaneColor::surface)),
                      learnMore("Payout structure, fees, and ties. ", action),
                  })
        .frame({.maxWidth = infinity, .alignment = Alignment::leading});
}

// --- The explanation ---

// "12.5% of Total Pot" or "$5.00"
static std::string feeText(const TournamentsMatchup& tournament) {
    // Only the percentage type reads the fee as a share of the pot; every other type reads the
    // same number as money.
    if (tournament.rewardType != TournamentsMatchup::RewardType::poolTournamentCashPercentageReward)
        return moneyText(tournament.fee);
    // A whole number gets a decimal: "10" has no point and becomes "10.0", while "12.5" stays as
    // it is.
    const std::string percent = tournament.fee.toString();
    return percent + (percent.find('.') == std::string::npos ? ".0" : "") + "% of Total Pot";
}

View TournamentPayoutDetails::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    // Shared by the fee and the tiers, so that both keep the same layout and weight.
    auto row = [](const Text& name, const std::string& value) {
        return hstack({name, spacer(), text(value)}).font(CorvaneFont::body(Weight::medium));
    };
    auto tier = [=, this](const Tier& tier) {
        return row(text(placeText(tier)), tier.valueText(tournament.rewardType));
    };
    // Only the second line takes the tap. It runs action and doesn't close the sheet, as dismiss
    // is tied to the button below.
    const View explanation =
        vstack({.spacing = 8},
               {
                   text("Winners will be determined when the tournament ends, and payouts will "
                        "be calculated based on final rankings of all players. Payout amounts "
                        "are calculated from the pot after deducting the tournament fee.\n\n"
                        "Winners and payout amounts may change in the event of a tie.")
                       .font(CorvaneFont::bodySmall),
                   text("See how we handle ties.")
                       .underline()
                       .font(CorvaneFont::bodySmall(Weight::bold))
                       .contentShape()
                       .onTap(action),
               })
            .textAlignment(TextAlignment::center);
    const View tiers = vstack({.spacing = 10}, {
                                                   row(text("Tournament fee"), feeText(tournament)),
                                                   forEach(tournament.rewardStructure, tier),
                                               });
    const View divider = CorvaneDivider{.color = CorvaneColor::onBackgroundInverse.opacity(0.3)};
    // Title and button stay outside the scroll view, so a long list of tiers scrolls between them
    // and the button remains in reach.
    return vstack({.spacing = 20},
                  {
                      text("ABOUT THE PAYOUT").font(CorvaneFont::sectionHeader),
                      scrollView({.hugs = true}, vstack({.spacing = 20}, {explanation, divider, tiers})),
                      button("Got It", dismiss)
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .apply(wayOn)
                          .padding(Edge::top, 8),
                  })
        .padding(24)
        .foregroundColor(CorvaneColor::onBackgroundInverse);
}

// The numbers agree for a percentage reward: 50, 30 and 20 make 100, and the net amounts are those
// shares of 2500, so 50% gives 1250. Whoever changes one has to adjust the others.
static TournamentsMatchup example(TournamentsMatchup::RewardType type) {
    return {.id = "1",
            .title = "Derby",
            .fee = 10,
            .rewardStructure = {{.id = "1", .position = 1, .value = 50, .tierNetAmount = 1250},
                                {.id = "2", .position = 2, .value = 30, .tierNetAmount = 750},
                                {.id = "3", .position = 3, .value = 20, .tierNetAmount = 500}},
            .rewardType = type};
}
static const Preview table("Tournament payout", [] {
    using enum TournamentsMatchup::RewardType;
    Views tables;
    for (auto type : {poolTournamentCashFixedReward, poolTournamentCashPercentageReward})
        tables.push_back(TournamentPayoutView{.tournament = example(type), .action = [] {}});
    return previewScreen(tables);
});
static const Preview explained("About the payout", [] {
    const auto type = TournamentsMatchup::RewardType::poolTournamentCashPercentageReward;
    // The body sets a foreground colour but paints no background of its own, so the preview has to
    // bring the matching one.
    return TournamentPayoutDetails{.tournament = example(type), .action = [] {}}.background(
        View(CorvaneColor::backgroundInverse));
});

}  // namespace corvane
