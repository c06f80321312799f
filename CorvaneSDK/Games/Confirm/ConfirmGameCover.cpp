/*
 * Covers a screen with the confirmation for as long as gameId holds a value. A request to dismiss
 * goes through close(), which leaves gameId alone while an attempt is under way, so the cover
 * stays up.
 */
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

namespace corvane {

// Nobody goes before they know what has become of their stake.
void ConfirmGameCover::close() const {
    if (!container().resolve<AttemptBook>()->isUnderWay(MoneyTrace::Place::ownMatchups))
        gameId = std::nullopt;
}

View ConfirmGameCover::operator()(const View& screen) const {
    // Setting true does nothing: the cover opens by giving gameId a value.
    const Binding<bool> isPresented([gameId = gameId] { return gameId().has_value(); },
                                    [cover = *this](bool stays) {
                                        if (!stays) cover.close();
                                    });
    return screen.apply(CorvaneFullScreenCover{
        .isPresented = isPresented,
        .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.85),
        .content =
            [cover = *this] {
                // Reads gameId without a check, so this content may be built only while the cover
                // is presented.
                return NavigationStackView{
                    .root = Screen::confirmGame(*cover.gameId(), cover.created, cover.initialAtStake).view};
            },
        .site = site});
}

}  // namespace corvane
