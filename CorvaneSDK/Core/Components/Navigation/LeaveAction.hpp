#pragma once

#include <memory>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/UI/Surroundings.hpp"

namespace corvane {

// Goes back from a screen that is pushed here and presented there:
//
//     const LeaveAction leave(context);
//     NavBackButton{.action = leave}
class LeaveAction {
 public:
    explicit LeaveAction(Context& context)
        : around(context.environment<NavigationStack>()), dismiss(context.environment<DismissAction>()) {}

    bool goesBack() const { return around->currentView() && !around->presentedView(); }
    void operator()() const { goesBack() ? around->pop() : dismiss(); }

 private:
    std::shared_ptr<NavigationStack> around;
    DismissAction dismiss;
};

}  // namespace corvane
