// Proving who they are: the few details for a free game, the full check with each of its endings, and giving up half-way.
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

using corvane::CorvaneFlow;

// Sends verified players back to the start of the check and takes them through it again, to each
// of its endings. The family name that is typed in decides which ending comes. A timer verifies
// them again if a check leads nowhere, so one deed can't keep a player out for the rest of the
// evening. The setup for a free game works alike, with the zip code taken away and given back.
struct Identity : Deeds {
    explicit Identity(Evening& evening) : Deeds(evening) {
        // A check that is under way has changed the status, so it keeps a second one from
        // beginning.
        const auto isVerified = [this] { return player() && player()->accountStatus == "VERIFIED"; };
        may("prove who they are", 2, &Identity::pass).when(isVerified).atTheScreen();
        may("are taken for somebody else first", 2, &Identity::failFirst).when(isVerified).atTheScreen();
        may("show a document", 3, &Identity::showDocument).when(isVerified).atTheScreen();
        may("are too young by their own account", 1, &Identity::mistypeBirthday)
            .when(isVerified)
            .atTheScreen();
        may("give up half-way through the check", 1, &Identity::giveUp).when(isVerified).atTheScreen();
        may("set up their account", 3, &Identity::setUpAccount)
            .when([this] { return player() && freeTournament(); })
            .atTheScreen();
        evening.umpire.ledger.guard(check);
    }

    // --- The full check ---

    Async<> pass() {
        // The player comes back from the call, because after the waiting somebody else may hold
        // the phone.
        standin::Player& player = *co_await askForPapers();
        co_await fillIn(player, lastName);
        co_await submit();
        co_await accepted(player);
    }

    Async<> failFirst() {
        standin::Player& player = *co_await askForPapers();
        co_await fillIn(player, "Refused");
        co_await submit();
        co_await hands.see({"UNABLE TO VERIFY"});
        // The refusal on the screen and the backend's record have to agree.
        must(player.accountStatus != "VERIFIED", "Who has passed is told that they haven't");
        co_await hands.tap("Ok");
        // The form still holds the other details, so only the name is put right.
        co_await hands.enter("Legal Last Name", lastName);
        co_await submit();
        co_await accepted(player);
    }

    // The page is as moody as all of them. Whoever has shown nothing may go on or leave it.
    Async<> showDocument() {
        standin::Player& player = *co_await askForPapers();
        co_await fillIn(player, "Scan");
        co_await submit();
        co_await hands.tap("Go To ID Scan");
        co_await sleepFor(chance.upTo(20));
        // The page may have gone by itself during the wait, and then there is nothing to tap.
        if (hands.sees("Show your ID in your browser")) co_await hands.tap("DONE");
        const std::string news =
            co_await hands.see({"VERIFYING YOUR ID", "ID Scanning is not complete", "ID Verification Error"});
        if (news != "VERIFYING YOUR ID") throw Hands::LostSight("nothing was shown");
        // Has to come before the check below, which would otherwise judge one player by another's
        // news.
        if (this->player() != &player) throw Hands::LostSight("it is another player's document");
        must(player.accountStatus != "USER_SCAN_REQUIRED", "A document that nobody has shown is looked at");
        co_await hands.tap("Ok");
    }

    Async<> mistypeBirthday() {
        standin::Player& player = *co_await askForPapers();
        co_await fillIn(player, lastName);
        co_await hands.enter("dateOfBirth", "0614" + std::to_string(childsYear));
        // Makes "06142020", month and day before the year.
        co_await hands.see({"Please enter a valid date of birth."});
        // Tapped in spite of the warning, to see that nothing is sent. The method below listens to
        // each call for that year.
        co_await hands.tap("Continue");
    }

    void heard(const standin::Call& call) override {
        must(call.name() != check || call["dob_year"] != JSON(childsYear), "A child is let through");
    }

    Async<> giveUp() {
        co_await askForPapers();
        co_await openForm();
        co_await hands.enter("Legal First Name", "Nobody");
        // Leaves the check unfinished, so it is the timer from the beginning that makes them
        // verified again.
        co_await hands.tap("Close");
    }

    // The makers want to know it again. If nothing comes of it, somebody looks at the player's papers by hand.
    Async<standin::Player*> askForPapers() {
        standin::Player& player = *this->player();
        setStatus(player, "UNVERIFIED");
        // Numbers the checks of each player, so that a timer can tell whether it still belongs to
        // the latest.
        const int begun = ++checksBegun[player.id];
        // If one check begins at 0 and another at 60, the first timer finds 2 instead of 1 at 90
        // and does nothing, and the second acts at 150. The player is taken by reference, as a
        // copy would leave the real one unchanged.
        later(90, [=, this, &player] {
            if (begun == checksBegun[player.id]) setStatus(player, "VERIFIED");
        });
        const auto& known = container().resolve<corvane::UserService>()->currentUser;
        // The form is of no use until the app itself has learned of the new status. It gets 20
        // looks, a second apart.
        for (int waited = 0; waited < 20; ++waited) {
            co_await sleepFor(1);
            const auto& account = known.value().private_;
            if (account && account->accountStatus == corvane::VerificationStatus::unverified)
                co_return &player;
        }
        throw Hands::LostSight("nobody asks for their papers");
    }
    void setStatus(standin::Player& player, const char* status) {
        player.accountStatus = status;
        world.backend.publish();
    }

