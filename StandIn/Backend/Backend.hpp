#pragma once

#include <deque>

#include "StandIn/Backend/Wallets.hpp"
#include "StandIn/CardGateway.hpp"
#include "StandIn/GraphQLSite.hpp"
#include "StandIn/PaymentPages.hpp"

namespace standin {

struct Tournament {
    struct Round {
        int64_t score;
        Date closedAt;
    };
    struct Entry {
        std::string playerId;
        std::optional<int64_t> score = {};  // the best of all attempts
        int64_t attempt = 1;
        int64_t attemptScore = 0;
        std::optional<Date> finishedAt = {};
        Decimal paid = 0;                // for all rounds
        std::vector<Round> rounds = {};  // those that have ended
        bool hasNews = false;            // of a round whose result its player hasn't seen
        int64_t placeBefore = 0;         // the last round, if it wasn't the first
    };

    std::string id = newId();
    std::string title;
    std::string gameId = "HOMERUNS";
    std::string rewardType = "POOL_TOURNAMENT_NO_REWARD";
    Decimal buyIn = 0;
    int64_t maxAttempts = 1;
    std::optional<int64_t> maxParticipants = {};
    std::string joinCode = "";  // one that has a code is private
    std::string status = "OPEN";
    Date startsAt = Date::now();
    Date expiresAt = Date::now() + 7 * 24 * 60 * 60;
    std::vector<Entry> entries = {};
    Row details = {};                     // more of them: "description", "icon_url"
    std::vector<int64_t> shares = {100};  // of the pot, in percent, for the first, the second...
    bool isRegular = false;               // when it has ended, the next one begins

    Entry* entryOf(const std::string& playerId);
    void beginRound(Entry& entry);
    void setScore(Entry& entry, int64_t score);
    void endRound(Entry& entry, Date now);
    int64_t placeOf(const Entry& entry) const;  // those with equal scores share one
    bool isOpen(Date now) const { return status == "OPEN" && now < expiresAt; }
    bool hasRoom() const { return !maxParticipants || std::ssize(entries) < *maxParticipants; }
    Decimal pot() const;
    // What each of the entries has won as it stands, by player: together the whole pot.
    std::map<std::string, Decimal> prizes() const;
    // Who has ended a round may play another, as long as there are any left.
    bool hasRoundFor(const Entry& entry) const { return entry.finishedAt && entry.attempt < maxAttempts; }
};

// One that people play among themselves, like darts.
struct Game {
    std::string id;
    std::string name;
    std::vector<std::string> categories = {};
    Row details = {};  // "description", "image_bg_url", "how_to_win_labels"
};

// Tournaments and games that the games page shows side by side.
struct FeaturedRow {
    struct Tile {
        std::string tournamentId = "", gameId = "";
        std::string locationId = "";  // the only place where it is shown; all of them without one
    };

    std::string title = "";
    std::string description = "";
    std::string type = "DEFAULT";  // or "BIG"
    std::vector<Tile> tiles = {};
};

// A game of two professional teams, or an event in which everybody stands for themselves. They are as invented as the rest
// of this world.
struct ProfessionalGame {
    std::string id = newId();
    std::string sport = "BASEBALL";
    std::string homeTeam, awayTeam;  // empty in an event
    std::string event = "";          // "Final"
    Date startsAt = Date::now() + 3 * 60 * 60;
    std::string status = "PENDING";  // later "IN_PROGRESS" and "COMPLETE"
    bool isRegular = false;          // when it has ended, the next one follows
};

// Somebody in one of their games. The next one has a row of its own, so what is over stays as it was.
struct Professional {
    std::string id = newId();
    std::string person = id;  // the first of their rows
    std::string firstName, lastName;
    std::string team;
    std::string gameId;
    std::map<std::string, Decimal> figures = {};  // "HITS", "RUNS", "ERRORS"
    std::map<std::string, Decimal> expected = {{"HITS", 1}, {"RUNS", 1}, {"ERRORS", 0}};
    std::map<std::string, int64_t> reports = {};  // the number of the newest one for each figure
};

// Two professionals whom the backend would set against each other.
struct Recommendation {
    std::string id = newId();
    std::string ownerId, opponentId;
    std::string metric = "HITS";
};

// A game among friends for a stake, or a matchup on what professionals do. Each side is a group; everybody's share of the
// stake is held until the end.
struct Matchup {
    struct Group {
        std::string id = newId();
        std::vector<std::string> playerIds = {};
        std::string outcome = "";         // "WIN", "LOSS" or "TIE" when the game has ended
        std::string professionalId = "";  // whom this side backs
        std::string team = "";            // or which team
        std::string teamGameId = "";      // in this game
        std::string metric = "HITS";      // what counts
        Decimal spread = 0;               // is added to that
    };

