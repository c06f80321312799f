#pragma once

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "CorvaneSDK/PublicClient/CorvaneComponent.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

using namespace platform;

class CorvaneClient;

// The SDK's screens, for the host to show where it likes. What closes them comes from around them; covers and sheets
// bring it along:
//
//     client->ui().flow({CorvaneFlow::profile}).environment(DismissAction{[] { std::puts("Closed"); }});
//
// A view is seen in a Scene, and a Stage brings that into a window and takes the events there. Flows are made for an
// upright phone: over a wide window they look best in a Scene of their own, of 390 by 844 points say.
struct CorvaneUI {
    std::shared_ptr<CorvaneClient> client;

    View flow(const CorvaneFlow& flow, bool hideCloseButton = false) const;
    // As large as it needs to be; the host hears of every change.
    View component(const CorvaneComponent& component, const Closure<void(Size)>& onSizeChanged = {}) const;
};

// Shows a flow in front of the host's own screen, for as long as there is one:
//
//     auto open = context.state(std::optional<CorvaneFlow>());
//     button("Profile", [=] { open = CorvaneFlow{CorvaneFlow::profile}; }).apply(corvaneFlow, open, client, false);
View corvaneFlow(const View& view, const Binding<std::optional<CorvaneFlow>>& flow,
                 const std::shared_ptr<CorvaneClient>& client, bool hideCloseButton);

}  // namespace corvane
