/*
 * Shows the player's balance as dollars with smaller cents and keeps it current. The view model
 * listens to the current user and publishes the private part as its wallet; the body reads the
 * wallet, picks one of two balances, formats it and splits the text at the point.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneBalanceView.hpp"

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

using Style = CorvaneBalanceView::CorvaneBalanceViewStyle;
const Style Style::small{CorvaneFont::H6, CorvaneFont::caption};
const Style Style::medium{CorvaneFont::H4, CorvaneFont::bodySmall};
const Style Style::big{CorvaneFont::H1, CorvaneFont::H4};

namespace {

struct CorvaneBalanceViewModel : ObservableObject {
    void init() {
        // A user without private data counts as a default PrivateInfo, so the body needs no case
        // for it. The closure holds a bare this, so the subscription must not outlive the model.
        user->currentUser.publisher()
            .sink([this](const CorvaneUser& player) { wallet = player.private_.value_or(PrivateInfo()); })
            .store(cancellables);
    }

    Published<PrivateInfo> wallet{this};
    Injected<UserService> user;
};

}  // namespace

View CorvaneBalanceView::body(Context& context) const {
    const PrivateInfo& wallet = context.owned<CorvaneBalanceViewModel>()->wallet();
    const std::string amount =
        NumberFormatter::withDollarSymbolAndCents(includeCorvaneBucks ? wallet.balance : wallet.cashBalance);
    // "$12.50" becomes "$12" and ".50". The text must contain a point, since the second substr
    // throws std::out_of_range for npos.
    const std::size_t point = amount.find('.');
    const Text dollars = text(amount.substr(0, point)).font(style.dollars);
    // Only the dollars are underlined and tappable; the cents stay outside the button.
    return hstack({.alignment = VerticalAlignment::top, .spacing = 0},
                  {
                      onTapAction ? button(dollars.underline(), onTapAction) : View(dollars),
                      text(amount.substr(point)).font(style.cents).padding(Edge::top, 4),
                  });
}

static const Preview balances("Balance", [] {
    return previewScreen({
        CorvaneBalanceView{.style = Style::small},
        CorvaneBalanceView{.includeCorvaneBucks = false},
        CorvaneBalanceView{.style = Style::big, .onTapAction = [] {}},
    });
});

}  // namespace corvane
