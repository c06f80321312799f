#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Messages/AlertOverlay.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The page of the identity service on which a player shows a document.
class IDComplyWebViewViewModel : public ObservableObject {
 public:
    void init();

    Loaded<std::optional<std::string>> url{this, [this] { return startScan(); }};
    Submission finishing{this};
    Published<bool> showScanIncompleteWarning{this, false};
    Published<std::optional<AlertOverlay>> alertOverlay{this};

    // Asks whether the document has arrived.
    void finishScan(const Action& onFinished);

 private:
    Async<std::optional<std::string>> startScan();
    std::string tell(const std::exception& error, const Action& quit = {});

    Injected<GraphQLAPI> api;
};

struct IDComplyView : Component<IDComplyView> {
    std::shared_ptr<IDComplyWebViewViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
