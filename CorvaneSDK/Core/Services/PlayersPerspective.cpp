/*
 * Answers from the running services and settings, looking them up at each call, so a changed
 * configuration shows in the next answer.
 */
#include "CorvaneSDK/Core/Services/PlayersPerspective.hpp"

#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

const CorvaneUser& PlayersPerspective::currentUser() const {
    // Refers into the UserService's published user, so callers should copy whatever must outlast a
    // change of it.
    return container().resolve<UserService>()->currentUser.value();
}

int PlayersPerspective::gypMaxTeamSize() const {
    return container().resolve<ConfigurationService>()->gypMaxTeamSize();
}

double PlayersPerspective::liveContestMaxAcceptMinutes() const {
    return container().resolve<ConfigurationService>()->liveContestMaxAcceptMinutes();
}

bool PlayersPerspective::allowsTestingOverrides() const {
    return settings().environment != CorvaneEnvironment::production;
}

}  // namespace corvane
