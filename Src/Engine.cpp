#include "Src/Engine.hpp"

#include <SDL2/SDL_messagebox.h>

#include <cstdlib>
#include <memory>

#include "Platform/Async/Process.hpp"
#include "Platform/Device/CrashReporter.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Src/Host.hpp"
#include "Src/SrcPSDL/Mixer.hpp"
#include "Src/SrcPSDL/Window.hpp"

using namespace platform;

namespace {

constexpr std::size_t quitScript = 40, closeScript = 41;  // of the script variables
constexpr std::size_t mostKeys = 64;

Canvas emptyCanvas() {
    return Canvas(PG_View());
}

struct OpenWindow {
    explicit OpenWindow(bool visible) {
        PG_Open(visible);
        if (visible) PA_Open();
    }
    ~OpenWindow() {
        PA_Close();
        PG_Close();
    }
};

void RunFrame() {
    Engine& game = engine();
    game.canvas = emptyCanvas();
    game.interpreter.runFrame();
    game.picture = game.canvas.finish();
    PG_Show(game.picture);
}

void RunFarewell() {
    Engine& game = engine();
    if (const std::int32_t farewell = game.variables[quitScript]) {
        game.interpreter.enter(farewell);
        game.interpreter.runFrame();
    }
    FUNCTION_kept();  // the main queue, which does it otherwise, has stopped
}

// When the player logs out, the display goes first, and the program is ended in the middle of whatever it does. Each
// further word to the display would wait for ever.
void EndWithTheDisplay() {
    if (!PG_Window()) return;
    RunFarewell();
    std::destroy_at(&userDefaults());  // what was set is on disk
    std::_Exit(EXIT_FAILURE);
}

// Whoever played reads why the game has ended, and whoever mends it finds that beside the last steps before.
void tellFatalError(const std::string& problem, bool visible) {
    const std::string message = "Room " + std::to_string(engine().currentRoom) + " QuobbError: " + problem;
    if (const auto report = container().resolveIfRegistered<CrashReporter>()) report->log(message);
    if (visible) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "QUOBBERROR", message.c_str(), nullptr);
}

}  // namespace

Engine::Engine(const std::filesystem::path& folder)
    : folder(folder), actors(folder / "Costumes"), scenery(folder / "Images"), canvas(emptyCanvas()) {}
Engine& engine() {
    return process().part<Engine>();
}

ScriptVariables& QuobbVariables() {
    return engine().variables;
}

void PlayGame(const GameOptions& options) try {
    Engine& game = engine();
    game = Engine(options.folder);
    game.interpreter.load(ReadScript(options.folder / "Diamondel.game"));
    OpenWindow window(options.visible);
    [[maybe_unused]] static const int prepared = std::atexit(EndWithTheDisplay);
    InitializeOverlay();

    for (; !game.quitting; game.clock.awaitFrame()) {
        game.tap = PG_PumpEvents();
        RunFrame();
    }
    RunFarewell();
} catch (const std::exception& problem) {
    tellFatalError(problem.what(), options.visible);
    throw;
}

void PK_QueueKey(std::int32_t key) {
    if (engine().keys.size() < mostKeys) engine().keys.push_back(key);
}

std::int32_t PK_NextKey() {
    auto& keys = engine().keys;
    if (keys.empty()) return 0;
    std::int32_t last = keys.back();
    keys.pop_back();
    return last;
}

void NewCurrentRoom(std::int32_t room) {
    engine().interpreter.enter(room);
    engine().currentRoom = room;
}

void PS_Quit() {
    engine().quitting = true;
    engine().interpreter.wait();
}

void PS_WindowClosed() {
    const std::int32_t question = engine().variables[closeScript];
    if (!question || engine().mobileMenuOpen) return PS_Quit();
    PG_ComeToFront();  // or nobody would see the question
    engine().interpreter.call(question);
}
