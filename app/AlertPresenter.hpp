#pragma once

#include <optional>
#include <string>

#include "Platform/Async/Published.hpp"
#include "app/Shared.hpp"

namespace diamondel {

struct Alert {
    std::string title;
    std::string message;
};

// Stands in front of the game until the player has read it.
class AlertPresenter : public platform::ObservableObject, public Shared<AlertPresenter> {
 public:
    platform::Published<std::optional<Alert>> alert{this};
};

}  // namespace diamondel
