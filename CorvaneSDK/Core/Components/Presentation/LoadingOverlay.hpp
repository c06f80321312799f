#pragma once

#include <optional>
#include <string>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Covers the view while something that can't be interrupted goes on, and says what:
// view.apply(loadingOverlayPopup, model->loadingText()). An empty text still covers it.
View loadingOverlayPopup(const View& view, const std::optional<std::string>& title);

// view.apply(loadingOverlayWhile, model->adding.isLoading(), "Adding your card...")
View loadingOverlayWhile(const View& view, bool isLoading, const std::string& title);

// The same while somebody outside is asked, who may never answer. Without a way to leave it can't be interrupted.
View waitingOverlayPopup(const View& view, const std::optional<std::string>& title, const Action& leave);

// The same while the player's money moves. Whoever has to agree first may never answer; until they have, the player can
// leave.
View moneyOverlayPopup(const View& view, const std::optional<std::string>& title);
View moneyOverlayWhile(const View& view, bool isMoving, const std::string& title);
// For a screen with a sign of its own. There is none once nobody is asked any more.
Action moneysWayOut();

}  // namespace corvane
