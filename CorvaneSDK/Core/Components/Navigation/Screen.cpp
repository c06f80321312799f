#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

// Places whose feature isn't there yet. When it comes, its definition moves beside the screen that it opens.

namespace {

struct NotYet : Component<NotYet> {
    std::string id;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        auto back = [=] { stack->presentedView() ? stack->dismissPresented() : stack->pop(); };
        return CorvaneNavigationView{.leading = NavBackButton{.action = back},
                                     .title = NavText{.text = id},
                                     .content = text("Not yet").frame({.maxHeight = infinity})};
    }
};

Screen notYet(const std::string& id) {
    return {id, NotYet{.id = id}};
}

}  // namespace

Screen Screen::contactUs() {
    return notYet("contactUs");
}

Screen Screen::customerSupportTicket(const CustomerSupportRequest&) {
    return notYet("customerSupportSingleRequestView");
}

Screen Screen::idComplyView() {
    return notYet("idComplyView");
}

Screen Screen::idVerification(CorvaneIDVerificationProcedure, const Closure<void(bool verified)>&) {
    return notYet("idVerification");
}

Screen Screen::idDetails(const std::shared_ptr<NavigationStack>&, CorvaneIDVerificationProcedure) {
    return notYet("idDetails");
}

Screen Screen::addFunds() {
    return notYet("addFunds");
}

Screen Screen::withdrawalFunds() {
    return notYet("withdrawalFunds");
}

Screen Screen::addCard(AddCreditCardViewCardType) {
    return notYet("addCard");
}

Screen Screen::achInformation() {
    return notYet("achInformation");
}

Screen Screen::paymentMethods() {
    return notYet("paymentMethods");
}

Screen Screen::ssnForm(const Closure<void(SSNFormViewState)>&) {
    return notYet("ssnForm");
}

Screen Screen::notifications() {
    return notYet("notifications");
}

Screen Screen::myContests() {
    return notYet("myContests");
}

Screen Screen::contestDetails(const std::string& contestId) {
    return notYet("contestDetails" + contestId);
}

Screen Screen::createContest(const std::shared_ptr<CACState>&) {
    return notYet("createContest");
}

Screen Screen::profile() {
    return notYet("profile");
}

Screen Screen::transactionHistory() {
    return notYet("transactionHistory");
}

Screen Screen::viewAllContests(ViewAllMatchupsOption) {
    return notYet("viewAllContests");
}

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>&, const std::optional<std::string>&) {
    return notYet("gypCreateContest");
}

Screen Screen::gypContestDetails(const std::string& contestId) {
    return notYet("gypContestDetails" + contestId);
}

Screen Screen::gypAcceptMatchup(const GamesMatchup&) {
    return notYet("gypAcceptMatchup");
}

Screen Screen::headToHeadStats(const CorvaneUser&) {
    return notYet("headToHeadStats");
}

Screen Screen::responsibleGaming() {
    return notYet("responsibleGaming");
}

Screen Screen::otherWithdrawalMethods() {
    return notYet("otherWithdrawalMethods");
}

Screen Screen::welcome(const Action&, bool) {
    return notYet("welcome");
}

Screen Screen::tournamentLanding(const std::optional<std::string>&) {
    return notYet("tournamentsLanding");
}

Screen Screen::tournamentDetail(const std::string&, bool, const TournamentUpdated&) {
    return notYet("tournamentDetail");
}

Screen Screen::tournamentDetail(const TournamentsMatchup&, bool, const TournamentUpdated&) {
    return notYet("tournamentDetail");
}

}  // namespace corvane
