/*
 * Offers a game that has been played once more, with the same players and stake. The body is one
 * column rebuilt from the view model: the name of the game, the players, the stake and the
 * buttons. A tap on the rematch button goes to the model, which creates the matchup and then
 * invites the former players; when areInvited turns true, the sheet hands the new id to done. If
 * only the inviting fails, the buttons change to a retry and a way on without it. The previews at
 * the end build former matchups by hand and set such states directly.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPRematchSheet.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPRematchSheetViewModel>;

View players(const CorvaneMatchup& former) {
    constexpr std::size_t room = 6;
    const MatchupPlayers shown = playersOfAllSides(former, room);
    return vstack({.spacing = 12}, {
                                       CorvaneAvatarHorizontalStack{.avatarSize = 60, .participants = shown},
                                       text(namesOf(shown)).font(CorvaneFont::bodySmall(Weight::medium)),
                                   });
}

// Takes one of two forms, depending on whether the creator of the former matchup had put up a
// reward. Without one it is plain text: a buy-in of 0 says that nobody puts up anything, a buy-in
// of 5 names that price.
View stake(const Model& model) {
    if (!model->isForReward()) {
        const std::string price = formattedMoney(model->buyIn());
        return text((model->buyIn().isZero() ? "Nobody puts up anything."
                                             : "Everybody puts up " + price + ".") +
                    " The others are asked to join.")
            .font(CorvaneFont::body);
    }
    const auto choice = [=] {
        return RewardPill{.selectedReward = model->selectedReward,
                          .availableRewards = model->rewards(),
                          .backgroundColor = CorvaneColor::surface,
                          .state = RewardPill::State::selecting};
    };
    return vstack(
        {.spacing = 10},
        {
            text("THE WINNER GETS").font(CorvaneFont::caption(Weight::medium)),
            LoadedView{
                .of = model->rewards,
                .empty = text("There are no rewards to play for at the moment.").font(CorvaneFont::bodySmall),
                .margin = 0,
                .content = choice},
        });
}

// createdMatchupId decides which buttons are shown. Once it is set the rematch button is gone,
// since another tap must not create a second matchup; what remains is to send the invitations
// again or to go on to the matchup without them.
View answers(const Model& model, const Closure<void(const std::string&)>& done) {
    if (const auto& id = model->createdMatchupId())
        return vstack(
            {.spacing = 16},
            {
                ErrorBannerView{
                    .text = "Your rematch is waiting for players, but the invitations couldn't be sent. " +
                            model->inviting.errorMessage().value_or("")},
                button("Try Again", [=] { model->inviteFormerPlayers(); })
                    .buttonStyle(CorvaneButtonStyle::primaryBold),
                button("Show the Matchup", [=, id = *id] { done(id); })
                    .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
            });
    const Decimal buyIn = model->buyIn();
    const std::string title = buyIn.isZero() ? "REMATCH" : "REMATCH FOR " + formattedMoney(buyIn);
    // For a reward the button waits until one is chosen. rematchTapped checks the same condition
    // again, so the two have to change together.
    return button(title, [=] { model->rematchTapped(); })
        .buttonStyle(CorvaneButtonStyle::primaryBold)
        .disabled(model->isForReward() && !model->selectedReward())
        .apply(agreesTo, title);
}

}  // namespace

View GYPRematchSheet::body(Context& context) const {
    // A supplied model comes first, which is how the previews show prepared states; else the
    // context owns one made from former, so its state outlasts a single run of body.
    const Model model = viewModel ? viewModel : context.owned<GYPRematchSheetViewModel>(former);
    model->listener.isOn(context.owned<MoneyScreen>());
    // Creating and inviting are separate submissions, one after the other, so the overlay has to
    // watch both to cover the whole way.
    const bool isUnderWay = model->creating.isLoading() || model->inviting.isLoading();
    const auto& extension = model->former.recreationGameExtension;
    return vstack({.spacing = 24},
                  {
                      text(extension ? extension->game.name : "").font(CorvaneFont::sectionHeader),
                      players(model->former),
                      stake(model),
                      answers(model, done),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::vertical, 30)
        .frame({.maxWidth = infinity})
        .apply(moneyOverlayWhile, isUnderWay, "Creating Matchup...")
        .apply(AlertOverlayPopup{.alert = model->alertOverlay})
        .apply(ComesFirst{model->firstStep})
        .onChange(model->areInvited(), [=, this](bool areInvited) {
            // The id can be dereferenced here, because the model sets areInvited only after it has
            // found createdMatchupId set and shared that matchup.
            if (areInvited) done(*model->createdMatchupId());
        });
}

// --- Previews ---

namespace {

// Makes a closed game from lists of names, one list for each side. An empty name stands for the
// signed-in player. More than two lists make it free for all: ann, the player and Maximilian on
// three sides are, ann against the player is not.
CorvaneMatchup played(const Decimal& stake, const std::vector<std::vector<std::string>>& sides) {
    CorvaneMatchup matchup{
        .id = "1",
        .creatorId = "ann",
        .status = CorvaneMatchupStatus::closed,
        .subtype = sides.size() > 2 ? CorvaneMatchupSubtype::freeForAll : CorvaneMatchupSubtype::groupVsGroup,
        .type = CorvaneMatchupType::recreationalGame};
    for (const auto& names : sides) {
        // Counts the sides before this one is added, so the ids run 0, 1, 2 and stay distinct.
        CorvaneMatchupGroup side{.id = std::to_string(matchup.participantGroups.size())};
        for (const auto& name : names)
            side.participants.push_back(
                {.user = name.empty() ? CorvaneUser::current() : CorvaneUser{.id = name, .username = name}});
        matchup.participantGroups.push_back(side);
    }
    matchup.recreationGameExtension = {
        .gameId = "1", .buyInAmount = stake, .game = {.id = "1", .name = "Ping-pong"}};
    return matchup;
}

View preview(const CorvaneMatchup& former,
             const std::function<void(GYPRematchSheetViewModel&)>& arrange = {}) {
    const auto model = make<GYPRematchSheetViewModel>(former);
    if (arrange) arrange(*model);
    const auto sheet = [=] { return GYPRematchSheet{.former = former, .viewModel = model, .done = {}}; };
    return previewScreen({})
        .apply(CorvaneSheet{.isPresented = Binding<bool>::constant(true), .contentView = sheet})
        .environment(make<NavigationStack>());
}

const Preview forMoney("Rematch", [] { return preview(played(5, {{"ann"}, {""}})); });
// Eight players, two more than the room of six that players() allows for.
const Preview manyPlayers("Rematch, of many", [] {
    return preview(played(12.5_decimal, {{"ann", "Maximilian", "bob", "cleo"}, {"", "dana", "eli", "finn"}}));
});
const Preview forNothing("Rematch, for nothing",
                         [] { return preview(played(0, {{"ann"}, {""}, {"Maximilian"}})); });
const Preview forReward("Rematch, for a reward", [] {
    CorvaneMatchup former = played(0, {{"ann"}, {""}});
    const CorvaneReward lemonade{
        .rewardId = "1", .title = "A jug of lemonade", .descriptor = "For the whole dugout", .iconUrl = ""};
    // The reward goes to ann, whom played() names as creator, because the model asks for the
    // creator's reward to decide what is at stake.
    former.participantGroups[0].participants[0].tenantReward = lemonade;
    return preview(former, [&](auto& model) {
        model.rewards.stop() = {lemonade};
        model.rewards.isLoading = false;
    });
});
const Preview creating("Rematch, on its way", [] {
    return preview(played(5, {{"ann"}, {""}}), [](auto& model) { model.creating.isLoading = true; });
});
const Preview untold("Rematch, others not told", [] {
    return preview(played(5, {{"ann"}, {""}}), [](auto& model) {
        // An id together with an error message leads answers() into its retry branch.
        model.createdMatchupId = "2";
        model.inviting.errorMessage = "Please try again, or invite them yourself.";
    });
});

}  // namespace

}  // namespace corvane
