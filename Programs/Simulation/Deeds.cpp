/*
 * Holds the tools that the deeds share: ask ties a piece of work to an entry in the umpire's
 * ledger, and the others make amounts and personal details. ask opens the slip before the work
 * starts and closes it only when the player has learned the outcome. Birthdays, names and photos
 * are derived from a player's seat, so they stay the same however often they are asked for.
 */
#include "Programs/Simulation/Deeds.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "app/Corvane.hpp"

namespace simulation {

namespace {

// After a lost answer nobody knows, and nobody may say that they do.
bool isRefusal(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const corvane::NotKnownYet&) {
        return false;
    } catch (const Abandoned&) {
        return false;
    } catch (const Hands::LostSight&) {
        return false;
    } catch (...) {
        // Any other exception, Refused among them, counts as a clear no.
        return true;
    }
}

}  // namespace

Async<> Deeds::ask(Wish wish, std::function<Async<>()> work) {
    auto& ledger = evening.umpire.ledger;
    auto& slip = ledger.ask(player() ? player()->id : "", wish);
    // Whoever reads the page of a link takes that for their answer.
    const auto answered = [&, links = phone.linksOpened](bool isGranted) {
        if (phone.linksOpened == links) ledger.answered(slip, isGranted);
    };
    try {
        co_await work();
    } catch (...) {
        if (isRefusal(std::current_exception())) answered(false);
        // The deed has failed all the same, so its caller must hear of it.
        throw;
    }
    answered(true);
}

Async<> Deeds::insist() {
    if (chance.happens(0.5)) throw Hands::LostSight("they wait for the earlier one");
    tell("they want another one");
    co_await hands.tap("DO IT AGAIN ANYWAY");
    co_await sleepFor(1);
}

Decimal Deeds::oddAmount(int dollars) {
    // The counter is shared by the whole evening: when it goes from 6 to 7, 20 dollars become
    // 20.07.
    return Decimal(dollars) + Decimal(++evening.oddCents) / Decimal(100);
}

standin::Player& Deeds::present() const {
    if (!player()) throw Hands::LostSight("whoever was here has left");
    return *player();
}

int Deeds::seatOf(const standin::Player& player) const {
    // Compares addresses, not names, so a player who takes another name keeps the seat. Seats
    // count from 0.
    return int(std::ranges::find(evening.players, &player) - evening.players.begin());
}

std::string Deeds::birthday(const standin::Player& player) const {
    // Month, day and year: seat 0 gives "06141970" and seat 2 "06141972".
    return "0614" + std::to_string(1970 + seatOf(player));
}

std::string Deeds::firstName(const standin::Player& player) const {
    constexpr const char* names[] = {"Annelore", "Bertoldo", "Cleophea"};
    return names[std::size_t(seatOf(player)) % std::size(names)];
}

// Of one shade of grey, and no other player's is of that shade.
std::string Deeds::photoOf(const standin::Player& player, Size size) const {
    // Seat 0 gets 0x30 and so the pixel 0xFF303030, seat 1 gets 0x60. The shade fits its byte up
    // to seat 4, with 0xF0.
    const std::uint32_t shade = 0x30 * std::uint32_t(seatOf(player) + 1),
                        grey = 0xFF000000 + shade * 0x010101;
    const auto photo =
        Picture::pixels(int(size.width), int(size.height),
                        std::vector<std::uint32_t>(std::size_t(size.width * size.height), grey));
    return jpegData(*photo, size, 90);
}

std::shared_ptr<corvane::CorvaneAPI> Deeds::api() {
    return diamondel::corvane().client->api();
}

}  // namespace simulation
