#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"

namespace corvane {

namespace {

// What it opens has a stack of its own.
struct Confirmation : Component<Confirmation> {
    std::string gameId;
    ConfirmGameCover cover;

    View body(Context& context) const {
        return NavigationStackView{
            .stack = context.owned<NavigationStack>(),
            .root = Screen::confirmGame(gameId, cover.created, cover.initialAtStake).view};
    }
};

}  // namespace

View ConfirmGameCover::operator()(const View& screen) const {
    // Nobody goes before they know what has become of their stake.
    const Binding<bool> isPresented([gameId = gameId] { return gameId().has_value(); },
                                    [gameId = gameId](bool stays) {
                                        const bool isUnderWay =
                                            container().resolve<MoneyService>()->isUnderWay();
                                        if (!stays && !isUnderWay) gameId = std::nullopt;
                                    });
    return screen.apply(CorvaneFullScreenCover{
        .isPresented = isPresented,
        .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.85),
        .content = [cover = *this] { return Confirmation{.gameId = *cover.gameId(), .cover = cover}; },
        .site = site});
}

}  // namespace corvane
