/*
 * Fills a backend with enough to look around in: a visitor with some money, four rivals,
 * tournaments, games among friends, places and sports events. World::furnish() is the way in and
 * calls the helpers one after the other; the rivals come early, since their ids go into the
 * tournaments' entries and into the matchups on professionals. Times are counted from the moment
 * of the call, so an event that should start soon does so on any day. Picture addresses are put
 * together as text here, so backend.address must be set beforehand.
 */
#include "StandIn/World.hpp"

namespace standin {

namespace {

using Entries = std::vector<Tournament::Entry>;

Entries addRivals(Backend& backend) {
    Entries rivals;
    // The scores run from 1 for casey to 4 for hank, so no two rivals are level. An entry needs
    // the id of a stored player, which is why the player is added within the same expression.
    for (int score = 1; auto name : {"casey", "ruth", "jackie", "hank"})
        rivals.push_back(
            {.playerId = backend.add(Player{.username = name, .balance = 10'000}).id, .score = score++});
    return rivals;
}

// --- Tournaments ---

// What players agree to when they join.
JSON terms() {
    auto term = [](const std::string& title, const std::string& description) {
        return JSON::object({{"title", title}, {"description", description}});
    };
    return JSON::object(
        {{"terms_rows",
          JSON::array({term("Automated Scores Tracking",
                            "Your score is tracked while you play, and the leaderboard shows it at once."),
                       term("Fair play", "One player, one pair of hands.")})}});
}

JSON howToWin() {
    auto step = [](const std::string& number, const std::string& text) {
        return JSON::object({{"step", number}, {"text", text}});
    };
    const JSON steps =
        JSON::array({step("1", "Join, then start a game. It counts from the first pitch."),
                     step("2", "Play as well as you can. Your best game is the one that counts."),
                     step("3", "Stay ahead until the end. Cash prizes go straight into your balance.")});
    return JSON::object({{"instructions", JSON::object({{"steps", steps}})}});
}

// Adds five tournaments and returns a row with tiles for four of them. The rivals' entries are
// copied twice: joined has the visitor as well, without a score set here, while paid leaves the
// visitor out, who can then still buy in.
FeaturedRow addTournaments(Backend& backend, const Player& visitor, const Entries& rivals) {
    auto joined = rivals, paid = rivals;
    joined.push_back({.playerId = visitor.id});
    // The same 5 as the buyIn of "Run for the money", which uses these entries, so the two must
    // change together. The four rivals have put up 20 in all.
    for (auto& entry : paid) entry.paid = 5;
    const auto details = [&](const std::string& picture, const std::string& description) {
        return Row{{"icon_url", backend.address + "/" + picture + ".png"},
                   {"description", description},
                   {"terms", terms()}};
    };
    // This reference and the next three are read for their ids at the end, after more tournaments
    // have been added. Adding one must therefore leave the earlier ones where they are.
    const Tournament& derby =
        backend.add(Tournament{.title = "Home run derby",
                               .gameId = "HOMERUNS",
                               .maxAttempts = 100,
                               .entries = joined,
                               .details = details("home_runs", "Send as many over the fence as you can.")});
    const Tournament& strikeouts =
        backend.add(Tournament{.title = "Strikeout kings",
                               .gameId = "STRIKEOUTS",
                               .maxAttempts = 100,
                               .entries = joined,
                               .details = details("strikeouts", "Three strikes, next one please.")});
    // The shares of both cash tournaments add up to 100: 50, 30 and 20 here, 60 and 40 in the next
    // one. Whoever adds a place has to take its part from the others.
    const Tournament& money = backend.add(Tournament{
        .title = "Run for the money",
        .gameId = "RUNS",
        .rewardType = "POOL_TOURNAMENT_CASH_FIXED_REWARD",
        .buyIn = 5,
        .maxAttempts = 3,
        .expiresAt = Date::now() + 3600,
        .entries = paid,
        .details = details("runs", "The most runs in one game win, and the best three share the pot."),
        .shares = {50, 30, 20},
        .isRegular = true});
    // It starts after 60 seconds and ends after 660, which leaves 600 seconds, the ten minutes of
    // its title. Nobody has joined yet.
    const Tournament& sprint = backend.add(Tournament{
        .title = "Ten-minute slugfest",
        .gameId = "HOMERUNS",
        .rewardType = "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
        .buyIn = 2,
        .maxAttempts = 5,
        .startsAt = Date::now() + 60,
        .expiresAt = Date::now() + 660,
        .details = details("home_runs", "The most home runs in one game win. It lasts ten minutes in all."),
        .shares = {60, 40},
        .isRegular = true});
    // Its reference isn't kept, because it gets no tile in the row below. The visitor isn't among
    // its entries either.
    backend.add(Tournament{.title = "The regulars' table",
                           .gameId = "HOMERUNS",
                           .maxAttempts = 3,
                           .joinCode = "FIREFLY",
                           .entries = rivals,
                           .details = details("home_runs", "For those who know the word.")});
    // Done after the last add, because it repeats the game and the title of the tournament itself.
    // It goes through all that the backend holds, so tournaments from before this call get the
    // entry too, and a "game" already in their details is replaced.
    for (auto& tournament : backend.tournaments)
        tournament.details["game"] = JSON::object(
            {{"game_id", tournament.gameId}, {"name", tournament.title}, {"how_to_win_labels", howToWin()}});
    return {.title = "Tonight's tournaments",
            .type = "BIG",
            .tiles = {{.tournamentId = derby.id},
                      {.tournamentId = sprint.id},
                      {.tournamentId = money.id},
                      {.tournamentId = strikeouts.id}}};
}

// --- Games among friends ---

FeaturedRow addGames(Backend& backend) {
    // Each line makes both a game and its tile, and the order here is the order of the tiles. A
    // picture is named without address or ending: "darts" becomes "/darts.png" after the backend's
    // address.
    const struct {
        const char *id, *name, *category, *picture, *description, *aim;
    } games[] = {
        {"DARTS", "Darts", "bar games", "darts", "First to 301 wins.", "First to 301"},
        {"HOOPS", "Driveway hoops", "backyard", "hoops", "Miss what the other one made, and get a letter.",
         "Fewest letters"},
        {"PING_PONG", "Ping-pong", "tables", "ping_pong", "First to eleven, two ahead.", "First to eleven"},
        {"BAG_TOSS", "Bag toss", "backyard", "bag_toss", "Three points in the hole, one on the board.",
         "Most points"},
        {"EIGHT_BALL", "Eight-ball", "bar games", "eight_ball", "Clear your color, then sink the black one.",
         "Sink the black one"},
        {"MINI_GOLF", "Mini golf", "backyard", "mini_golf", "Nine holes, fewest strokes.", "Fewest strokes"},
        {"CHECKERS", "Checkers", "tables", "checkers", "Jump them all.", "Jump them all"},
    };
    const auto labels = [](const std::string& name, const std::string& description) {
        return JSON::object({{"name", name}, {"description", description}});
    };
    FeaturedRow row{.title = "Play a friend", .description = "You name the game, and the stake."};
    for (auto& game : games) {
        backend.games.push_back(
            {.id = game.id,
             .name = game.name,
             .categories = {game.category},
             .details = {{"description", game.description},
                         {"image_bg_url", backend.address + "/" + game.picture + ".png"},
                         {"how_to_win_labels", labels(game.aim, game.description)},
                         {"track_results_labels",
                          labels("By hand", "Whoever has created the matchup says how it ended.")}}});
        // The tile refers to the game by the same id, so it can't point to one that wasn't added.
        row.tiles.push_back({.gameId = game.id});
    }
    return row;
}

// The name that is displayed joins two columns, as in "Old Mill Taproom, Rivers End", while the
// city is also kept by itself.
void addPlaces(Backend& backend) {
    struct Place {
        const char *id, *name, *city;
    };
    // They are still there on the next evening, for whoever has chosen one.
    for (const auto& [id, name, city] :
         {Place{"5E0C1D5A-2F0B-4B7E-9C53-0A4D3B1F7A01", "Old Mill Taproom", "Rivers End"},
          Place{"5E0C1D5A-2F0B-4B7E-9C53-0A4D3B1F7A02", "The Lucky Dugout", "Harbour Point"},
          Place{"5E0C1D5A-2F0B-4B7E-9C53-0A4D3B1F7A03", "Tin Roof Arcade", "Rivers End"}})
        backend.locations.push_back({{"id", id},
                                     {"name", name},
                                     {"display_name", std::string(name) + ", " + city},
                                     {"city", city},
                                     {"has_active_private_tournaments", true}});
}

// --- What professionals do, and what the rivals make of it ---

struct Event {
    // Two teams fill home and away and leave the title empty; single contests do it the other way
    // round.
    const char *sport, *home, *away, *title;
    // In seconds from now, and negative when the event is already under way.
    double startsIn;
    // By metric. It must not be empty, because addEvents() takes the first one where HITS is
    // missing.
    std::map<std::string, Decimal> expected;
    std::vector<std::pair<const char*, const char*>> players;  // of both teams in turn
};

// The cases are mixed on purpose of the times: one event began two minutes ago, four start within
// minutes, and one is 26 hours ahead and so never today. All have at least four players, which
// addEvents() relies on, as it gives each of the four rivals a player of their own.
std::vector<Event> events() {
    constexpr double minute = 60, hour = 60 * minute;
    const std::map<std::string, Decimal> batting = {{"HITS", 3}, {"RUNS", 2}, {"ERRORS", 1}};
    return {
        {"BASEBALL",
         "Otters",
         "Lanterns",
         "",
         3 * minute,
         batting,
         {{"Mateo", "Reyes"}, {"Tunde", "Okafor"}, {"Silas", "Whitlock"}, {"Jun", "Ishida"}}},
        {"BASEBALL",
         "Foxgloves",
         "Anvils",
         "",
         -2 * minute,
         batting,
         {{"Dario", "Quint"}, {"Owen", "Barrowby"}, {"Kofi", "Mensworth"}, {"Luis", "Calderas"}}},
        {"SOFTBALL",
         "Kestrels",
         "Driftwood",
         "",
         26 * hour,
         batting,
         {{"Ines", "Varga"}, {"Pia", "Lindqvist"}, {"Noor", "Haddadi"}, {"Wren", "Tolliver"}}},
        {"ROWING",
         "",
         "",
         "Single sculls",
         2 * minute,
         {{"FINISH_POSITION", 3}},
         {{"Greta", "Halloran"}, {"Mina", "Osei"}, {"Tove", "Brandt"}, {"Alba", "Ferrer"}, {"June", "Pike"}}},
        {"GOLF",
         "",
         "",
         "First round",
         1 * minute,
         {{"STROKES", 70}},
         {{"Bram", "Velden"}, {"Ezra", "Coyle"}, {"Hugo", "Santoro"}, {"Ravi", "Menon"}}},
        {"DARTS",
         "",
         "",
         "Quarter-finals",
         4 * minute,
         {{"SCORES_180S", 4}, {"HIGHEST_CHECKOUT", 60}},
         {{"Nell", "Garrick"}, {"Otto", "Lund"}, {"Cass", "Wetherby"}, {"Dev", "Anand"}}},
    };
}

// Tells their ids.
std::vector<std::string> addPlayers(Backend& backend, const Event& event, const std::string& gameId) {
    // In the order of event.players, so that addEvents() can pick players by their place.
    std::vector<std::string> ids;
    for (auto& [firstName, lastName] : event.players) {
        // The size of ids is the place of the current player, as the id is added at the end of the
        // loop. Places 0 and 2 play at home, 1 and 3 away. In a single contest both names are
        // empty, so the team is too.
        const bool isAtHome = ids.size() % 2 == 0;
        Professional player{.firstName = firstName,
                            .lastName = lastName,
                            .team = isAtHome ? event.home : event.away,
                            .gameId = gameId,
                            .expected = event.expected};
        // Only an event under way has figures. Four players get 0, 1, 2, 0 HITS and 0, 1, 0, 1
        // RUNS, so they differ without being random.
        if (event.startsIn < 0)
            player.figures = {{"HITS", int(ids.size()) % 3}, {"RUNS", int(ids.size()) % 2}};
        ids.push_back(backend.professionals.emplace_back(std::move(player)).id);
    }
    return ids;
}

void addEvents(Backend& backend, const Entries& rivals) {
    for (const Event& event : events()) {
        // The game is stored first, because the players carry its id.
        const std::string gameId =
            backend.professionalGames
                .emplace_back(ProfessionalGame{.sport = event.sport,
                                               .homeTeam = event.home,
                                               .awayTeam = event.away,
                                               .event = event.title,
                                               .startsAt = Date::now() + event.startsIn,
                                               .status = event.startsIn < 0 ? "IN_PROGRESS" : "PENDING",
                                               .isRegular = true})
                .id;
        const auto ids = addPlayers(backend, event, gameId);
        // A map is sorted by key, so the first metric isn't the one written first: for darts it is
        // HIGHEST_CHECKOUT, not SCORES_180S. With batting it would be ERRORS, which is why HITS is
        // asked for by name.
        const std::string metric = event.expected.contains("HITS") ? "HITS" : event.expected.begin()->first;
        // Places 0 and 1 belong to different teams where there are teams, so the two are real
        // opponents. An event that has begun gets no recommendation.
        if (event.startsIn > 0)
            backend.recommendations.push_back({.ownerId = ids[0], .opponentId = ids[1], .metric = metric});
        // Each rival backs the player at their own place against the next one. With four players
        // the last rival has 3 against 0, which the remainder brings about; with five it is 3
        // against 4. ids[first] has no such remainder, so there must be at least as many players
        // as rivals.
        for (std::size_t first = 0; first < rivals.size(); ++first) {
            // Counted before the new matchup is added, and over all events, so stake and age go on
            // changing from one event to the next. Counts of 0 to 4 give stakes of 5, 10, 15, 20
            // and 5 again, and ages of 0, 300, 600, 900 and 1200 seconds.
            const int before = int(backend.matchups.size());
            // The rivals must be in this same backend already, since the result is used without a
            // look at whether one was found.
            Player& rival = *backend.findPlayer(rivals[first].playerId);
            Matchup& matchup = backend.matchups.emplace_back(
                Matchup{.creatorId = rival.id,
                        .stake = 5 * (1 + before % 4),
                        .groups = {{.professionalId = ids[first], .metric = metric},
                                   {.professionalId = ids[(first + 1) % ids.size()], .metric = metric}},
                        .createdAt = Date::now() - before * 300,
                        .isPublic = true});
            // The creator takes the first group, and nobody is put into the second one here.
            backend.join(matchup, rival, matchup.groups[0].id);
        }
    }
}

}  // namespace

Player& World::furnish() {
    backend.configure("WELCOME_SCREEN_BG_URL", backend.address + "/welcome.png");
    backend.configure("GYP_CHOOSE_GAME_BANNER", backend.address + "/home_runs.png");
    // The reference is returned at the end, after the rivals have been added, so adding players
    // must leave this one in place. The balance of 100 covers the buy-ins of 5 and 2 many times
    // over.
    Player& visitor = backend.add(Player{.username = "visitor",
                                         .email = "visitor@example.org",
                                         .phoneNumber = "+15555551234",
                                         .balance = 100,
                                         .privateProfile = {{"zip", "10451"}}});
    const Entries rivals = addRivals(backend);
    // Both rows are kept until the next line, which sets their order: tournaments first, then
    // games. It replaces whatever was featured before.
    const FeaturedRow tonight = addTournaments(backend, visitor, rivals), friendly = addGames(backend);
    backend.featured = {tonight, friendly};
    addPlaces(backend);
    // Needs the rivals as players, not just as entries, because they create and join the matchups.
    addEvents(backend, rivals);
    return visitor;
}

}  // namespace standin
