/*
 * Fills the wallet's list of transactions from a GraphQL query. The constructor only lays down how
 * to subscribe; init() sets the failure handler before it asks for the load, so an early failure
 * is logged too.
 */
#include "CorvaneSDK/Core/Services/TransactionService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

TransactionService::TransactionService()
    : allTransactions(this, [api = container().resolve<GraphQLAPI>()] {
          return updates(api, TransactionsFiringQuery());
      }) {}

void TransactionService::init() {
    allTransactions.onFailure(LoggedFailure{.log = "Get transactions error: "});
    allTransactions.refresh();
}

}  // namespace corvane
