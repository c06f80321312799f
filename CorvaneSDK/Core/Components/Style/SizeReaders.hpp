#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Takes all the room that it is offered, and tells how much that is.
struct AvailableSizeReader : Component<AvailableSizeReader> {
    Binding<Size> size;

    View body(Context& context) const;
};

// Tells how large its content is.
struct ChildSizeReader : Component<ChildSizeReader> {
    Binding<Size> size;
    View content;

    View body(Context& context) const;
};

// Where on the screen it appeared.
View geometryGetter(const View& view, const Binding<Rect>& rect);

}  // namespace corvane
