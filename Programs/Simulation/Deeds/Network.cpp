// All that can happen between the phone and the backend.
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Spoils the traffic between phone and backend, either for single operations or for the whole
// network. Operations are taken from two lists, questions that only read and changes that do
// something, and the trouble is left with the backend until such a request comes. Troubles of the
// network last for a while and end by a call to later. calmDown ends both kinds early, so that
// what is checked afterwards isn't spoiled by them.
constexpr const char* questions[] = {"GetRecommendedPoolTournaments",
                                     "PreloadGetConfigurationData",
                                     "PreloadGetTransactions",
                                     "PreloadGetUser",
                                     "UserById",
                                     "InsertUsersDevices"};
// Whatever is added here also gets a refusal in refuse, so the backend must know at least one form
// of it for that operation. The names are those that other deeds use for payments and matchups,
// which is why calmDown ends their disturbances as well.
constexpr const char* changes[] = {"UpdateUserScore",
                                   "MatchupJoinPoolTournament",
                                   "CreateRecreationalGame",
                                   "AcceptRecreationMatchup",
                                   "UpdateRecreationalMatchup",
                                   "EnterRecreationalMatchupOutcome",
                                   "GYPCancelMatchup",
                                   "CreateCardDeposit",
                                   "CreateBankDeposit",
                                   "BraintreePayPalDeposit",
                                   "CreateACHWithdrawal",
                                   "CreateCheckWithdrawal",
                                   "PayPalWithdraw",
                                   "VenmoWithdraw",
                                   "CreateC2CWithdrawal",
                                   "NuveiGetURL"};

struct Network : Deeds {
    explicit Network(Evening& evening) : Deeds(evening) {
        may("the backend has trouble", 8, &Network::disturbBackend);
        may("the backend refuses whatever is asked of it", 3, &Network::refuse);
        may("answers overtake each other", 3, &Network::holdAnswersBack);
        may("the backend restarts", 1, &Network::restartBackend);
        may("the network is gone", 1, &Network::loseNetwork);
        may("messages travel badly", 1, &Network::changeWeather);
    }

    void disturbBackend() {
        const bool isChange = chance.happens(0.7);
        const char* operation = isChange ? chance.oneOf(changes) : chance.oneOf(questions);
        // One to three requests are hit, since below(3) gives 0, 1 or 2.
        standin::Disturbance disturbance{.times = int(chance.below(3)) + 1};
        // Drawn apart from the rest, so an answer can be late and spoiled, or merely late.
        if (chance.happens(0.6)) disturbance.delay = chance.upTo(40);
        // At most one of these. For a change, half of the answers are cut, 15% have status 503,
        // about 10% are a page instead of JSON, and about 12% bring an error beside the result.
        // The remaining eighth is late at most. Questions never get an error beside their result.
        if (chance.happens(0.5))
            disturbance.cut = true;
        else if (chance.happens(0.3))
            disturbance.status = 503;
        else if (chance.happens(0.3))
            disturbance.body = "<html>Welcome to our hotel</html>";
        else if (isChange && chance.happens(0.5))
            disturbance.errorBeside = standin::Refusal("The receipt can't be printed");
        tell(std::string("it is with ") + operation);
        world.backend.disturb(operation, disturbance);
    }

    // Each change once, in one of the forms that there are.
    void refuse() {
        for (const char* operation : changes) {
            // The forms differ from one operation to the next, so they are asked for by name.
            const auto refusals = standin::GraphQLSite::refusalsOf(operation);
            world.backend.disturb(operation, {.refusal = chance.oneOf(refusals)});
        }
    }

    void holdAnswersBack() {
        // Each question has a delay of its own: if the first waits 25 and the second 3, the second
        // answer arrives first.
        for (const char* operation : questions)
            world.backend.disturb(operation, {.delay = chance.upTo(30), .times = 2});
    }

    void restartBackend() {
        world.network->remove(standin::World::host);
        // The same world comes back, so the backend has forgotten nothing; only its host couldn't
        // be reached.
        later(chance.upTo(20), [this] { world.network->add(standin::World::host, world); });
    }

    void loseNetwork() {
        world.network->goOffline();
        later(chance.upTo(60), [this] { world.network->goOnline(); });
    }

    void changeWeather() {
        world.weather = {.delay = chance.upTo(10), .loss = chance.upTo(0.5), .echo = chance.upTo(1)};
        if (chance.happens(0.3)) world.backend.muteWebSockets();
        // Sets the weather back as a whole, so delay, loss and echo end together.
        later(chance.upTo(60), [this] { world.weather = {}; });
    }

    // The calls to later may not be due yet, so their work is done here at once; when they come,
    // they find it done.
    void calmDown() override {
        world.network->add(standin::World::host, world);
        world.network->goOnline();
        world.weather = {};
        // Zero times replaces what is still waiting for a request, which otherwise would hit the
        // checks at the end.
        for (const char* operation : questions) world.backend.disturb(operation, {.times = 0});
        for (const char* operation : changes) world.backend.disturb(operation, {.times = 0});
    }
};

const Registered<Network> network;

}  // namespace

}  // namespace simulation
