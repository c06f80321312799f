#include "CorvaneSDK/Core/Services/TransactionService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"

namespace corvane {

TransactionService::TransactionService()
    : allTransactions(this, [api = container().resolve<GraphQLAPI>()] {
          return updates(api, TransactionsFiringQuery());
      }) {}

void TransactionService::init() {
    allTransactions.onFailure([log = log](const std::exception& error) {
        log->error(std::string("Get transactions error: ") + error.what(), "Corvane");
        return std::string(error.what());
    });
    allTransactions.refresh();
}

}  // namespace corvane
