#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// A touch agrees to what the button meant when the finger came down. Other terms need another touch, even if the finger
// rests there or clicks twice:
//
//     button("Deposit", deposit).apply(agreesTo, price)
inline View agreesTo(const View& button, const Identifier& terms) {
    return button.id(terms);
}

}  // namespace corvane
