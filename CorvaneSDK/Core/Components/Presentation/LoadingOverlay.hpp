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

}  // namespace corvane
