/*
 * Copies a backend transaction field by field into a plain value, with absent corvaneBucks counted
 * as 0.
 */
#include "CorvaneSDK/Core/Models/CorvaneTransaction.hpp"

#include "GeneratedAPI/TransactionFragment.hpp"

namespace corvane {

CorvaneTransaction CorvaneTransaction::from(const GraphSchema::TransactionFragment& transaction) {
    // Unlike type and status, the method may be absent, so it is tested before its raw value is
    // read and stays absent otherwise.
    const auto method = transaction.method();
    return {
        .id = transaction.id(),
        .amount = transaction.amount(),
        .corvaneBucks = transaction.corvaneBucks().value_or(0),
        .fee = transaction.fee(),
        .ownerId = transaction.ownerId(),
        .type = transaction.type().rawValue(),
        .method = method ? std::optional(method->rawValue()) : std::nullopt,
        .status = transaction.status().rawValue(),
        .createdAt = transaction.createdAt(),
        .updatedAt = transaction.updatedAt(),
    };
}

}  // namespace corvane
