#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <vector>

#include "Platform/UI/Drawing/DisplayList.hpp"

struct SDL_Window;
struct SDL_Renderer;
union SDL_Event;

// In points. The game's picture stands in the middle; the margins beside it belong to the app.
inline constexpr platform::Size PG_WindowSize{1040, 480};
inline constexpr platform::Rect PG_GameFrame{200, 0, 640, 480};

// What the app shows over the game. It goes before the window does, so it may keep the renderer's textures.
class GameOverlay {
 public:
    virtual ~GameOverlay() = default;
    // Before each frame: tells where it looks different now, in the window's points.
    virtual std::vector<platform::Rect> update() = 0;
    // Over the game, for each part of the window that has changed; nothing is seen outside that part.
    virtual void draw(SDL_Renderer* renderer) = 0;
    // Asked before the game; true when the event was meant for the overlay.
    virtual bool handle(const SDL_Event& event) = 0;
};
void PG_SetOverlay(std::shared_ptr<GameOverlay> overlay);

// An invisible window needs no display. Throws std::runtime_error when there is none for a visible one.
void PG_Open(bool visible);
void PG_Close();
// Null while no game runs.
SDL_Window* PG_Window();
SDL_Renderer* PG_Renderer();
// For any window of the program that was made with SDL_WINDOW_ALLOW_HIGHDPI. Null when there is none.
SDL_Renderer* PG_CreateRenderer(SDL_Window* window);
// All that is seen of the landscape, in points of the game.
platform::Rect PG_View();
// How much of each margin lies outside a window that is too narrow for them, in points.
double PG_HiddenMargin();
// Pixels a point.
double PG_Zoom();

// Also when it was put away.
void PG_ComeToFront();

// Shows the game's picture, in points of its own frame, under the overlay.
void PG_Show(platform::DisplayList picture);
// The whole window as it looks now, overlay included.
void PG_SavePicture(const std::filesystem::path& png);

// Hands keys to the script. The answer is where the player clicked on the game, if the overlay didn't take
// it.
std::optional<platform::Point> PG_PumpEvents();
