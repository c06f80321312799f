/*
 * Builds users and their private details from the backend's fragments, and keeps one date of birth
 * in the device's defaults. A full user is a public user with private details and testing
 * overrides added on top. Who is signed in, and whether overrides count, is asked of the
 * Perspective in the container, so these calls depend on that service.
 */
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

#include "CorvaneSDK/Core/Models/Perspective.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/FullUser.hpp"
#include "GeneratedAPI/PrivateUser.hpp"
#include "GeneratedAPI/PublicUser.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Calendar.hpp"

namespace corvane {

namespace {

constexpr auto dateOfBirthKey = "dateOfBirth";

// Absent and empty text count alike as not filled in.
bool filled(const std::optional<std::string>& text) {
    return text && !text->empty();
}

}  // namespace

PrivateInfo PrivateInfo::from(const GraphSchema::PrivateUser& user) {
    // An absent amount counts as 0, so the total can be formed from either one: 20 in cash and no
    // corvaneBucks give a balance of 20.
    const Decimal cash = user.balance().value_or(0);
    const Decimal corvaneBucks = user.corvaneBucksBalance().value_or(0);
    return {
        .globalId = user.globalId(),
        .address = user.address(),
        .addressCont = user.addressCont(),
        .city = user.city(),
        .email = user.email(),
        .balance = cash + corvaneBucks,
        .cashBalance = cash,
        .corvaneBucksBalance = corvaneBucks,
        .lastName = user.lastName().value_or(""),
        .firstName = user.firstName().value_or(""),
        .phoneNumber = user.phoneNumber(),
        .state = user.state(),
        .zip = user.zip(),
        .accountStatus = fromRawValue<VerificationStatus>(user.accountStatus().value_or(""))
                             .value_or(VerificationStatus::unverified),
        .kycFailureCode = fromRawValue<KycFailureCode>(user.kycFailureCode().value_or("")),
        .referralBonusEligible = user.referralBonusEligible().value_or(false),
        .taxInfoCollected = user.taxInfoCollected().value_or(false),
        .tosAcceptTimestamp = user.tosAcceptTimestamp(),
    };
}

bool PrivateInfo::hasEmailAndZip() const {
    return filled(email) && filled(zip);
}

TestingOverrides TestingOverrides::from(const std::optional<JSON>& overrides) {
    // Absent overrides return first, which also makes the dereference below valid. A key that
    // holds no boolean leaves its switch off.
    if (!overrides || !container().resolve<Perspective>()->allowsTestingOverrides()) return {};
    return {.disableBiometrics = (*overrides)["disableBiometrics"].boolean().value_or(false)};
}

// Leaves private_ and the testing overrides at their defaults. Loyalty points come as a double and
// are kept as a whole number, 0 if the double can't be converted.
CorvaneUser CorvaneUser::from(const GraphSchema::PublicUser& user,
                              std::optional<std::string> socialConnectionId) {
    return {
        .id = user.id(),
        .socialConnectionId = std::move(socialConnectionId),
        .username = user.username().value_or(""),
        .avatarURL = user.avatarUrl(),
        .loyaltyPoints = Decimal::fromDouble(user.loyaltyPoints()).value_or(0).toInteger(),
    };
}

CorvaneUser CorvaneUser::from(const GraphSchema::FullUser& fullUser) {
    // The cast picks the overload for public users. Without it the call would choose this same
    // function and never end.
    CorvaneUser user = from(static_cast<const GraphSchema::PublicUser&>(fullUser));
    user.testingOverrides = TestingOverrides::from(fullUser.testingOverrides());
    user.private_ = model<PrivateInfo>(fullUser.private_());
    return user;
}

const CorvaneUser& CorvaneUser::current() {
    return container().resolve<Perspective>()->currentUser();
}

// All that a card asks of its owner.
bool CorvaneUser::hasCompleteProfile() const {
    // private_ is tested first because the rest reads through it. The second address line,
    // addressCont, isn't required.
    return private_ && !private_->firstName.empty() && !private_->lastName.empty() &&
           filled(private_->address) && filled(private_->city) && filled(private_->state) &&
           filled(private_->zip);
}

std::string CorvaneUser::displayName(const std::string& currentUserLabel) const {
    // Users are equal when their ids are, so an older copy of the signed-in player with another
    // username still gets the label.
    return *this == current() ? currentUserLabel : username;
}

// It is kept as noon in UTC, and so stays the same day wherever in the country the player is by then.
std::optional<Date> CorvaneUser::dateOfBirth() {
    const std::string known = userDefaults().string(dateOfBirthKey).value_or("");
    // It may have been kept as the seconds since 1970.
    const auto seconds = Decimal::parse(known);
    // A number is tried first, so Decimal::parse has to refuse a whole ISO date and not read just
    // its leading year. A kept 86400 is taken as seconds and gives 2 January 1970.
    const auto kept =
        seconds ? Date::since1970(seconds->toDouble()) : Date::parse(known, SecondFraction::none);
    if (!kept) return std::nullopt;
    // The day has to be read in UTC, as it was written. Another time zone could move a date kept
    // as seconds at midnight to the day before.
    const Calendar utc("UTC");
    return CalendarDay{utc.get(CalendarUnit::year, *kept), utc.get(CalendarUnit::month, *kept),
                       utc.get(CalendarUnit::day, *kept)}
        .start();
}

void CorvaneUser::setDateOfBirth(std::optional<Date> date) {
    // No date means forget the kept one, after which dateOfBirth() has nothing to read.
    if (!date) return userDefaults().remove(dateOfBirthKey);
    constexpr double noon = 12 * 60 * 60;
    const CalendarDay day = CalendarDay::of(*date);
    // Only year, month and day of the given date survive: 17 May 1990 at any hour is kept as 12:00
    // UTC on 17 May 1990.
    const Date kept = Calendar("UTC").startOfDay(day.year, day.month, day.day) + noon;
    userDefaults().set(dateOfBirthKey, kept.toISO8601());
}

}  // namespace corvane
