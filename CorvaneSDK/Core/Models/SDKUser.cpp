/*
 * Copies a user into the snapshot type, taking the public fields in any case and the private ones
 * only when the user carries them.
 */
#include "CorvaneSDK/Core/Models/SDKUser.hpp"

namespace corvane {

SDKUser SDKUser::from(const CorvaneUser& user) {
    SDKUser snapshot{
        .id = user.id,
        .username = user.username,
        .avatarURL = user.avatarURL,
        .address = Address(),
    };
    // Without private data the address stays the empty one set above, and the other private fields
    // keep the defaults of SDKUser.
    if (const auto& known = user.private_) {
        snapshot.phoneNumber = known->phoneNumber;
        snapshot.email = known->email;
        snapshot.firstName = known->firstName;
        snapshot.lastName = known->lastName;
        // These values are matched by position, not by name, so their order has to follow Address.
        snapshot.address = {known->address, known->addressCont, known->city, known->state, known->zip};
        snapshot.balance = known->balance;
        snapshot.accountStatus = known->accountStatus;
    }
    return snapshot;
}

}  // namespace corvane
