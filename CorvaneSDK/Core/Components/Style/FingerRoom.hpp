#pragma once

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// For signs and words that are smaller than fingers: touches around them count, too. Nothing else moves for that, and
// what frames them, such as the keyboard's ring, keeps to what is seen.
//
//     button(icon.apply(fingerRoom, Insets(Edge::all, 10)), close)
inline View fingerRoom(const View& view, const Insets& around) {
    const Insets back(-around.top, -around.leading, -around.bottom, -around.trailing);
    return view.padding(around).contentShape().padding(back);
}

}  // namespace corvane
