/*
 * Plays an evening of two friends, Anna and Bert, through the screens of the game and its
 * competitions. Device prepares the process with a test clock, a fixed seed and a region. play
 * starts the story as a task and runs the game around it until the story is over. live goes
 * through the deeds in a fixed order, and later ones rely on what earlier ones left: balances, the
 * link on the pasteboard, who is signed in. Most steps find their target by its text, so a changed
 * label ends the evening with an error.
 */
#include "Programs/Neighbourhood/WholeEvening.hpp"

#include <SDL2/SDL.h>

#include <algorithm>

#include "Platform/Async/Process.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/Files.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/Values/Region.hpp"
#include "Programs/Neighbourhood/QuickHands.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/OpenedLinks.hpp"

using namespace platform;

namespace {

constexpr std::int32_t enterKey = 13, escapeKey = 27, leaveKey = 'l';
constexpr std::int32_t field = 4;  // a room
constexpr Point trophy{162, 405};  // beside the game, where it leads to the competitions

// Sixtieths of a second between two frames. While the competitions stand before the game, nobody misses any.
constexpr std::int32_t restful = 12, playful = 3;
// The value is the time between frames: 12 sixtieths make five frames a second, and 3 make twenty.
void setPace(std::int32_t pace) {
    QuobbVariables()[QuickHands::pace] = pace;
}

// Goes through SDL's event queue, so the click takes effect only when the game next reads its
// events.
void clickBesideTheGame(Point at) {
    for (const auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
        // Starts from zeros, so the fields that aren't set below hold no leftovers.
        SDL_Event event{};
        event.type = type;
        event.button.windowID = SDL_GetWindowID(PG_Window());
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = int(at.x);
        event.button.y = int(at.y);
        SDL_PushEvent(&event);
    }
}

}  // namespace

WholeEvening::Device::Device() {
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);  // the person's own keyring needn't hear of it
    setMainBundle(Bundle(resourceFolder() / "Demonstration"));
    region() = Region("en_US", "America/New_York");  // where both of them live
    mainQueue().useTestClock();
    randomSource().seed(1);  // the same game each time, one with home runs
    diamondel::beginOnce("");
}

WholeEvening::Device::~Device() {
    restartProcess();
}

void WholeEvening::play() {
    // The factory keeps this, so the evening must live as long as a browser may still be made.
    container().add<SystemBrowser>(Scope::application,
                                   [this] { return make<standin::PayingVisitor>(world); });
    // An error can't pass from the task through the game's loop, so it is kept here and thrown
    // again once PlayGame has returned.
    std::exception_ptr problem;
    Task([&]() -> Deed {
        try {
            co_await live();
        } catch (const LostSight& loss) {
            // The texts are gathered now, while the screen that disappointed is still there. After
            // PS_Quit it would be too late.
            problem = std::make_exception_ptr(LostSight(loss.what() + whatIsSeen()));
        } catch (...) {
            problem = std::current_exception();
        }
        // Reached after success and failure alike. Without it PlayGame would go on with no story
        // left to play.
        PS_Quit();
    });
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});
    if (problem) std::rethrow_exception(problem);
}

// Continues the message of a LostSight, which then reads like: there is no "Done", but "Next"
// "Close".
std::string WholeEvening::whatIsSeen() const {
    if (!scene()) return ", and no window";
    std::string texts = ", but";
    for (const Seen& seen : seenIn(scene()->frontmost()))
        if (!seen.description.text.empty()) texts += " \"" + seen.description.text + "\"";
    return texts;
}

// --- The story ---

WholeEvening::Deed WholeEvening::live() {
    // Gives the game a second to get going before its first picture is taken.
    co_await sleepFor(1);
    lookAtTheField("Title");
    setPace(restful);
    co_await annaOpensAnAccount();
    co_await annaPaysIn();
    co_await annaChallengesBert();
    co_await bertFollowsHerLink();
    co_await theyThrowDarts();
    co_await annaPlaysBall();
    co_await theTournamentEnds();
    co_await annaGoesHome();
    // Throws at the first entry, so a request that the backend didn't understand fails the evening
    // even if each screen looked right.
    for (const std::string& misunderstanding : world.backend.misunderstandings)
        throw std::runtime_error("The backend didn't understand: " + misunderstanding);
}

WholeEvening::Deed WholeEvening::annaOpensAnAccount() {
    tell("Anna taps the trophy beside the game, and signs in for the first time.");
    co_await openCompetitions();
    co_await signIn(anna);
    co_await tap("Let's play!");
    co_await tap("Old Mill Taproom");
    co_await tap("Select");
    co_await see({"Tonight's tournaments"});
    co_await takePicture("Tonight");

    co_await tap("Profile");
    co_await chooseName("anna");
}

