/*
 * Shows the wallet's transactions with a search field, an order that can be reversed, and texts
 * for loading and for an empty list. The loaded list belongs to the service; the model refers to
 * it and derives a filtered copy each time the content is drawn, so search and order never alter
 * the original. The content is a component of its own that is given its model, which lets the
 * previews at the end show it in prepared states.
 */
#include "CorvaneSDK/Core/Screens/Funds/TransactionHistory/TransactionHistoryView.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Screens/Funds/TransactionHistory/TransactionRows.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

void TransactionHistoryViewModel::init() {
    const std::initializer_list<Published<bool>*> kinds = {&winFilterSelected, &lossFilterSelected,
                                                           &withdrawalFilterSelected, &depositFilterSelected,
                                                           &referralFilterSelected};
    // The handlers make "all" and the single kinds exclude each other. Selecting wins clears
    // allFilterSelected, whose handler then sees false and returns; selecting all clears the five
    // kinds, whose handlers do nothing on false either. Reacting to true alone is what keeps them
    // from setting each other off in a circle. The kinds are copied into a vector because the
    // array behind an initializer_list ends with init(), while the handler lives on.
    allFilterSelected.onSet([this, kinds = std::vector(kinds)](bool) {
        if (!allFilterSelected()) return;
        for (auto* kind : kinds) *kind = false;
    });
    for (auto* kind : kinds)
        kind->onSet([this, kind](bool) {
            if ((*kind)()) allFilterSelected = false;
        });
    resetDateFilters();
}

void TransactionHistoryViewModel::resetDateFilters() {
    filterByDateMin = Date::now();
    filterByDateMax = addDays(Date::now(), 7);
    // The strings don't follow the dates by themselves, so they have to be renewed after a date is
    // set.
    updateDateStrings();
}

void TransactionHistoryViewModel::updateDateStrings() {
    filterByDateMinString = DateFormatter::monthDay(filterByDateMin());
    filterByDateMaxString = DateFormatter::monthDay(filterByDateMax());
}

// Keeps a transaction if the search text occurs anywhere in its amount, type, status or method,
// regardless of case: "bank" finds the method BANK_ACCOUNT, "fail" the status FAILED. An empty
// search keeps them all, because an empty string is found in every text. A missing method is
// treated as empty text and so matches no other search.
std::vector<CorvaneTransaction> TransactionHistoryViewModel::transactions() const {
    const std::string wanted = lowercased(searchText());
    std::vector<CorvaneTransaction> found;
    for (const CorvaneTransaction& one : allTransactions()()) {
        const auto tells = [&](const std::string& words) {
            return lowercased(words).find(wanted) != std::string::npos;
        };
        if (tells(one.amount.toString()) || tells(one.type) || tells(one.status) ||
            tells(one.method.value_or("")))
            found.push_back(one);
    }
    // Nothing is sorted by date here: the service's order is kept or turned round, so the meaning
    // of the switch depends on that order.
    if (reverseDateSorting()) std::ranges::reverse(found);
    return found;
}

namespace {

using Model = std::shared_ptr<TransactionHistoryViewModel>;

struct TransactionHistoryContent : Component<TransactionHistoryContent> {
    Model model;

    View body(Context& context) const {
        // Filtered once for each drawing, so that header, emptiness and rows agree. The content
        // closure takes a copy, as it may be called after body() has returned.
        const auto transactions = model->transactions();
        const auto news = [](const char* words) {
            return text(words).font(CorvaneFont::h6).padding(Edge::top, 25);
        };
        const auto row = [](const CorvaneTransaction& transaction) {
            return TransactionListItemView{.transaction = transaction}.padding(Edge::top, 2);
        };
        // Emptiness is judged after the search, so a search without hits drops the header and
        // counts as an empty list even when transactions are loaded.
        const View header = transactions.empty()
                                ? View()
                                : TransactionListHeaderView{.reverseDateSorting = model->reverseDateSorting};
        const View list = LoadedList{.of = model->allTransactions(),
                                     .header = header,
                                     .loading = news("Loading Transactions"),
                                     .empty = news("No Transactions"),
                                     .isEmpty = transactions.empty(),
                                     .content = [=] { return forEach(transactions, row); }};
        const View search = SearchBar{.placeholder = "Search Transactions", .searchText = model->searchText}
                                .padding(Edge::horizontal)
                                .padding(Edge::top, 25)
                                .padding(Edge::bottom, 12.5);
        return CorvaneNavigationView{.leading = NavCloseButton{.action = LeaveAction(context)},
                                     .title = NavText{.text = "Transaction History"},
                                     .content = vstack({.spacing = 0}, {search, list})}
            .apply(onScreenGround)
            .apply(corvaneKeyboardToolbar, [] { return View(); })
            .apply(trackScreenView, "TransactionHistoryView");
    }
};

}  // namespace

View TransactionHistoryView::body(Context& context) const {
    return TransactionHistoryContent{.model = context.owned<TransactionHistoryViewModel>()};
}

namespace {

// Prepares the service's own list, to which the model merely refers, after calling stop() on it.
// The navigation stack is put into the environment for the content.
View shown(const std::function<void(Loaded<std::vector<CorvaneTransaction>>&)>& furnish) {
    auto model = make<TransactionHistoryViewModel>();
    furnish(model->allTransactions().stop());
    return TransactionHistoryContent{.model = model}.environment(make<NavigationStack>());
}

std::vector<CorvaneTransaction> severalTransactions() {
    // The samples mix long, fractional and negative amounts with different states, to show how the
    // rows cope with them.
    const struct {
        const char *type, *method, *status;
        Decimal amount;
    } movements[] = {
        {"WITHDRAWAL", "PAYPAL", "PENDING", 25},
        {"DEPOSIT", "BANK_ACCOUNT", "COMPLETED", 1234567.89_decimal},
        {"FREE_TO_PLAY_MATCHUP", "CORVANE_REFERRAL_BONUS", "COMPLETED", 5},
        {"CONTEST", "WIN", "COMPLETED", 18.5_decimal},
        {"DEPOSIT", "CORVANE_BUCKS", "VOIDED", -10},
        {"DEPOSIT", "CARD", "FAILED", 50},
    };
    std::vector<CorvaneTransaction> all;
    double moment = 1'749'900'000;
    for (const auto& [type, method, status, amount] : movements) {
        // The moment is lowered before it is used, so the first row gets 1,749,800,000 and the
        // second 1,749,700,000. Steps of 100,000 seconds are nearly 28 hours, which puts each row
        // on a different day, newest first.
        const Date date = Date::since1970(moment -= 100'000);
        // The ID is the size before the insertion, so the six rows get "0" to "5".
        all.push_back({.id = std::to_string(all.size()),
                       .amount = amount,
                       .ownerId = "1",
                       .type = type,
                       .method = method,
                       .status = status,
                       .createdAt = date,
                       .updatedAt = date});
    }
    return all;
}

const Preview full("Transaction history", [] {
    return shown([](auto& all) {
        all = severalTransactions();
        all.isLoading = false;
    });
});
const Preview loading("Transaction history, loading",
                      [] { return shown([](auto& all) { all.isLoading = true; }); });
const Preview empty("Transaction history, empty",
                    [] { return shown([](auto& all) { all.isLoading = false; }); });
// Differs from the empty preview in the error message alone.
const Preview failed("Transaction history, failed", [] {
    return shown([](auto& all) {
        all.isLoading = false;
        all.errorMessage = "The transactions can't be loaded.";
    });
});

}  // namespace

}  // namespace corvane
