// What stands around the game.
#include <SDL2/SDL.h>

#include "Programs/Simulation/Deeds.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/CorvaneOverlayManagerSwift.hpp"
#include "app/GameStatsViewModel.hpp"

namespace simulation {

namespace {

// Opens the competitions and clicks at random points of the game's window through SDL's event
// queue. The overlay is drawn before its first touch, and again after each programStarts, which
// resets isDrawn.
struct Surroundings : Deeds {
    explicit Surroundings(Evening& evening) : Deeds(evening) {
        may("open the competitions", 1, &Surroundings::openCompetitions);
        may("touch the game's surroundings", 2, &Surroundings::touchOverlay);
    }

    void openCompetitions() { diamondel::GameStatsViewModel::shared()->presentFlowContainer(); }

    void touchOverlay() {
        const auto overlay = diamondel::CorvaneOverlayManagerSwift::shared()->overlay();
        if (!overlay) return;
        // Sets the flag and gives back what it was, so only the first touch since the start draws.
        // Without an overlay this isn't reached, and the flag stays as it was.
        if (!std::exchange(isDrawn, true))
            overlay->draw(PG_Renderer());  // what was never drawn can't be touched
        SDL_Event touch{};
        touch.button.windowID = SDL_GetWindowID(PG_Window());
        touch.button.button = SDL_BUTTON_LEFT;
        // Stays inside the window: a width of 800 gives 0 to 799.
        touch.button.x = int(chance.below(std::uint64_t(PG_WindowSize.width)));
        touch.button.y = int(chance.below(std::uint64_t(PG_WindowSize.height)));
        // Press and release happen at the same point and so make one click. SDL copies the event
        // when it is pushed, so the same variable serves for both.
        for (auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
            touch.type = type;
            SDL_PushEvent(&touch);
        }
    }

    void programStarts() override { isDrawn = false; }

    bool isDrawn = false;
};

const Registered<Surroundings> surroundings;

}  // namespace

}  // namespace simulation
