/*
 * Keeps played games in a database file on the device, one document per game under the game's id.
 * Saving works with or without a signed-in player, while both ways of reading need one and throw
 * noUserID otherwise. They find a player's games by the userId field, which saveGame adds to the
 * encoded game.
 */
#include "app/FirestoreManager.hpp"

#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"
#include "app/Corvane.hpp"
#include "app/Environment.hpp"
#include "app/QelmLogger.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr const char* gamesCollection = "baseball_games";
constexpr const char* anonymousKey = "anonymousUserID";

std::string signedInUser() {
    auto id = corvane().userID();
    if (!id) throw FirestoreError(FirestoreError::Reason::noUserID);
    return *id;
}

std::optional<std::string> environmentName() {
    using enum ::corvane::CorvaneEnvironment;
    auto environment = Environment::environment();
    // An empty optional differs from both values, so it returns here and the dereference below
    // always has something to read.
    if (environment != production && environment != sandbox) return {};
    return std::string(deploymentName(*environment));
}

}  // namespace

// The reason's number picks the text, so documentNotFound, which is 1, takes the second. The texts
// must keep the order of the enumerators.
FirestoreError::FirestoreError(Reason reason)
    : std::runtime_error(std::array{"User not logged in", "Document not found", "Failed to encode game data",
                                    "Failed to decode game data"}[static_cast<std::size_t>(reason)]),
      reason(reason) {}

FirestoreManager::FirestoreManager() : database(appFolders().support.path() / "diamondel.sqlite") {
    // Makes the id on the first start and stores it, so later starts find the same one. The read
    // below relies on a value being there by then.
    if (userDefaults().string(anonymousKey).value_or("").empty()) {
        userDefaults().set(anonymousKey, UUID::random().toString());
    }
    anonymousUserID = *userDefaults().string(anonymousKey);
    QelmLogger::shared()->log("Anonymous User ID: " + anonymousUserID());
}

Async<> FirestoreManager::saveGame(BaseballGame game) {
    auto user = corvane().userID();
    std::string anonymous = "anonymous_" + anonymousUserID();
    const JSON record = encoded(game);
    std::vector<JSON::Field> fields;
    for (const auto& [name, value] : record.members()) fields.emplace_back(name.text(), value);
    // Holds the signed-in player or, without one, the anonymous id with its prefix. Games saved
    // while signed out therefore don't turn up in that player's fetchGames.
    fields.emplace_back("userId", user.value_or(anonymous));
    fields.emplace_back("corvaneUserId", user);
    fields.emplace_back("anonymousUserId", anonymous);
    fields.emplace_back("environment", environmentName());
    // Saving again under the same id updates the one document, so a game can be stored after every
    // statistic.
    co_await database.merge(gamesCollection, game.id, JSON::object(std::move(fields)));
    QelmLogger::shared()->log("Game saved/updated in Firestore: " + game.id, "Firestore");
}

Async<std::vector<BaseballGame>> FirestoreManager::fetchGames(int limit) {
    auto documents = co_await database.find({.collection = gamesCollection,
                                             .field = "userId",
                                             .equals = signedInUser(),
                                             .descendingBy = "createdAt",
                                             .limit = limit});
    std::vector<BaseballGame> games;
    // One record that can't be decoded fails the whole fetch.
    for (const JSON& document : documents) games.push_back(decoded<BaseballGame>(document));
    QelmLogger::shared()->log("Fetched " + std::to_string(games.size()) + " games from Firestore",
                              "Firestore");
    co_return games;
}

Async<std::optional<BaseballGame>> FirestoreManager::fetchGame(std::string id) {
    std::string user = signedInUser();
    auto document = co_await database.read(gamesCollection, id);
    // Earlier versions named some documents by player and game.
    if (!document || (*document)["userId"].string() != user) {
        document = co_await database.read(gamesCollection, user + "_" + id);
    }
    if (!document) co_return std::nullopt;
    co_return decoded<BaseballGame>(*document);
}

}  // namespace diamondel
