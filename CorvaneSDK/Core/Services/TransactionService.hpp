#pragma once

#include "CorvaneSDK/Core/Models/CorvaneTransaction.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Every movement of the player's wallet, newest first, for as long as they are signed in.
class TransactionService : public ObservableObject {
 public:
    TransactionService();
    void init();

    Loaded<std::vector<CorvaneTransaction>> allTransactions;
};

}  // namespace corvane
