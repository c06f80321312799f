/*
 * Declares the header and the item of a transaction list as separate components, along with the
 * function that writes a transaction's type and method as one text split by a newline.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneTransaction.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Four equal columns: date, type, amount, status.

struct TransactionListHeaderView : Component<TransactionListHeaderView> {
    Binding<bool> reverseDateSorting;

    View body(Context& context) const;
};

struct TransactionListItemView : Component<TransactionListItemView> {
    CorvaneTransaction transaction;

    View body(Context& context) const;
};

// "Deposit\nCard"
std::string typeLabel(const CorvaneTransaction& transaction);

}  // namespace corvane
