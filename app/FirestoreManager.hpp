#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Storage/DocumentDatabase.hpp"
#include "app/BaseballGame.hpp"
#include "app/Shared.hpp"

namespace diamondel {

class FirestoreError : public std::runtime_error {
 public:
    enum class Reason { noUserID, documentNotFound, encodingFailed, decodingFailed };
    explicit FirestoreError(Reason reason);
    Reason reason;
};

// Keeps the played games, each as one document. Who isn't signed in has an anonymous id of this installation.
// Failures of the database and of reading a record come through as they are.
class FirestoreManager : public platform::ObservableObject, public Shared<FirestoreManager> {
 public:
    FirestoreManager();

    platform::Published<std::string> anonymousUserID{this};

    platform::Async<> saveGame(BaseballGame game);
    // Those of the player who is signed in, the newest first.
    platform::Async<std::vector<BaseballGame>> fetchGames(int limit);
    platform::Async<std::optional<BaseballGame>> fetchGame(std::string id);

 private:
    platform::DocumentDatabase database;
};

}  // namespace diamondel
