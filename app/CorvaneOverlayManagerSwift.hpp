#pragma once

#include <memory>

#include "Platform/Async/Published.hpp"
#include "app/Shared.hpp"

class GameOverlay;

namespace diamondel {

// Starts what surrounds the game, and puts it into the margins beside the picture.
class CorvaneOverlayManagerSwift : public platform::Object, public Shared<CorvaneOverlayManagerSwift> {
 public:
    void init();

    // On a later turn. As long as there is no window it tries again, ten times.
    void initializeOverlay(int retryCount = 0);
    std::shared_ptr<GameOverlay> overlay() const { return installed.lock(); }

 private:
    void install();
    void setupAppLifecycleObservers();

    std::weak_ptr<GameOverlay> installed;  // the window keeps it
    platform::Cancellables cancellables;
};

}  // namespace diamondel
