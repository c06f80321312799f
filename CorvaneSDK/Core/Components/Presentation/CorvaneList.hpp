#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// Rows that draw everything themselves, over all the room there is:
// CorvaneList{.content = {forEach(model->transactions(), ...)}}
struct CorvaneList : Component<CorvaneList> {
    Views content;
    // Writing an id brings that row to the top.
    std::optional<Binding<std::optional<Identifier>>> scrollTo = {};

    View body(Context&) const {
        return scrollView({.indicators = false, .scrollTo = scrollTo, .anchor = UnitPoint::top},
                          lazyVStack({.spacing = 0}, content))
            .frame({.maxHeight = infinity});
    }
};

}  // namespace corvane
