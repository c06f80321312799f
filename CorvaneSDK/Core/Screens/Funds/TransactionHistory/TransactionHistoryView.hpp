#pragma once

#include "CorvaneSDK/Core/Services/TransactionService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The movements of the wallet, as far as the search finds them.
class TransactionHistoryViewModel : public ObservableObject {
 public:
    void init();

    Published<std::string> searchText{this};
    Published<bool> reverseDateSorting{this, false};

    Loaded<std::vector<CorvaneTransaction>>& allTransactions() const { return service->allTransactions; }
    std::vector<CorvaneTransaction> transactions() const;

    // --- What a panel of filters would hold; it is kept consistent, and narrows nothing ---

    Published<bool> showFilters{this, false};
    Published<bool> allFilterSelected{this, true};
    Published<bool> winFilterSelected{this, false}, lossFilterSelected{this, false},
        withdrawalFilterSelected{this, false}, depositFilterSelected{this, false},
        referralFilterSelected{this, false};
    Published<Decimal> filterByAmountMin{this, 1}, filterByAmountMax{this, 500};
    Published<Date> filterByDateMin{this}, filterByDateMax{this};
    Published<std::string> filterByDateMinString{this}, filterByDateMaxString{this};  // "3/7"
    Published<bool> showFilterByDateMin{this, false}, showFilterByDateMax{this, false};

    void resetDateFilters();  // the week that begins now
    void updateDateStrings();

 private:
    Injected<TransactionService> service;
};

struct TransactionHistoryView : Component<TransactionHistoryView> {
    View body(Context& context) const;
};

}  // namespace corvane
