#pragma once

#include <optional>
#include <string>

#include "Platform/UI/View.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// Asks for a word of confirmation, in front of the screen, while a game is chosen:
//
//     view.apply(ConfirmGameCover{.gameId = model->chosenGameId, .created = [=](auto& matchupId) { ... }})
struct ConfirmGameCover {
    Binding<std::optional<std::string>> gameId;
    std::optional<Decimal> initialAtStake = {};
    Closure<void(const std::string& matchupId)> created;
    Site site = {};

    void close() const;
    View operator()(const View& screen) const;
};

}  // namespace corvane
