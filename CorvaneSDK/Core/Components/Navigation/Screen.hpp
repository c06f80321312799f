#pragma once

#include <memory>
#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/CorvaneIDVerificationProcedure.hpp"
#include "Platform/UI/View.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

class CACState;
class GYPState;
class NavigationStack;
struct CorvaneFlow;
struct CorvaneUser;
struct CustomerSupportRequest;
struct GamesMatchup;
struct TournamentsMatchup;
enum class AddCreditCardViewCardType;
enum class SSNFormViewState;
enum class ViewAllMatchupsOption;

// A place that any screen can open without knowing the feature behind it:
//
//     stack->present(Screen::addFunds());
//
// Each feature defines its own places beside the screens they show.
struct Screen {
    std::string id = {};  // two with the same id are the same place
    View view;
    bool allowsSwipeBack = true;  // where it is pushed

    static Screen contactUs();
    static Screen customerSupportTicket(const CustomerSupportRequest& request);
    static Screen idComplyView();
    // What an account needs before its player joins anything.
    static Screen accountVerification(const Closure<void(bool finished)>& onDismiss = {});
    static Screen idVerification(CorvaneIDVerificationProcedure procedure,
                                 const Closure<void(bool verified)>& onDismiss = {});
    static Screen idDetails(const std::shared_ptr<NavigationStack>& baseNavStack,
                            CorvaneIDVerificationProcedure procedure);
    static Screen addFunds();
    static Screen missingFunds();  // closes once they are there
    static Screen withdrawalFunds();
    static Screen addCard(AddCreditCardViewCardType cardType);
    static Screen achInformation();
    static Screen paymentMethods();
    static Screen ssnForm(const Closure<void(SSNFormViewState)>& completion);
    static Screen notifications();
    static Screen myContests();
    static Screen contestDetails(const std::string& contestId);
    static Screen createContest(const std::shared_ptr<CACState>& state);
    static Screen profile();
    static Screen transactionHistory();
    static Screen viewAllContests(ViewAllMatchupsOption option);
    static Screen gypCreateContest(const std::shared_ptr<GYPState>& state,
                                   const std::optional<std::string>& selectedGameId = {});
    static Screen gypContestDetails(const std::string& contestId);
    static Screen gypAcceptMatchup(const GamesMatchup& matchup);
    static Screen headToHeadStats(const CorvaneUser& vsUser);
    static Screen responsibleGaming();
    static Screen otherWithdrawalMethods();
    static Screen welcome(const Action& completion, bool dismissOnCTA);
    static Screen tournamentLanding(const std::optional<std::string>& location = {});

    using TournamentUpdated = Closure<void(const TournamentsMatchup&)>;
    static Screen tournamentDetail(const std::string& tournamentId, bool launchedFromButtonAction = false,
                                   const TournamentUpdated& tournamentUpdatedAction = {});
    static Screen tournamentDetail(const TournamentsMatchup& tournament,
                                   bool launchedFromButtonAction = false,
                                   const TournamentUpdated& tournamentUpdatedAction = {});

    // Where a flow begins.
    static Screen firstOf(const CorvaneFlow& flow);

    // --- Only at the beginning of a flow ---

    static Screen home();
    static Screen createGamesMatchup(const std::optional<std::string>& gameId,
                                     const std::optional<std::string>& location);
    static Screen createSportsMatchup();  // with nothing chosen yet
    static Screen matchupDetails(const std::string& matchupId);
    // Stands in front of the host's own screen.
    static Screen confirmGame(const std::string& gameId,
                              const Closure<void(const std::string& matchupId)>& created,
                              const std::optional<Decimal>& initialAtStake = {});
};

}  // namespace corvane
