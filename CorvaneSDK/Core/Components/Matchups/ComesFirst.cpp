/*
 * Runs a piece of work that costs money or names the step that has to come first, and shows the
 * screen for that step. The two meet in one published value: afterFirstSteps sets it, and
 * ComesFirst covers the screen while it is set.
 */
#include "CorvaneSDK/Core/Components/Matchups/ComesFirst.hpp"

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/CorvaneIDVerificationProcedure.hpp"

namespace corvane {

// Whoever isn't loaded yet has nothing to fill in: confirming tells them.
Async<> afterFirstSteps(Published<std::optional<FirstStep>>& step, MoneyTerms terms,
                        std::function<Async<>()> work) {
    const auto known = CorvaneUser::current().private_;
    // Only a free contest is held back here; with a stake, work() runs and may report what is
    // missing.
    if (terms.costs.isZero() && known && !known->hasEmailAndZip()) {
        step = FirstStep::setUpAccount;
        co_return;
    }
    // Two kinds of error become a step and end normally, so callers have to look at the step to
    // learn that nothing was done. The others are passed on unchanged.
    try {
        co_await work();
    } catch (const UserStateError& error) {
        if (error.kind == UserStateError::Kind::insufficientFunds)
            step = FirstStep::addFunds;
        else if (error.kind == UserStateError::Kind::unverified)
            step = FirstStep::proveIdentity;
        else
            throw;
    }
}

View ComesFirst::operator()(const View& screen) const {
    const auto content = [accountSetUp = accountSetUp](FirstStep step) {
        // There is no default, so a new FirstStep needs its own case here.
        switch (step) {
            case FirstStep::setUpAccount:
                return Screen::accountVerification(accountSetUp).view;
            case FirstStep::addFunds:
                return Screen::missingFunds().view;
            case FirstStep::proveIdentity:
                return Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification).view;
        }
    };
    return screen.fullScreenCover(step, content, {}, site);
}

}  // namespace corvane
