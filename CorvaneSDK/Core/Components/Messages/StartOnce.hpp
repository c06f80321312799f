#pragma once

#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "Platform/Async/Progress.hpp"

namespace corvane {

// Starts something that moves money. Who may only be repeating their wish, because nobody knows yet what has become of the
// first, reads that instead, and may insist:
//
//     startOnce(depositing, alertOverlay, [=, this] { return deposit(agreed); });
void startOnce(platform::Submission& submission, platform::Published<std::optional<AlertOverlay>>& question,
               std::function<platform::Async<>()> work);

}  // namespace corvane
