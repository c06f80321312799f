#pragma once

#include <cstdint>
#include <optional>
#include <utility>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// An amount between two buttons that change it, quickly while they are held:
//
//     auto stake = context.state(Decimal(20));
//     DecimalInputView{
//         .amount = stake, .range = {{0, 500}}, .adjustByIncrement = 5, .format = DecimalInputView::Format::money};
struct DecimalInputView : Component<DecimalInputView> {
    enum class Format : uint8_t { decimal, money, moneyNoCents, moneyWithCentsIfNeeded, spread };

    Binding<Decimal> amount;
    std::optional<std::pair<Decimal, Decimal>> range = {};  // the least and the most
    Decimal adjustByIncrement;
    Format format;

    View body(Context& context) const;
};

}  // namespace corvane
