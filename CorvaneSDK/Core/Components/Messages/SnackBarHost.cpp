#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/OwnersPassword.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

class Messages;

// From back to front, as they came.
struct Hosts {
    std::vector<Messages*> all;
};

class Messages : public ObservableObject {
 public:
    void init() {
        hosts().push_back(this);
        ++manager->screens;
        const auto show = [this](const std::optional<CorvaneSnackBar::Configuration>& message) {
            withAnimation(Animation::standard(), [&] { current = message; });
        };
        cancellables.push_back(manager->configuration.publisher().sink([=, this](const auto& message) {
            if (hosts().back() == this) show(message);
        }));
        cancellables.push_back(manager->outdated.publisher().sink([=, this](const auto& message) {
            if (current() == message) show({});
        }));
    }
    // What the player is reading stays when the screen below it goes.
    ~Messages() override {
        --manager->screens;
        const auto own = std::ranges::find(hosts(), this);
        if (own == hosts().end()) return;
        if (own != hosts().begin() && current()) (*std::prev(own))->current = current();
        hosts().erase(own);
    }

    Published<std::optional<CorvaneSnackBar::Configuration>> current{this};

 private:
    Injected<CorvaneSnackBarManager> manager;
    static std::vector<Messages*>& hosts() { return process().part<Hosts>().all; }
};

}  // namespace

View SnackBarHost::body(Context& context) const {
    auto messages = context.owned<Messages>();
    const View screen = OwnersPasswordPopup{.screen = content};
    return screen.frame({.maxWidth = infinity, .maxHeight = infinity})
        .apply(CorvaneSnackBarModifier{.configuration = messages->current,
                                       .presentScreenOnTap = presentScreenOnTap});
}

}  // namespace corvane
