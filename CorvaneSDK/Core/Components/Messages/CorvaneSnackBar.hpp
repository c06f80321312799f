#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A message that slips in at the top of the screen and leaves by itself, by a tap or when it is wiped away.
struct CorvaneSnackBar : Component<CorvaneSnackBar> {
    enum class Style { standard, success, warning, error };

    struct Configuration {
        std::string message;
        Style style = Style::standard;
        std::string actionMessage = {};              // of an error: what a tap does
        std::optional<Screen> screenToPresent = {};  // by a tap; such a bar waits for it
        std::uint64_t number = next();               // the same words again are another message

        bool operator==(const Configuration& other) const { return number == other.number; }

     private:
        static std::uint64_t next();
    };

    Configuration configuration;

    View body(Context& context) const;
};

// Where services and view models leave their messages. The screen that is in front shows them; where none is open, it is
// left to the host. Nobody keeps them.
//
//     snackBars->show({.message = "Funds deposit successful", .style = CorvaneSnackBar::Style::success});
class CorvaneSnackBarManager : public Object {
 public:
    PassthroughSubject<CorvaneSnackBar::Configuration> configuration, outdated;
    PassthroughSubject<std::string> forHost;
    int screens = 0;  // those that are open

    void show(CorvaneSnackBar::Configuration message) const {
        configuration.send(message);
        if (screens == 0) forHost.send(message.message);
    }
    void takeBack(const CorvaneSnackBar::Configuration& message) const { outdated.send(message); }
};

// Shows the message over a view while there is one: view.apply(CorvaneSnackBarModifier{.configuration =
// message, ...})
struct CorvaneSnackBarModifier {
    Binding<std::optional<CorvaneSnackBar::Configuration>> configuration;
    Closure<void(const Screen&)> presentScreenOnTap;
    double snackBarDurationTime = 4;
    Alignment alignment = Alignment::top;

    View operator()(const View& content) const;
};

// A plain banner in the middle of any view, for as long as the title is there but no longer than three
// seconds.
struct SnackBar {
    enum class BannerType { success, error };

    Binding<std::optional<std::string>> title;
    BannerType type = BannerType::success;

    View operator()(const View& content) const;
};

}  // namespace corvane
