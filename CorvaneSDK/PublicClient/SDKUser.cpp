/*
 * Copies a CorvaneUser into the host's form; dateOfBirth is not filled.
 */
#include "CorvaneSDK/PublicClient/SDKUser.hpp"

namespace corvane {

SDKUser SDKUser::from(const CorvaneUser& user) {
    // The address is present from the start, with empty members, even when there is no private
    // profile. In that case balance stays zero and accountStatus unverified.
    SDKUser seen{.id = user.id, .username = user.username, .avatarURL = user.avatarURL, .address = Address()};
    if (const auto& profile = user.private_) {
        seen.phoneNumber = profile->phoneNumber;
        seen.email = profile->email;
        seen.firstName = profile->firstName;
        seen.lastName = profile->lastName;
        seen.address = {
            .address = profile->address,
            .addressCont = profile->addressCont,
            .city = profile->city,
            .state = profile->state,
            .zip = profile->zip,
        };
        seen.balance = profile->balance;
        seen.accountStatus = profile->accountStatus;
    }
    return seen;
}

}  // namespace corvane
