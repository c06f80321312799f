#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/LiveConnection.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/OwnersPassword.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

class Messages;

// From back to front, as they came.
struct Hosts {
    std::vector<Messages*> all;
};

class Messages : public ObservableObject {
 public:
    enum class Place { screen, sheet };
    explicit Messages(Place place) : place(place) {}

    void init() {
        if (place == Place::sheet && hosts().empty())
            return;  // over a screen of the host's, who tells them itself
        hosts().push_back(this);
        ++manager->screens;
        const auto show = [this](const std::optional<CorvaneSnackBar::Configuration>& message) {
            withAnimation(Animation::standard(), [&] { current = message; });
        };
        cancellables.push_back(manager->configuration.publisher().sink([=, this](const auto& message) {
            if (hosts().back() == this) show(message);
        }));
        cancellables.push_back(manager->outdated.publisher().sink([=, this](const auto& message) {
            std::erase(waiting, message);
            if (current() == message) show({});
        }));
        current.onSet([this](const auto& before) {
            if (current()) {
                if (before && before->screenToPresent) waiting.push_back(*before);
            } else if (!waiting.empty()) {
                current = waiting.back();
                waiting.pop_back();
            }
        });
    }
    // What the player is reading stays when the screen below it goes. After the last screen, the host tells what they
    // haven't read yet.
    ~Messages() override {
        const auto own = std::ranges::find(hosts(), this);
        if (own == hosts().end()) return;
        --manager->screens;
        if (own != hosts().begin() && current()) {
            waiting.push_back(*current());
            for (const auto& message : waiting) (*std::prev(own))->current = message;
        }
        if (manager->screens == 0)
            for (const auto& message : waiting) manager->forHost.send(message.message);
        hosts().erase(own);
    }

    Published<std::optional<CorvaneSnackBar::Configuration>> current{this};

    // A sheet leaves that to the screen below it.
    Closure<void(const Screen&)> presentScreen;
    void present(const Screen& screen) const {
        auto host = std::ranges::find(hosts(), this);
        while (host != hosts().begin() && (*host)->place == Place::sheet) --host;
        (*host)->presentScreen(screen);
    }

 private:
    const Place place;
    // Those that stay until they are touched, and come back once nothing stands in front of them.
    std::vector<CorvaneSnackBar::Configuration> waiting;
    Injected<CorvaneSnackBarManager> manager;
    static std::vector<Messages*>& hosts() { return process().part<Hosts>().all; }
};

// What is seen may have changed meanwhile.
View connectionIsGone() {
    return text(localized("No connection. Trying again..."))
        .font(CorvaneFont::caption)
        .foregroundColor(CorvaneColor::onSurface)
        .padding(Edge::horizontal, 16)
        .padding(Edge::vertical, 8)
        .background(capsule().fill(CorvaneColor::surface))
        .padding(Edge::bottom, 8)
        .allowsHitTesting(false);
}

struct SheetMessages : Component<SheetMessages> {
    View sheet;

    View body(Context& context) const {
        constexpr double room = 120;
        const auto messages = context.owned<Messages>(Messages::Place::sheet);
        if (!messages->current()) return sheet.overlay(View());
        const View bar =
            View(Color::clear)
                .frame({.height = room})
                .allowsHitTesting(false)
                .apply(CorvaneSnackBarModifier{
                    .configuration = messages->current,
                    .presentScreenOnTap = [=](const Screen& screen) { messages->present(screen); },
                    .alignment = Alignment::bottom})
                .padding(Edge::bottom, 12);
        // One that fills the screen has it inside.
        return sheet.overlay(geometryReader([=](const Geometry& place) {
            const bool isAbove = place.frame().y > room;
            return bar.frame({.height = 0, .alignment = isAbove ? Alignment::bottom : Alignment::top});
        }));
    }
};

}  // namespace

View messagesAbove(const View& sheet) {
    if (!container().isRegistered<CorvaneSnackBarManager>()) return sheet;
    return SheetMessages{.sheet = sheet};
}

View SnackBarHost::body(Context& context) const {
    auto messages = context.owned<Messages>(Messages::Place::screen);
    messages->presentScreen = presentScreenOnTap;
    const View screen = OwnersPasswordPopup{.screen = content};
    return screen.frame({.maxWidth = infinity, .maxHeight = infinity})
        .overlay(liveConnection().isLost() ? connectionIsGone() : View(), Alignment::bottom)
        .apply(CorvaneSnackBarModifier{.configuration = messages->current,
                                       .presentScreenOnTap = presentScreenOnTap});
}

}  // namespace corvane
