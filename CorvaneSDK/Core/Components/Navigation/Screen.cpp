/*
 * Defines places that open a placeholder: each function hands an id and a title to notYet, which
 * wraps a NotYet view in a Screen. The stack compares the ids, so they decide whether a push opens
 * something new or goes back to a screen that is open already; the title is only shown. NotYet
 * finds out from the stack in the environment how it can be left. Parameters without a name have
 * no effect on the result.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ViewWords.hpp"

namespace corvane {

// Places whose feature isn't there yet. When it comes, its definition moves beside the screen that it opens.

namespace {

// The unnamed namespace keeps this type apart from one of the same name in another source file.
struct NotYet : Component<NotYet> {
    std::string name;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        auto dismiss = context.environment<DismissAction>();
        // A Screen doesn't know how it was opened, so the stack is asked. With screens pushed and
        // nothing in front of them, the button pops; if something is presented, or nothing is
        // pushed, it calls the DismissAction instead.
        const bool wasPushed = stack->currentView() && !stack->presentedView();
        View leave = wasPushed ? View(NavBackButton{.action = [=] { stack->pop(); }})
                               : View(NavCloseButton{.action = [=] { dismiss(); }});
        View news = vstack({.spacing = 12},
                           {
                               image("corvane_icon_purple").resizable().scaledToFit().frame(72, 72),
                               text(name).font(CorvaneFont::H3(Weight::bold)),
                               text("This screen isn't there yet.")
                                   .font(CorvaneFont::bodySmall)
                                   .foregroundColor(CorvaneColor::onBackgroundVariant),
                           })
                        .textAlignment(TextAlignment::center)
                        .padding(Edge::horizontal, corvaneHorizontal);
        return CorvaneNavigationView{.leading = leave, .content = news.frame({.maxHeight = infinity})}
            .foregroundColor(CorvaneColor::onBackground)
            .apply(floodlit, CorvaneColor::background, CorvaneColor::corvanePrimary);
    }
};

// allowsSwipeBack keeps its default of true, so a pushed placeholder can be left by a swipe as
// well as by its button.
Screen notYet(const std::string& id, const std::string& name) {
    return {id, NotYet{.name = name}};
}

// One place is enough here, since the others differ only in id and title. The empty stack is
// needed because body uses it without a check.
const Preview preview("Screen to come",
                      [] { return Screen::addFunds().view.environment(make<NavigationStack>()); });

}  // namespace

Screen Screen::contactUs() {
    return notYet("contactUs", "Contact us");
}

// The id isn't the function's name: popTo has to be given customerSupportSingleRequestView. The
// request isn't part of it.
Screen Screen::customerSupportTicket(const CustomerSupportRequest&) {
    return notYet("customerSupportSingleRequestView", "Support ticket");
}

Screen Screen::idComplyView() {
    return notYet("idComplyView", "Identity check");
}

Screen Screen::idVerification(CorvaneIDVerificationProcedure, const Closure<void(bool verified)>&) {
    return notYet("idVerification", "Verify identity");
}

Screen Screen::idDetails(const std::shared_ptr<NavigationStack>&, CorvaneIDVerificationProcedure) {
    return notYet("idDetails", "Identity details");
}

Screen Screen::addFunds() {
    return notYet("addFunds", "Add funds");
}

Screen Screen::withdrawalFunds() {
    return notYet("withdrawalFunds", "Withdraw funds");
}

Screen Screen::addCard(AddCreditCardViewCardType) {
    return notYet("addCard", "Add card");
}

Screen Screen::achInformation() {
    return notYet("achInformation", "Bank account");
}

Screen Screen::paymentMethods() {
    return notYet("paymentMethods", "Payment methods");
}

Screen Screen::ssnForm(const Closure<void(SSNFormViewState)>&) {
    return notYet("ssnForm", "Social security number");
}

Screen Screen::notifications() {
    return notYet("notifications", "Notifications");
}

Screen Screen::myContests() {
    return notYet("myContests", "My matchups");
}

// The contest is part of the id: "42" gives contestDetails42. Details of two contests can
// therefore be on the stack together, while pushing the same contest again goes back to the screen
// that is there.
Screen Screen::contestDetails(const std::string& contestId) {
    return notYet("contestDetails" + contestId, "Matchup details");
}

// Shows the same title as createSportsMatchup, but under another id, so the stack takes them for
// two places.
Screen Screen::createContest(const std::shared_ptr<CACState>&) {
    return notYet("createContest", "Create sports matchup");
}

Screen Screen::profile() {
    return notYet("profile", "Profile");
}

Screen Screen::transactionHistory() {
    return notYet("transactionHistory", "Transaction history");
}

Screen Screen::viewAllContests(ViewAllMatchupsOption) {
    return notYet("viewAllContests", "All matchups");
}

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>&, const std::optional<std::string>&) {
    return notYet("gypCreateContest", "Create games matchup");
}

// The longer prefix keeps these apart from contestDetails: for "42" the ids are
// gypContestDetails42 and contestDetails42.
Screen Screen::gypContestDetails(const std::string& contestId) {
    return notYet("gypContestDetails" + contestId, "Matchup details");
}

Screen Screen::gypAcceptMatchup(const GamesMatchup&) {
    return notYet("gypAcceptMatchup", "Accept matchup");
}

Screen Screen::headToHeadStats(const CorvaneUser&) {
    return notYet("headToHeadStats", "Head-to-head stats");
}

Screen Screen::responsibleGaming() {
    return notYet("responsibleGaming", "Responsible gaming");
}

Screen Screen::otherWithdrawalMethods() {
    return notYet("otherWithdrawalMethods", "Withdrawal methods");
}

// The id has an s that the function's name lacks, so popTo needs tournamentsLanding.
Screen Screen::tournamentLanding(const std::optional<std::string>&) {
    return notYet("tournamentsLanding", "Tournaments");
}

// Both overloads give the same id whatever tournament they get, so to the stack they are one
// place.
Screen Screen::tournamentDetail(const std::string&, bool, const TournamentUpdated&) {
    return notYet("tournamentDetail", "Tournament details");
}

Screen Screen::tournamentDetail(const TournamentsMatchup&, bool, const TournamentUpdated&) {
    return notYet("tournamentDetail", "Tournament details");
}

Screen Screen::home() {
    return notYet("home", "Home");
}

// The title is that of gypCreateContest, the id is not, so the two count as different places.
Screen Screen::createGamesMatchup(const std::optional<std::string>&, const std::optional<std::string>&) {
    return notYet("createGamesMatchup", "Create games matchup");
}

Screen Screen::createSportsMatchup() {
    return notYet("createSportsMatchup", "Create sports matchup");
}

Screen Screen::matchupDetails(const std::string&) {
    return notYet("matchupDetails", "Matchup details");
}

Screen Screen::confirmGame(const std::string&, const Closure<void(const std::string&)>&) {
    return notYet("confirmGame", "Confirm game");
}

}  // namespace corvane
