/*
 * Once init() has subscribed, each piece of news from the AttemptBook becomes a snack bar,
 * followed by a refresh of the user.
 */
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

void MoneyNews::init() {
    book->news.publisher().sink([this](const auto& news) { tell(news); }).store(cancellables);
}

// It stays until it is touched, which leads to where the money went.
void MoneyNews::tell(const AttemptBook::News& news) const {
    using Style = CorvaneSnackBar::Style;
    const bool isUndone = news.result == MoneyResult::undone;
    // The player's own matchups are found by the news's rowID, others by the trace's matchupId. If
    // that is empty, DETAILS leads to the transaction history.
    const std::string matchup =
        news.trace.place == MoneyTrace::Place::ownMatchups ? news.rowID : news.trace.matchupId;
    snackBars->show({.message = news.trace.tell(news.result),
                     .style = isUndone ? Style::error : Style::success,
                     .actionMessage = "DETAILS",
                     .screenToPresent =
                         matchup.empty() ? Screen::transactionHistory() : Screen::matchupDetails(matchup)});
    user->refresh();
}

}  // namespace corvane