    std::string id = newId();
    std::string creatorId;
    std::string gameId = "DARTS";
    std::string subtype = "GROUP_VS_GROUP";
    Decimal stake = 0;
    JSON tenantReward = {};  // what the creator has put up instead
    std::string status = "OPEN";
    std::vector<Group> groups = {};
    Date createdAt = Date::now();
    bool isPublic = false;  // everybody finds it in the feed

    bool isOnTeams() const { return !groups.empty() && !groups[0].team.empty(); }
    bool isOnProfessionals() const {
        return isOnTeams() || (!groups.empty() && !groups[0].professionalId.empty());
    }
    bool isOpen() const { return status == "OPEN" || status == "CONFIRMED"; }
    Group* group(std::string_view groupId);
    std::vector<std::string> playerIds() const;  // sorted
    bool holds(const std::string& playerId) const;
};

// The competitions backend, as far as this machine needs one: it remembers what players do and enforces what the real
// one would.
//
//     Backend backend;
//     Player& ann = backend.add(Player{.username = "ann", .balance = 20});
//     backend.add(Tournament{.title = "Home run derby", .entries = {{.playerId = ann.id}}});
//
// Each subject has a file that answers for it. A new operation is one more on() there:
//
//     on({"UserDepositBonus"}, [this](const Call& call) {
//         return JSON::object({{"user_deposit_bonus", JSON::object({{"remaining_amount", player(call).bonus}})}});
//     });
class Backend : public GraphQLSite {
 public:
    Backend();

    Player& add(Player player);
    Tournament& add(Tournament tournament);

    Player* findPlayer(const std::string& id);
    Tournament* findTournament(const std::string& id);
    Matchup* findMatchup(const std::string& id);

    // --- What others do with a matchup; publish() tells of it ---

    // Where everybody plays for themselves, no group is needed. False when there is no place for them.
    bool join(Matchup& matchup, Player& player, std::string_view groupId = "");
    bool begin(Matchup& matchup);
    void end(Matchup& matchup, const std::string& winnerGroupId);  // none is a tie
    // By its creator, or by those who settle disputes: "CANCELED_DISPUTE".
    void cancel(Matchup& matchup, const std::string& status);

    // --- And with a tournament ---

    // Pays out what the players have put in. Without a single score everybody gets their money back.
    void end(Tournament& tournament);
    // From now on the players without a phone play by themselves, and tournaments begin, end and pay.
    void letRivalsPlay();

    // How to get each ending of an identity check on purpose.
    static const char* const identityHelp;

    // A value that the product's makers set, and all clients hear of.
    void configure(const std::string& name, const std::string& value);
    Decimal configured(const std::string& name) const;
    std::string configuredText(const std::string& name) const;

    // A token that this backend accepts from now on, for so many seconds.
    std::string issueToken(const Player& player, double lifetime = 3600);
    void revokeTokens() { tokens.clear(); }
    // The tax office has to be told of them before they get any money.
    bool requiresTaxNumber(const Player& player) const;

    std::deque<Player> players;  // a deque, since others hold references to its elements
    std::deque<Tournament> tournaments;
    std::deque<Matchup> matchups;
    std::vector<Game> games;
    std::vector<ProfessionalGame> professionalGames;
    std::vector<Professional> professionals;
    std::vector<Recommendation> recommendations;
    std::vector<FeaturedRow> featured;
    std::vector<Row> locations;
    std::vector<Row> configuration;
    std::string address = "https://standin.example.org";
    double clockAhead = 0;  // seconds by which the program's clock is behind
    Date now() const { return Date::now() + clockAhead; }
    Date newMoment();  // of a row: who has seen the newest one knows by that which have come since
    // Happens in its time, also when the program has been restarted meanwhile.
    void later(double seconds, std::function<void()> work);

