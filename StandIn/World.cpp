#include "StandIn/World.hpp"

#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/Values/URL.hpp"

namespace standin {

// The drawing of that name among the resources, as apps get their pictures from the web: /welcome.png
static std::optional<std::string> photo(const std::string& path) {
    const std::filesystem::path name = path;
    if (name.extension() != ".png") return std::nullopt;
    auto drawing = Picture::load(resourceFolder() / "StandIn" / name.stem().concat(".svg"));
    if (!drawing) return std::nullopt;
    const Rect frame({}, drawing->size());
    Canvas canvas(frame);
    canvas.picture(drawing, frame);
    Surface pixels(frame.size(), 2);
    pixels.show(canvas.finish());
    return pixels.png();
}

// What players agree to when they join.
static JSON terms() {
    auto term = [](const std::string& title, const std::string& description) {
        return JSON::object({{"title", title}, {"description", description}});
    };
    return JSON::object(
        {{"terms_rows",
          JSON::array({term("Automated Scores Tracking",
                            "Your score is tracked while you play, and the leaderboard shows it at once."),
                       term("Fair play", "One player, one pair of hands.")})}});
}

static JSON howToWin() {
    auto step = [](const std::string& number, const std::string& text) {
        return JSON::object({{"step", number}, {"text", text}});
    };
    const JSON steps =
        JSON::array({step("1", "Join, then start a game. It counts from the first pitch."),
                     step("2", "Play as well as you can. Your best round is the one that counts."),
                     step("3", "Stay ahead until the end. Prizes go straight into your balance.")});
    return JSON::object({{"instructions", JSON::object({{"steps", steps}})}});
}

World::World() {
    network->add(host, *this);
    useNetwork(network);
    backend.on({"CreatePresignedUploadPost"}, [this](const Call&) {
        return JSON::object({{"create_presigned_upload_post",
                              JSON::object({{"url", backend.address + "/uploads/" + newId()}})}});
    });
}

Answer World::answer(const HTTPRequest& request) {
    std::string path = URL::parse(request.url).value().path();
    if (path == "/v1/graphql") return backend.answer(request);
    if (path.starts_with("/pay/")) return {.response = backend.pages.answer(request)};
    if (request.method == "PUT" && path.starts_with("/uploads/")) {
        auto type = request.headers.find("Content-Type");
        files[path] = {.headers = {{"Content-Type", type == request.headers.end() ? "" : type->second}},
                       .body = request.body};
        return {};
    }
    if (auto file = files.find(path); file != files.end()) return {.response = file->second};
    if (auto picture = photo(path))
        return {.response = files[path] = {.headers = {{"Content-Type", "image/png"}}, .body = *picture}};
    return identity.answer(request);
}

Player& World::furnish() {
    Player& visitor = backend.add(Player{.username = "visitor",
                                         .email = "visitor@example.org",
                                         .phoneNumber = "+15555551234",
                                         .balance = 100,
                                         .privateProfile = {{"zip", "10451"}}});
    std::vector<Tournament::Entry> rivals;
    for (int score = 1; auto name : {"casey", "ruth", "jackie", "hank"})
        rivals.push_back(
            {.playerId = backend.add(Player{.username = name, .balance = 10'000}).id, .score = score++});
    auto joined = rivals;
    joined.push_back({.playerId = visitor.id});

    backend.configure("WELCOME_SCREEN_BG_URL", backend.address + "/welcome.png");

    auto details = [this](const std::string& picture, const std::string& description) {
        return Row{{"icon_url", backend.address + "/" + picture + ".png"},
                   {"description", description},
                   {"terms", terms()}};
    };
    auto paid = rivals;
    for (auto& entry : paid) entry.paid = 5;
    Tournament& derby =
        backend.add(Tournament{.title = "Home run derby",
                               .gameId = "HOMERUNS",
                               .maxAttempts = 100,
                               .entries = joined,
                               .details = details("home_runs", "Send as many over the fence as you can.")});
    Tournament& strikeouts =
        backend.add(Tournament{.title = "Strikeout kings",
                               .gameId = "STRIKEOUTS",
                               .maxAttempts = 100,
                               .entries = joined,
                               .details = details("strikeouts", "Three strikes, next one please.")});
    Tournament& money =
        backend.add(Tournament{.title = "Run for the money",
                               .gameId = "RUNS",
                               .rewardType = "POOL_TOURNAMENT_CASH_FIXED_REWARD",
                               .buyIn = 5,
                               .maxAttempts = 3,
                               .entries = paid,
                               .details = details("runs", "Every run counts, and the best share the pot."),
                               .shares = {50, 30, 20}});
    Tournament& sprint = backend.add(
        Tournament{.title = "Ten-minute slugfest",
                   .gameId = "HOMERUNS",
                   .rewardType = "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
                   .buyIn = 2,
                   .maxAttempts = 5,
                   .startsAt = Date::now() + 60,
                   .expiresAt = Date::now() + 660,
                   .details = details("home_runs", "Over before you know it. Then comes the next."),
                   .shares = {60, 40},
                   .isRegular = true});
    backend.add(Tournament{.title = "The regulars' table",
                           .gameId = "HOMERUNS",
                           .maxAttempts = 3,
                           .joinCode = "FIREFLY",
                           .entries = rivals,
                           .details = details("home_runs", "For those who know the word.")});

    for (auto& tournament : backend.tournaments)
        tournament.details["game"] = JSON::object(
            {{"game_id", tournament.gameId}, {"name", tournament.title}, {"how_to_win_labels", howToWin()}});

    const struct {
        const char *id, *name, *category, *picture, *description, *aim;
    } games[] = {
        {"DARTS", "Darts", "bar games", "darts", "First to 301 wins.", "First to 301"},
        {"HOOPS", "Driveway hoops", "backyard", "hoops", "Miss what the other one made, and get a letter.",
         "Fewest letters"},
        {"PING_PONG", "Ping-pong", "tables", "ping_pong", "First to eleven, two ahead.", "First to eleven"},
        {"BAG_TOSS", "Bag toss", "backyard", "bag_toss", "Three points in the hole, one on the board.",
         "Most points"},
        {"EIGHT_BALL", "Eight-ball", "bar games", "eight_ball", "Clear your colour, then sink the black one.",
         "Sink the black one"},
        {"MINI_GOLF", "Mini golf", "backyard", "mini_golf", "Nine holes, fewest strokes.", "Fewest strokes"},
        {"CHECKERS", "Checkers", "tables", "checkers", "Jump them all.", "Jump them all"},
    };
    auto labels = [](const std::string& name, const std::string& description) {
        return JSON::object({{"name", name}, {"description", description}});
    };
    FeaturedRow friendly{.title = "Play a friend", .description = "You name the game, and the stake."};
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
        friendly.tiles.push_back({.gameId = game.id});
    }

    for (auto& [name, city] :
         {std::pair("Old Mill Taproom", "Rivers End"), std::pair("The Lucky Dugout", "Harbour Point"),
          std::pair("Tin Roof Arcade", "Rivers End")})
        backend.locations.push_back({{"id", newId()},
                                     {"name", name},
                                     {"display_name", std::string(name) + ", " + city},
                                     {"city", city},
                                     {"has_active_private_tournaments", true}});
    furnishSports(rivals);
    backend.featured = {
        {.title = "Tonight's tournaments",
         .type = "BIG",
         .tiles = {{.tournamentId = derby.id},
                   {.tournamentId = sprint.id},
                   {.tournamentId = money.id},
                   {.tournamentId = strikeouts.id}}},
        friendly,
    };
    return visitor;
}

// The evening's games and events, and what the rivals make of them.
void World::furnishSports(const std::vector<Tournament::Entry>& rivals) {
    constexpr double minute = 60, hour = 60 * minute;
    const std::map<std::string, Decimal> batting = {{"HITS", 3}, {"RUNS", 2}, {"ERRORS", 1}};
    const struct {
        const char *sport, *home, *away, *event;
        double startsIn;
        std::map<std::string, Decimal> expected;
        std::vector<std::pair<const char*, const char*>> players;  // of both teams in turn
    } games[] = {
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
    int number = 0;
    for (auto& [sport, home, away, event, startsIn, expected, players] : games) {
        const auto& game = backend.professionalGames.emplace_back(
            ProfessionalGame{.sport = sport,
                             .homeTeam = home,
                             .awayTeam = away,
                             .event = event,
                             .startsAt = Date::now() + startsIn,
                             .status = startsIn < 0 ? "IN_PROGRESS" : "PENDING",
                             .isRegular = true});
        const std::string metric = expected.contains("HITS") ? "HITS" : expected.begin()->first;
        std::vector<std::string> ids;
        for (auto& [firstName, lastName] : players) {
            const bool isAtHome = ids.size() % 2 == 0;
            Professional player{.firstName = firstName,
                                .lastName = lastName,
                                .team = isAtHome ? home : away,
                                .gameId = game.id,
                                .expected = expected};
            if (startsIn < 0) player.figures = {{"HITS", int(ids.size()) % 3}, {"RUNS", int(ids.size()) % 2}};
            ids.push_back(backend.professionals.emplace_back(std::move(player)).id);
        }
        if (startsIn > 0)
            backend.recommendations.push_back({.ownerId = ids[0], .opponentId = ids[1], .metric = metric});
        for (std::size_t first = 0; first < 4; ++first, ++number) {
            Player& rival = *backend.findPlayer(rivals[std::size_t(number) % rivals.size()].playerId);
            Matchup& matchup = backend.matchups.emplace_back(
                Matchup{.creatorId = rival.id,
                        .stake = 5 * (1 + number % 4),
                        .groups = {{.professionalId = ids[first], .metric = metric},
                                   {.professionalId = ids[(first + 1) % ids.size()], .metric = metric}},
                        .createdAt = Date::now() - number * 300,
                        .isPublic = true});
            backend.join(matchup, rival, matchup.groups[0].id);
        }
    }
}

}  // namespace standin
