#pragma once

#include "CorvaneSDK/Core/Services/TransactionService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The movements of the wallet, as far as the search finds them.
class TransactionHistoryViewModel : public ObservableObject {
 public:
    Published<std::string> searchText{this};
    Published<bool> reverseDateSorting{this, false};

    Loaded<std::vector<CorvaneTransaction>>& allTransactions() const { return service->allTransactions; }
    std::vector<CorvaneTransaction> transactions() const;

 private:
    Injected<TransactionService> service;
};

struct TransactionHistoryView : Component<TransactionHistoryView> {
    View body(Context& context) const;
};

}  // namespace corvane