    Player& player(const Call& call);  // whose token the call carries
    Wallets wallets{*this};
    double bankTakes = 0;  // seconds for what it sends or gets
    // Some backends call what comes from a bank account by the way it takes.
    TransactionMethod transfer = TransactionMethod::bankAccount;

    // --- What professionals do ---

    const Professional& professional(const std::string& id) const;
    const ProfessionalGame& gameOf(const Professional& professional) const;
    const ProfessionalGame& gameOf(const Matchup::Group& side) const;
    Decimal figureOf(const Matchup::Group& side) const;  // a team's is that of all its players

    // What proves a place where play is allowed, and what proved one too long ago.
    std::string goodGeoPacket = "stand-in location";
    std::string expiredGeoPacket = "expired location";

    // Cards can be typed in from now on.
    void openCardGateway();
    // What the payment companies have handed out, each good for one time, with the amount for which it was made.
    std::map<std::string, std::optional<Decimal>> nonces;
    PaymentPages pages;
    std::function<void()> movedByItself = [] {};  // money that no call was about

    Answer answer(const HTTPRequest& request) override;

 protected:
    std::string playerOf(const HTTPHeaders& headers) override;

 private:
    struct Token {
        std::string playerId;
        Date expiresAt;
    };

    void answerForPlayers();
    void answerForIdentity();
    void answerForTournaments();
    void answerForMatchups();
    void answerForGames();
    void answerForDeposits();
    void answerForWithdrawals();
    void answerForPaymentMethods();
    void answerForConfiguration();
    void answerForSports();
    void answerForSportsMatchups();

    // --- What the real backend insists on; each throws a Refusal, as does player() ---

    Player& self(const Call& call, std::string_view idVariable);  // and nobody else's row
    void requireLocation(const JSON& geoPacket) const;
    void requireOpenAccount(const Player& player) const;
    void requireVerified(const Player& player) const;
    void requireMayPlay(const Player& player, const Decimal& stake) const;  // and take on something new
    // The makers have set both bounds: "DEFAULT_MIN_DEPOSIT_AMOUNT", "DEFAULT_MAX_DEPOSIT_AMOUNT".
    void requireWithinBounds(const Decimal& amount, const std::string& kind) const;
    // Tells a player what has happened without them, with the way to where it did.
    void notify(Player& player, const std::string& title, const std::string& description,
                const std::string& matchupId) const;
    void spendNonce(const std::string& nonce, const Decimal& amount);
    void addBonus(Player& player, const Decimal& deposited);
    Decimal depositFee(const std::string& way, const Decimal& amount) const;
    void readCard(Row& card) const;
    JSON openHostedPage(const Call& call);
    void rearrange(Matchup& matchup, const JSON& sides);

    void join(Tournament& tournament, Player& player);
    void rivalMoves(Player& rival);
    void beginNext(const Tournament& last);

    JSON userJSON(const Player& player, const Call& call) const;
    JSON matchupJSON(const Tournament& tournament, const std::string& currentUserId) const;
    JSON matchupJSON(const Matchup& matchup, const Call& call) const;
    JSON standingJSON(const Tournament& tournament, const std::string& playerId) const;
    JSON gameJSON(const std::string& id) const;
    JSON professionalJSON(const Professional& professional) const;
    JSON backedProfessionalJSON(const Matchup::Group& side) const;
    JSON backedTeamJSON(const Matchup::Group& side) const;
    JSON createOnProfessionals(const Call& call, const Matchup::Group& own, const Matchup::Group& other);
    Row tileRow(const FeaturedRow::Tile& tile, const Call& call) const;

    void keepAppointments();

    std::map<std::string, Token> tokens;
    Date lastMoment = now();
    std::multimap<Date, std::function<void()>> appointments;
    AnyCancellable alarm;  // for the next of them
    std::shared_ptr<CardGateway> cardGateway;
    AnyCancellable rivals;
};

}  // namespace standin
