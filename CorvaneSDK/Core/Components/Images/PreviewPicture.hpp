#pragma once

#include <string>

#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

// The address of a drawing that the backend behind the previews has: previewPicture("runs")
inline std::string previewPicture(const std::string& name) {
    return "https://" + settings().authDomain + "/" + name + ".png";
}

}  // namespace corvane
