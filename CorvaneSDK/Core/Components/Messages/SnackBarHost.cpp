#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

// From back to front, as they came.
struct Hosts {
    std::vector<const void*> all;
};

class Messages : public ObservableObject {
 public:
    void init() {
        hosts().push_back(this);
        cancellables.push_back(container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const CorvaneSnackBar::Configuration& message) {
                if (hosts().back() == this) withAnimation(Animation::standard(), [&] { current = message; });
            }));
    }
    ~Messages() override { std::erase(hosts(), this); }

    Published<std::optional<CorvaneSnackBar::Configuration>> current{this};

 private:
    static std::vector<const void*>& hosts() { return process().part<Hosts>().all; }
};

}  // namespace

View SnackBarHost::body(Context& context) const {
    auto messages = context.owned<Messages>();
    return content.frame({.maxWidth = infinity, .maxHeight = infinity})
        .apply(CorvaneSnackBarModifier{.configuration = messages->current,
                                       .presentScreenOnTap = presentScreenOnTap});
}

}  // namespace corvane
