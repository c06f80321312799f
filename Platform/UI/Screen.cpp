/*
 * Looks the Screen up among the parts of the current process.
 */
#include "Platform/UI/Screen.hpp"

#include "Platform/Async/Process.hpp"

namespace platform {

Screen& screen() {
    return process().part<Screen>();
}

}  // namespace platform
