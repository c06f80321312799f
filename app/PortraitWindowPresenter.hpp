#pragma once

#include <memory>
#include <vector>

#include "Platform/UI/View.hpp"
#include "app/Shared.hpp"

union SDL_Event;

namespace platform {
class Scene;
}

namespace diamondel {

// A window beside the game, upright like a phone, for one view at a time. Whoever closes it must know the tag under
// which it was opened.
class PortraitWindowPresenter : public platform::Object, public Shared<PortraitWindowPresenter> {
 public:
    static constexpr int flowWindowTag = 8675309;

    PortraitWindowPresenter();
    ~PortraitWindowPresenter() override;

    // While another view is shown, that one comes to the front instead. The completion runs a second later, when the
    // window has settled; by then the space key has woken a game that waits for one, if that was asked for.
    void present(const platform::View& rootView, int tag, bool pressSpaceAfterShow = false,
                 const platform::Action& completion = {});
    void dismiss(int tag, const platform::Action& completion = {});
    bool isPresenting() const { return window != nullptr; }
    platform::Scene* scene() const;  // what is shown, if anything
    void comeToFront();

    // --- For whoever draws the game's window and gets its events ---

    void draw();
    bool handle(const SDL_Event& event);
    void close();  // the display goes away

 private:
    struct Frame;
    struct Window;

    std::unique_ptr<Window> window;
    bool isEnding = false;
    std::vector<std::unique_ptr<Window>> closing;  // what was touched last may still be at work in them
};

}  // namespace diamondel
