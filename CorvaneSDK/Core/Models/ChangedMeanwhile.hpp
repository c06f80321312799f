#pragma once

#include "CorvaneSDK/Core/Models/APIError.hpp"

namespace corvane {

// Live updates may have been silent, and the backend takes whatever it costs now. So what a player has agreed to is read
// again before it is sent. This is thrown when it has become another: nothing has been done, and the screen shows how it
// is now.
class ChangedMeanwhile : public APIError {
 public:
    explicit ChangedMeanwhile(const std::string& what)  // "The fee has"
        : APIError(what + " changed meanwhile. Please look again.") {}
};

}  // namespace corvane
