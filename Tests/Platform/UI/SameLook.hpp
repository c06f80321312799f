#pragma once

#include "Platform/UI/Drawing/DisplayList.hpp"

namespace platform {

// What a display list shows, whatever its items are called inside.
inline bool operator==(const DisplayList::Item& a, const DisplayList::Item& b) {
    return a.drawing == b.drawing && a.transform == b.transform && a.scheme == b.scheme &&
           a.bounds == b.bounds;
}

}  // namespace platform
