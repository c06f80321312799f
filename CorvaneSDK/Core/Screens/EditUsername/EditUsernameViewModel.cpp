/*
 * Checks a new username and saves it for the signed-in player. submit() runs change() as a
 * submission: the length is tested locally, then the server validates the name, and then the
 * mutation stores it. A throw at any step ends the attempt with an error message and leaves
 * success unset.
 */
#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameViewModel.hpp"

#include <stdexcept>

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/UsernameValidationQuery.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

void EditUsernameViewModel::init() {
    submission.onFailure(
        [tell = LoggedFailure{.log = "Failed to verify username: "}](const std::exception& error) {
            const bool isRefusal = dynamic_cast<const std::runtime_error*>(&error);  // which is no failure
            return isRefusal ? error.what() : tell(error);
        });
    // Live updates may not come, and the name may be theirs also when the answer to the change was lost.
    isLoading.onSet([this](bool wasLoading) {
        if (wasLoading) user->refresh();
    });
}

void EditUsernameViewModel::submit() {
    submission.start([this]() -> Async<> {
        co_await change(username());
        success = true;
    });
}

// The name is taken by value, so edits during the requests cannot make the validated name differ
// from the saved one.
Async<> EditUsernameViewModel::change(std::string name) {
    std::size_t length = characterCount(name);
    if (length == 0) throw std::invalid_argument("Username cannot be empty.");
    // Lengths 4 to 14 pass, both ends included; 3 and 15 are refused before a request is made.
    if (length < 4 || length > 14)
        throw std::invalid_argument(
            "Username must be less than 15 characters, and longer than 3 characters.");

    auto answer = co_await api->fetch(GraphSchema::UsernameValidationQuery{name});
    if (!answer.validateUsername())
        throw std::runtime_error("Failed to verify username, please try again later.");
    // The name may be refused because the player already has it, for instance from an earlier
    // change whose answer got lost. In that case the function returns normally, which counts as
    // success, and no mutation is sent.
    if (!answer.validateUsername()->success()) {
        const UserFiringQuery player{user->userId()};
        const auto known = player.map(co_await api->fetch(player.query()));
        if (known && known->username == name) co_return;
        throw std::runtime_error("This username is already taken, please enter a different one.");
    }
    if (!co_await api->mutation(UpdateUsername{user->userId(), name}))
        throw std::runtime_error("Failed to update username, please try again later.");
}

}  // namespace corvane
