#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

View ConfirmGameCover::operator()(const View& screen) const {
    // Nobody goes before they know what has become of their stake.
    const Binding<bool> isPresented(
        [gameId = gameId] { return gameId().has_value(); },
        [gameId = gameId](bool stays) {
            const bool isCreating =
                container().resolve<AttemptBook>()->isUnderWay(MoneyTrace::Place::ownMatchups);
            if (!stays && !isCreating) gameId = std::nullopt;
        });
    return screen.apply(CorvaneFullScreenCover{
        .isPresented = isPresented,
        .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.85),
        .content =
            [cover = *this] {
                return NavigationStackView{
                    .root = Screen::confirmGame(*cover.gameId(), cover.created, cover.initialAtStake).view};
            },
        .site = site});
}

}  // namespace corvane