WholeEvening::Deed WholeEvening::annaPaysIn() {
    tell("She wants to play for money: her identity is checked, and $50 come from her card.");
    co_await tap("ADD FUNDS");
    co_await proveIdentity(anna);
    co_await tap("ADD PAYMENT OPTION");
    co_await tap("Add Credit/Debit card");
    co_await enter("Card Number", "4242424242424242");
    co_await tap("Exp Month/Year");
    co_await tap("DONE");
    co_await enter("CVC/CVV", "123");
    co_await tap("Use my account address");
    co_await tap("CONTINUE");
    co_await see({"Visa - 4242"});
    co_await tap("Deposit Funds");
    co_await seePass("Funds deposit successful");
    co_await tap("Close");
    // The deposit must show up in the profile before the story goes on, since the later sums build
    // on these $50.
    co_await seeAll({"STATS", "$50"});
    co_await tap("Close");
}

WholeEvening::Deed WholeEvening::annaChallengesBert() {
    tell("She creates a matchup for $10, a game of darts, and copies the link to it for Bert.");
    co_await tap("Darts");
    co_await tap("Next");
    co_await enter("buyIn", "10");
    co_await tap("Next");
    // Bert's part begins with what this leaves on the pasteboard, so nothing may be copied between
    // here and there.
    co_await tap("Copy Link");
    co_await takePicture("Invitation");
    co_await tap("Done");
    co_await see({"Wait for players to join"});
    co_await tap("Close");

    tell("Then she joins the ten-minute slugfest for $2, and hands the device to him.");
    co_await joinSlugfest();
    // $50 less $10 for the darts and $2 for the slugfest.
    co_await signOut("$38");
}

WholeEvening::Deed WholeEvening::bertFollowsHerLink() {
    tell("Bert opens the link. He signs in, pays in $20, for which he proves who he is, and accepts.");
    // Hands the link to the app the way a start with a link does, in place of opening the
    // competitions by the trophy.
    diamondel::beginOnce(container().resolve<Pasteboard>()->string());
    co_await sleepFor(1);
    co_await signIn(bert);
    co_await see({"anna challenges you!"});
    co_await tap("Be the first");
    co_await tap("ACCEPT $10 MATCHUP");
    // His balance is still empty, so the first try to accept must fail for want of money. It is
    // repeated after the deposit.
    co_await see({"Low Funds"});
    co_await tap("ADD FUNDS");
    co_await proveIdentity(bert);
    co_await tap("$20");
    co_await tap("Deposit Funds");
    co_await seePass("Funds deposit successful");
    co_await tap("ACCEPT $10 MATCHUP");
    co_await see({"You've joined!"});
    co_await tap("Close");

    tell("He joins the slugfest, too.");
    co_await openCompetitions();
    co_await tap("Profile");
    co_await seeAll({"STATS", "bert"});  // who has proven it is known by it
    co_await tap("Close");
    co_await joinSlugfest();
    // $20 less $10 for the darts and $2 for the slugfest.
    co_await signOut("$8");
}

WholeEvening::Deed WholeEvening::theyThrowDarts() {
    tell("Anna is told that he is in. They throw their darts, and she wins his $10.");
    co_await openCompetitions();
    co_await signIn(anna);
    co_await tap("Profile");
    co_await tap("Notifications");
    co_await tap("Your matchup has been accepted.");
    co_await tap("Start Matchup");
    co_await tap("I Won!");
    co_await seeAll({"YOU WON!", "You won $10"});
    co_await takePicture("Darts");
    co_await tap("Close");
    // The $38 she had left, and the $20 of both stakes.
    co_await see({"$58"});
    co_await tap("Close");
    co_await tap("Close");
}

WholeEvening::Deed WholeEvening::annaPlaysBall() {
    tell("Now the ball game. It counts in the slugfest from the first pitch.");
    for (const std::int32_t key : {enterKey, enterKey}) {
        PK_QueueKey(key);
        co_await sleepFor(1);
    }
    // The game must run at its playing speed before the hands begin, because they measure the
    // moment of their key by the pace.
    setPace(playful);
    // Presses the key until this deed ends. At a pace of 3 it does so when moment is 2, 3 or 4, as
    // twice the distance from 3 may be 3 at most.
    const QuickHands hands;
    // A reference to the live variables, so the loop sees a home run as soon as the script counts
    // it. It also ends if the game leaves the field.
    const ScriptVariables& board = QuobbVariables();
    while (engine().currentRoom == field && !board[QuickHands::homeRuns]) co_await sleepFor(0.1);
    co_await sleepFor(5);  // until the leaderboard beside the game has heard of it
    lookAtTheField("Ball game");
    setPace(restful);
    for (const std::int32_t key : {escapeKey, leaveKey}) {
        PK_QueueKey(key);
        co_await sleepFor(1);
    }
    tell("One goes over the fence. The leaderboard has heard of it when she leaves the field.");
}

