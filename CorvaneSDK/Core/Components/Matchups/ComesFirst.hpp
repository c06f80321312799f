#pragma once

#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

// What a player may have to do before they can play.
enum class FirstStep : uint8_t { setUpAccount, addFunds, proveIdentity };

// Does what the player wants, or opens what has to come first. It isn't taken up again by itself:
//
//     Published<std::optional<FirstStep>> firstStep{this};
//
//     creating.start([=, this] { return afterFirstSteps(firstStep, game.terms(), [=, this] { return create(game); }); });
//
//     view.apply(ComesFirst{.step = model->firstStep})
Async<> afterFirstSteps(Published<std::optional<FirstStep>>& step, MoneyTerms terms,
                        std::function<Async<>()> work);

// Belongs around all that stays when the contest changes: nobody is sent away from a payment by others.
struct ComesFirst {
    Binding<std::optional<FirstStep>> step;
    Closure<void(bool finished)> accountSetUp = {};
    Site site = {};

    View operator()(const View& screen) const;
};

}  // namespace corvane
