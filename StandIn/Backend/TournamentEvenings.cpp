// How tournaments go, from the first entry to the last cent, also when nobody looks.
#include <algorithm>
#include <tuple>

#include "Platform/Async/Random.hpp"
#include "Platform/Values/NumberText.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"

namespace standin {

// --- Rounds ---

Tournament::Entry* Tournament::entryOf(const std::string& playerId) {
    // The pointer leads into the vector of entries, so it holds only until another entry is added.
    // join() therefore takes a fresh one from emplace_back.
    auto found = std::ranges::find(entries, playerId, &Entry::playerId);
    return found == entries.end() ? nullptr : &*found;
}

void Tournament::beginRound(Entry& entry) {
    entry.attempt++;
    entry.attemptScore = 0;
    entry.finishedAt = std::nullopt;
    // The best score of the earlier rounds isn't reset, so this is the place the player held
    // before the new round. standingJSON() later compares it with the current one.
    entry.placeBefore = placeOf(entry);
}

void Tournament::setScore(Entry& entry, int64_t score) {
    entry.attemptScore = score;
    // A weaker round never lowers the best: with 7 as the best, a new round at 3 gives
    // attemptScore 3 and score 7. Even a first score of 0 fills the optional, and from then on the
    // entry counts as played.
    entry.score = std::max(entry.score.value_or(0), score);
}

// What goes into the rounds is attemptScore, so the last setScore() has to come first.
void Tournament::endRound(Entry& entry, Date now) {
    entry.finishedAt = now;
    entry.rounds.push_back({entry.attemptScore, now});
    entry.hasNews = true;
}

int64_t Tournament::placeOf(const Entry& entry) const {
    // An empty score is less than any number, so whoever has none stands behind all who have one.
    // Scores of 9, 7, 7 and 4 give the places 1, 2, 2 and 4.
    return 1 + std::ranges::count_if(entries, [&](const Entry& other) { return other.score > entry.score; });
}

// --- Money ---

void Backend::join(Tournament& tournament, Player& player) {
    auto* entry = tournament.entryOf(player.id);
    if (entry && !tournament.hasRoundFor(*entry)) throw Refusal("You have joined this tournament already");
    if (!entry && !tournament.hasRoom()) throw Refusal("This tournament is full");
    // The refusals above come first so that they cost the player nothing. The entry changes only
    // afterwards, so a payment that throws leaves no entry or new round behind.
    wallets.move(player, {-tournament.buyIn, TransactionType::matchup, TransactionMethod::hold});
    if (entry)
        tournament.beginRound(*entry);
    else
        entry = &tournament.entries.emplace_back(Tournament::Entry{.playerId = player.id, .joinedAt = now()});
    entry->paid += tournament.buyIn;
}

Decimal Tournament::pot() const {
    Decimal pot = 0;
    for (auto& entry : entries) pot += entry.paid;
    return pot;
}

// Those who tie share what their places win together.
std::map<std::string, Decimal> Tournament::prizes() const {
    std::map<std::string, Decimal> prizes;
    std::vector<const Entry*> ranking;
    for (auto& entry : entries) {
        prizes[entry.playerId] = 0;
        if (entry.score) ranking.push_back(&entry);
    }
    std::ranges::sort(ranking, [](const Entry* a, const Entry* b) {
        // Both point into the same vector, where addresses rise in the order of joining.
        return std::tie(b->score, a) < std::tie(a->score, b);  // of equals, who came first
    });
    const auto places = std::min(shares.size(), ranking.size());
    // Without a score or without shares there is nobody to win, so all get back what they paid.
    // end() relies on this to refund a tournament that nobody played.
    if (places == 0) {
        for (auto& entry : entries) prizes[entry.playerId] = entry.paid;
        return prizes;
    }

    const auto share = [&](std::size_t begin, std::size_t end) {
        int64_t sum = 0;
        for (auto place = begin; place < std::min(end, places); ++place) sum += shares[place];
        return sum;
    };
    const Decimal pot = this->pot();
    Decimal left = pot;
    for (std::size_t begin = 0, end = 0; begin < places; begin = end) {
        while (end < ranking.size() && ranking[end]->score == ranking[begin]->score) ++end;
        // Dividing by the shares of the filled places hands out the whole pot even if fewer have
        // scored than there are shares. With a pot of 100, shares of 50, 30 and 20 and scores of
        // 9, 7, 7 and 7, the first wins 50 and the other three split 30 + 20, which is 16.66 each.
        // Rounding down keeps the sum within the pot; here 0.02 is left over.
        const Decimal each =
            (pot * share(begin, end) / share(0, places) / (end - begin)).rounded(2, Rounding::down);
        for (auto place = begin; place < end; ++place) prizes[ranking[place]->playerId] = each;
        left -= each * (end - begin);
    }
    prizes[ranking[0]->playerId] += left;  // the cents that can't be shared
    return prizes;
}

void Backend::end(Tournament& tournament) {
    // The status changes below once the prizes are paid, so a second call pays nobody twice.
    if (tournament.status != "OPEN") return;
    const bool wasPlayed =
        std::ranges::any_of(tournament.entries, [](auto& entry) { return entry.score.has_value(); });
    for (auto& [playerId, prize] : tournament.prizes()) {
        Player& player = *findPlayer(playerId);
        wallets.move(player, {prize, TransactionType::matchup,
                              wasPlayed ? TransactionMethod::win : TransactionMethod::tie});
        notify(player, tournament.title + " is over",
               prize.isZero() ? "See how it ended." : moneyText(prize) + " has been added to your balance.",
               tournament.id);
    }
    tournament.status = wasPlayed ? "CLOSED" : "CANCELED_THROUGH_API";
    for (auto& entry : tournament.entries) {
        // A round that is still going ends with the score it has reached; one that was bought but
        // not begun counts as 0.
        if (entry.score && !entry.finishedAt) tournament.endRound(entry, now());
        // This is set again even for those who have seen their last round, because the final
        // result is news too.
        entry.hasNews = wasPlayed && entry.score;
    }
}

// --- Rivals ---

// They join what is open, and bat where they have joined.
static void rivalMoves(Backend& backend, Player& rival) {
    std::vector<Tournament*> open;
    for (auto& tournament : backend.tournaments)
        if (tournament.isOpen(backend.now())) open.push_back(&tournament);
    if (open.empty()) return;
    Tournament& tournament = *open[randomSource().below(open.size())];
    auto* entry = tournament.entryOf(rival.id);
    if (!entry) {
        if (tournament.hasRoom() && rival.balance >= tournament.buyIn) backend.join(tournament, rival);
    } else if (tournament.startsAt <= backend.now() && !entry->finishedAt) {
        // Adding 0 still records a score. A rival plays one round only: once finishedAt is set,
        // neither branch applies to him.
        tournament.setScore(*entry, entry->attemptScore + int64_t(randomSource().below(3)));
        // Their game ends some time, or nobody else could win.
        constexpr int movesInGame = 6;
        if (randomSource().below(movesInGame) == 0) tournament.endRound(*entry, backend.now());
    }
}

// On the games page it takes the place of the last one.
static void beginNext(Backend& backend, const Tournament& last) {
    constexpr double pause = 60;
    Tournament next = last;
    next.id = newId();
    next.status = "OPEN";
    next.startsAt = backend.now() + pause;
    // The length stays the same: after one of seven days comes another of seven days.
    next.expiresAt = next.startsAt + (last.expiresAt - last.startsAt);
    next.entries.clear();
    for (auto& row : backend.featured)
        for (auto& tile : row.tiles)
            if (tile.tournamentId == last.id) tile.tournamentId = next.id;
    // The caller's reference to the last tournament may not survive this, so everything that reads
    // it comes before.
    backend.add(std::move(next));
}

void Backend::letRivalsPlay() {
    rivals = mainQueue().repeating(secondsPerMove, [this] {
        // beginNext() adds to the tournaments during this loop, so it goes by index and reads the
        // size anew each time. An iterator might not survive the addition.
        for (std::size_t i = 0; i < tournaments.size(); ++i) {
            Tournament& tournament = tournaments[i];
            if (tournament.status != "OPEN" || now() < tournament.expiresAt) continue;
            end(tournament);
            if (tournament.isRegular) beginNext(*this, tournament);
        }
        playProfessionalGames(*this);
        std::vector<Player*> idle;
        for (auto& player : players)
            if (!player.isPerson()) idle.push_back(&player);
        if (!idle.empty()) {
            Player& rival = *idle[randomSource().below(idle.size())];
            rivalMoves(*this, rival);
            rivalTakesSides(*this, rival);
        }
        publish();
    });
}

}  // namespace standin