WholeEvening::Deed WholeEvening::theTournamentEnds() {
    // A reference, because ending a copy would leave the backend's own tournament open. The title
    // must match exactly, for the result is used without a check.
    auto& slugfest =
        *std::ranges::find(world.backend.tournaments, "Ten-minute slugfest", &standin::Tournament::title);
    tell("The ten minutes are over. She leads, and the pot of $4 is hers.");
    world.backend.end(slugfest);
    world.backend.publish();
    co_await openCompetitions();
    co_await tap("Profile");
    // $58 and the pot of $4, which is both players' $2.
    co_await see({"$62"});
    co_await tap("Notifications");
    co_await tap("Ten-minute slugfest is over");
    co_await seeAll({"RANK 1", "You have won $4.00"});
    co_await takePicture("Slugfest");
    co_await tap("Ok");
    co_await tap("Close");
}

WholeEvening::Deed WholeEvening::annaGoesHome() {
    tell("Her statistics show the evening. She withdraws all of her $62, and signs out.");
    co_await tap("STATS");
    co_await seeAll({"WINS", "DARTS", "bert", "You won"});
    co_await takePicture("Statistics");
    co_await tap("WITHDRAW FUNDS");
    // The field is found by the "$10" that it shows, and 62 takes the place of that.
    co_await enter("$10", "62");
    co_await tap("PaypalBanner");
    co_await tap("Withdraw $62");
    co_await see({"WITHDRAWAL COMPLETE"});
    co_await tap("Ok");
    co_await tap("Close");
    // The evening's money adds up: her $62 and his $8 are the $50 and $20 that were paid in.
    co_await signOut("$0");
}

// --- What both of them do ---

WholeEvening::Deed WholeEvening::openCompetitions() {
    // Nothing is drawn in a window that nobody sees, so it hasn't found its place yet.
    diamondel::CorvaneOverlayManagerSwift::shared()->overlay()->update();
    clickBesideTheGame(trophy);
    // The click only waits in the queue until now. This second lets the game take it and open the
    // window.
    co_await sleepFor(1);
}

WholeEvening::Deed WholeEvening::signIn(const Friend& who) {
    co_await see({"Verify your phone number"});
    // type ends with the enter key, so neither the number nor the code needs a button to be
    // tapped.
    co_await type(who.phoneNumber);
    co_await see({"Confirmation Code"});
    co_await type(world.identity.phoneCode);
}

// Who leaves looks at their balance once more.
WholeEvening::Deed WholeEvening::signOut(std::string balance) {
    co_await tap("Profile");
    // Checks the sum before the account is left, so a wrong balance is noticed in the deed that
    // caused it.
    co_await see({balance});
    co_await tap("Menu");
    co_await tap("Sign out");
    // Signing out leads back to the first screen of signing in. It is closed here, so the next
    // person begins from the game.
    co_await see({"Verify your phone number"});
    co_await tap("Close");
}

WholeEvening::Deed WholeEvening::chooseName(std::string name) {
    co_await tap("player");  // and a number, until then
    co_await enter("username", name);
    co_await tap("SAVE");
    co_await seeAll({"STATS", name});
}

WholeEvening::Deed WholeEvening::proveIdentity(const Friend& who) {
    co_await see({"Just making sure it’s really you"});
    co_await enter("Legal First Name", who.firstName);
    co_await enter("Legal Last Name", who.lastName);
    // Only the first seven characters are typed, so that the full street can come from the
    // suggestions and be tapped there.
    co_await enter("Street Address", who.street.substr(0, 7));
    co_await tap(who.street);  // one of those that are suggested
    co_await enter("dateOfBirth", who.bornOn);
    co_await enter("Email", who.firstName + "@example.org");
    co_await tap("Continue");
}

WholeEvening::Deed WholeEvening::joinSlugfest() {
    co_await tap("Ten-minute slugfest");
    // see returns whichever label is in view, and that one is tapped. The early one is preferred
    // if both are there.
    co_await tap(co_await see({"Early Buy In", "Buy in"}));
    co_await tap("Confirm");
    // Waits until the message has gone again, so that it doesn't cover the button that is tapped
    // next.
    co_await seePass("Let's play!");
    co_await tap("Back");
}

WholeEvening::Deed WholeEvening::seeAll(std::vector<std::string> texts) {
    // The texts are awaited one after another, each with its own patience, and needn't be in view
    // at the same time.
    for (const std::string& text : texts) co_await see({text});
}

// A message that stands before everything for a moment.
WholeEvening::Deed WholeEvening::seePass(std::string message) {
    // It must have appeared first, or the loop below would end at once and prove nothing. A closed
    // window ends that loop as well.
    co_await see({message});
    while (sees(message)) co_await sleepFor(0.25);
}

void WholeEvening::lookAtTheField(const std::string& name) const {
    // Without an album no pictures are written, and the story runs the same.
    if (!album.empty()) PG_SavePicture(album / (name + ".png"));
}

// When everything has come to rest.
WholeEvening::Deed WholeEvening::takePicture(std::string name) const {
    // The pause comes before the check of the album, so the evening keeps the same timing with and
    // without pictures.
    co_await sleepFor(3.5);
    if (album.empty()) co_return;
    Surface picture(scene()->size(), 2);
    // Drawn from the scene itself, since the game runs without a visible window.
    picture.show(scene()->picture());
    replaceFile(album / (name + ".png"), picture.png());
}
