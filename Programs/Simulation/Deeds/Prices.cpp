// What it costs to move money, and how much may move: the makers change both while people play.
#include "Programs/Simulation/Deeds.hpp"

namespace simulation {

namespace {

// Draws new fees and limits for the backend, in seven of ten evenings once at the start and then
// whenever the deed comes up. change() writes them as text through configure() and notes the time
// when the last one is in place.
struct Prices : Deeds {
    explicit Prices(Evening& evening) : Deeds(evening) {
        world.backend.bankTakes = chance.happens(0.5) ? chance.upTo(60) : 0;
        if (chance.happens(0.5)) world.backend.transfer = standin::TransactionMethod::ach;
        if (chance.happens(0.7)) change();
        may("the makers change their prices", 2, &Prices::change);
    }

    void change() {
        const auto set = [this](const std::string& name, const Decimal& value) {
            world.backend.configure(name, value.toString());
        };
        // Three in ten fees are waived, so free and paid ways to move money stand side by side.
        const auto orNothing = [this](const Decimal& fee) { return chance.happens(0.3) ? Decimal(0) : fee; };
        // Whole cents: a draw of 250 makes 2.50, and 2.99 is the highest.
        for (const char* way : {"ACH_WITHDRAWAL", "CHECK_WITHDRAWAL", "PAYPAL_WITHDRAWAL", "VENMO_WITHDRAWAL",
                                "CREDIT_CARD_DEPOSIT", "BANK_DEPOSIT", "PAYPAL_DEPOSIT"})
            set(std::string(way) + "_FEE_FIXED", orNothing(Decimal(int64_t(chance.below(300))) / 100));
        // Tenths of a percent: a draw of 25 makes 0.025, and 0.049 is the highest.
        for (const char* rate :
             {"CREDIT_CARD_DEPOSIT_FEE_RATE", "BANK_DEPOSIT_FEE_RATE", "PAYPAL_DEPOSIT_FEE_PERCENT"})
            set(rate, orNothing(Decimal(int64_t(chance.below(50))) / 1000));
        set("DEFAULT_MAX_DEPOSIT_AMOUNT", 20 + int64_t(chance.below(480)));
        set("DEFAULT_MAX_WITHDRAWAL_AMOUNT", 15 + int64_t(chance.below(85)));
        set("DEFAULT_MAX_CONTEST_AMOUNT", 25 + int64_t(chance.below(475)));
        evening.pricesChangedAt = now();
    }
};

const Registered<Prices> prices;

}  // namespace

}  // namespace simulation
