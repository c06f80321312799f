#pragma once

#include <optional>
#include <string>

#include "Platform/UI/View.hpp"

namespace corvane {

using namespace platform;

// Covers the view while something that can't be interrupted goes on, and says what:
// view.apply(loadingOverlayPopup, model->loadingText()). An empty text still covers it.
View loadingOverlayPopup(const View& view, const std::optional<std::string>& title);

// The same for what somebody else has to answer, who may never do so. The player can leave for as long as there is an
// action.
View waitingOverlayPopup(const View& view, const std::optional<std::string>& title, const Action& leave);

// view.apply(loadingOverlayWhile, model->adding.isLoading(), "Adding your card...")
View loadingOverlayWhile(const View& view, bool isLoading, const std::string& title);

}  // namespace corvane
