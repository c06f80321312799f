#include "Programs/Simulation/Deeds.hpp"

#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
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
        return true;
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
