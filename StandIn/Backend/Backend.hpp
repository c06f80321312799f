#pragma once

#include <deque>

#include "StandIn/Backend/Game.hpp"
#include "StandIn/Backend/Matchup.hpp"
#include "StandIn/Backend/Professional.hpp"
#include "StandIn/Backend/Tournament.hpp"
#include "StandIn/Backend/Wallets.hpp"
#include "StandIn/CardGateway.hpp"
#include "StandIn/GraphQLSite.hpp"
#include "StandIn/PaymentPages.hpp"

namespace standin {

// The competitions backend, as far as this machine needs one: it remembers what players do and enforces what the real
// one would.
//
//     Backend backend;
//     Player& ann = backend.add(Player{.username = "ann", .balance = 20});
//     backend.add(Tournament{.title = "Home run derby", .entries = {{.playerId = ann.id}}});
//
// What it answers is told by its subjects: see Subjects.hpp.
class Backend : public GraphQLSite {
 public:
    Backend();
    Backend(const Backend&) = delete;  // there is one, and its subjects refer to it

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

    void join(Tournament& tournament, Player& player);  // or buys the next round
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

    // --- What the real backend insists on; each throws a Refusal ---

    Player& player(const Call& call);                             // whose token the call carries
    Player& self(const Call& call, std::string_view idVariable);  // and nobody else's row
    void requireLocation(const JSON& geoPacket) const;
    void requireOpenAccount(const Player& player) const;
    void requireVerified(const Player& player) const;
    void requireMayPlay(const Player& player, const Decimal& stake) const;  // and take on something new
    // The makers have set both bounds: "DEFAULT_MIN_DEPOSIT_AMOUNT", "DEFAULT_MAX_DEPOSIT_AMOUNT".
    void requireWithinBounds(const Decimal& amount, const std::string& kind) const;
    // What a company has handed out pays once, and only what it was made for.
    void spendNonce(const std::string& nonce, const Decimal& amount);

    // Tells a player what has happened without them, with the way to where it did.
    void notify(Player& player, const std::string& title, const std::string& description,
                const std::string& matchupId) const;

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
    std::shared_ptr<CardGateway> cardGateway;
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

    void keepAppointments();
    void waitForNext();

    std::map<std::string, Token> tokens;
    Date lastMoment = now();
    std::multimap<Date, std::function<void()>> appointments;
    AnyCancellable alarm;  // for the next of them
    AnyCancellable rivals;
};

}  // namespace standin
