#include "Programs/Simulation/Deeds.hpp"

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "app/Corvane.hpp"

namespace simulation {

namespace {

// After a lost answer nobody knows, and nobody may say that they do.
bool isRefusal(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const corvane::APIError& error) {
        return error.kind() == corvane::APIError::Kind::graphQL && !error.errors().empty();
    } catch (const corvane::UserStateError&) {
        return true;
    } catch (const corvane::LocationError&) {
        return true;
    } catch (const Refused&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace

Async<> Deeds::ask(Wish wish, std::function<Async<>()> work) {
    auto& ledger = evening.umpire.ledger;
    auto& slip = ledger.ask(player() ? player()->id : "", wish);
    try {
        co_await work();
    } catch (...) {
        if (isRefusal(std::current_exception())) ledger.answered(slip, false);
        throw;
    }
    ledger.answered(slip, true);
}

Decimal Deeds::oddAmount(int dollars) {
    return Decimal(dollars) + Decimal(++evening.oddCents) / Decimal(100);
}

std::shared_ptr<corvane::CorvaneAPI> Deeds::api() {
    return diamondel::corvane().client->api();
}

}  // namespace simulation