    // Who has been here before is asked to look again.
    Async<> openForm() {
        co_await hands.open({CorvaneFlow::verifyIdentity});
        if (co_await hands.see({"ID DETAILS", "VERIFICATION"}) == "ID DETAILS")
            co_await hands.tap("EDIT INFO");
    }

    // The name is taken by value, so that it outlives the waits in here.
    Async<> fillIn(standin::Player& player, std::string familyName) {
        tell("as " + familyName);
        co_await openForm();
        const std::pair<std::string, std::string> fields[] = {{"Legal First Name", firstName(player)},
                                                              {"Legal Last Name", familyName},
                                                              {"dateOfBirth", birthday(player)},
                                                              {"Email", player.email}};
        for (const auto& [field, text] : fields) {
            // Asked before each field, as the phone can change hands between two of them and one
            // player's details would end up with another.
            if (this->player() != &player) throw Hands::LostSight("somebody else has the phone now");
            co_await hands.enter(field, text);
        }
    }

    Async<> submit() {
        const standin::Player& who = present();
        // The ledger has to know of the request before the tap that sends it.
        evening.umpire.ledger.ask(who.id, {.request = check});
        co_await hands.tap("Continue", [this, &who] { return player() == &who; });
    }

    // The screen goes by itself.
    Async<> accepted(const standin::Player& player) {
        // Waits up to a minute for the screen to go, but its going proves nothing: the backend's
        // status decides below.
        for (int waited = 0; waited < 60; ++waited) {
            co_await sleepFor(1);
            if (!hands.sees("VERIFICATION")) break;
        }
        if (player.accountStatus != "VERIFIED") throw Hands::LostSight("the check hasn't ended");
    }

    // --- What a free game asks for ---

    standin::Tournament* freeTournament() const {
        // Asks for the player's entry, so somebody must be at the phone. The condition of the deed
        // looks at that first.
        const auto fits = [this](auto& one) {
            return one.buyIn.isZero() && one.isOpen(world.backend.now()) && !one.entryOf(player()->id);
        };
        const auto found = std::ranges::find_if(world.backend.tournaments, fits);
        return found == world.backend.tournaments.end() ? nullptr : &*found;
    }

    Async<> setUpAccount() {
        standin::Player& player = *this->player();
        const auto& tournament = *freeTournament();
        // Takes the zip code out and leaves a null, which is the gap that the app has to ask
        // about.
        const JSON zip = std::exchange(player.privateProfile["zip"], JSON());
        later(90, [&player, zip] {
            // Given back only if the gap is still there, so a code that the player has typed in by
            // then stays.
            if (player.privateProfile["zip"].isNull()) player.privateProfile["zip"] = zip;
        });
        world.backend.publish();
        // Gives the app time to learn of the gap before it is asked to join.
        co_await sleepFor(2);
        co_await hands.open({.kind = CorvaneFlow::tournamentDetails, .matchupId = tournament.id});
        co_await hands.tap("Join");
        evening.umpire.ledger.ask(player.id,
                                  {.request = "MatchupJoinPoolTournament", .about = tournament.id});
        co_await hands.tap("Confirm", [this, &player] { return this->player() == &player; });
        co_await hands.see({"ACCOUNT SETUP"});
        co_await hands.enter("Your Zip Code", "60613");
        co_await hands.tap("Birth Date");
        co_await hands.tap("2005");
        co_await hands.tap("DONE");
        co_await hands.tap("Continue");
        co_await hands.see({"TERMS"});
        // The code on the screen was typed in above. Finding it in the backend shows that it has
        // arrived there.
        must(player.privateProfile["zip"].text() == "60613", "An account was set up, and nobody knows of it");
    }

    void calmDown() override {
        // Ends every check that is still open, without waiting for its timer.
        for (auto* player : evening.players) player->accountStatus = "VERIFIED";
        world.backend.publish();
    }

    std::map<std::string, int> checksBegun;  // by player

    // Typed in as the birthday and looked for in the calls, so both have to use the same year.
    static constexpr int childsYear = 2020;
    static constexpr auto check = "UpdateUserAndVerifyUserIdComply";
};

const Registered<Identity> identity;

}  // namespace

}  // namespace simulation
