#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Platform/Async/Published.hpp"
#include "Platform/UI/Closure.hpp"
#include "app/Shared.hpp"

namespace diamondel {

enum class BannerState { success, error, info };

struct Banner {
    struct Button {
        std::string title;
        platform::Action action;
    };

    BannerState state = BannerState::info;
    std::string message;
    std::optional<Button> button = {};
};

// Tells the player, at the top of the game, what only they can mend. One banner at a time: the next takes the place
// of the one before, which comes back afterwards if it was to stay until it is closed.
class BannerPresenter : public platform::ObservableObject, public Shared<BannerPresenter> {
 public:
    platform::Published<std::optional<Banner>> banner{this};

    // Without a duration, in seconds, it stays until the player closes it.
    void show(Banner banner, std::optional<double> duration = 5);
    void dismiss();
    void dismissAll();
    // Takes back what no longer holds, if it is still there.
    void withdraw(const std::string& message);

 private:
    platform::AnyCancellable dismissTimer;
    std::vector<Banner> waiting;
};

}  // namespace diamondel
