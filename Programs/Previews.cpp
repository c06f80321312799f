// Shows the previews that stand beside the screens' code.
#include <SDL2/SDL.h>

#include <cstdio>
#include <cstring>
#include <filesystem>
#include <iostream>
#include <memory>

#include "Platform/Storage/Files.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/Stage.hpp"
#include "Programs/Visit.hpp"

using namespace platform;

namespace {

// Renders registered previews as a window, a PNG or a text outline. main hands the arguments to
// run, which first takes out the flags, then picks the preview and the kind of output. Still
// output goes through openAtRest, which moves the main queue's time forward by hand, so run
// switches that queue to its test clock beforehand; the window runs on real time. A Look has to
// live while a preview is open, and exceptions end up in main as exit status 1.
constexpr auto usage =
    "Previews --list                  names them all\n"
    "Previews NAME                    shows one in a window\n"
    "Previews NAME --picture FILE     writes it as a PNG\n"
    "Previews NAME --outline          prints its views as text\n"
    "Previews --pictures FOLDER       writes them all as PNGs\n"
    "With --dark they are seen in the dark scheme, with --small on the smallest phone.\n";

// As somebody meets it who has just come. What one preview has loaded isn't seen in the next.
struct Look {
    // The member visit is built before this body runs, so the small size is set after anything
    // that Visit does to the screen.
    explicit Look(bool isSmall) {
        if (isSmall) screen().become({320, 568}, Insets(), screen().scale());
    }

    const Visit visit;
};

// A preview with a size of its own gets a scene of just that size, with empty insets; others take
// the scene's defaults.
std::unique_ptr<Scene> open(const Preview& preview, ColorScheme scheme) {
    auto scene = preview.size ? std::make_unique<Scene>(preview.view(), *preview.size, Insets())
                              : std::make_unique<Scene>(preview.view());
    scene->setScheme(scheme);
    return scene;
}

// As it looks once everything that happens at the start has happened.
std::unique_ptr<Scene> openAtRest(const Preview& preview, ColorScheme scheme) {
    auto scene = open(preview, scheme);
    // Needs the test clock: time jumps ahead by 3.5 at once, and the update after it lets the
    // scene take in what has changed by then.
    mainQueue().advance(3.5);
    scene->update();
    return scene;
}

void writePicture(const Preview& preview, ColorScheme scheme, const std::string& file) {
    auto scene = openAtRest(preview, scheme);
    Surface surface(scene->size(), screen().scale());
    surface.show(scene->picture());
    replaceFile(file, surface.png());
}

void showInWindow(const Preview& preview, ColorScheme scheme) {
    if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
    auto scene = open(preview, scheme);
    int width = int(scene->size().width), height = int(scene->size().height);
    SDL_Window* window =
        SDL_CreateWindow(preview.name.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                         SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!renderer) throw std::runtime_error(SDL_GetError());
    SDL_RenderSetLogicalSize(renderer, width, height);
    {
        // The block ends the stage's life before the renderer that it draws with is destroyed.
        Stage stage(renderer, *scene);
        for (bool open = true; open;) {
            SDL_Event event;
            while (SDL_PollEvent(&event)) {
                // The stage still gets the quit event and this round is still drawn; the loop ends
                // at its next check.
                if (event.type == SDL_QUIT) open = false;
                stage.handle(event);
            }
            // Work that waits on the main queue runs between the events and the drawing, so the
            // frame already shows what it did.
            mainQueue().drain();
            SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
            SDL_RenderClear(renderer);
            stage.draw({0, 0, double(width), double(height)});
            SDL_RenderPresent(renderer);
            SDL_Delay(5);
        }
    }
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_Quit();
}

int run(std::vector<std::string> arguments) {
    // Flags may stand anywhere and more than once, as erase takes out each match. What is left is
    // read by position: "--dark NAME --outline" leaves two arguments.
    ColorScheme scheme = std::erase(arguments, "--dark") ? ColorScheme::dark : ColorScheme::light;
    const bool isSmall = std::erase(arguments, "--small") > 0;
    if (arguments == std::vector<std::string>{"--list"}) {
        for (const Preview* preview : Preview::all()) std::cout << preview->name << "\n";
        return 0;
    }
    if (arguments.size() == 2 && arguments[0] == "--pictures") {
        std::filesystem::create_directories(arguments[1]);
        for (const Preview* preview : Preview::all()) {
            mainQueue().useTestClock();
            const Look look(isSmall);
            writePicture(*preview, scheme, arguments[1] + "/" + preview->name + ".png");
        }
        return 0;
    }
    // One argument alone means a window, which needs real time to pass; with more, the output is a
    // still one.
    if (arguments.size() > 1) mainQueue().useTestClock();
    const Look look(isSmall);
    // An option that matched nothing above, such as --pictures without a folder, ends here with
    // status 2. An unknown name gets status 1.
    if (arguments.empty() || arguments[0].starts_with("--")) {
        std::cerr << usage;
        return 2;
    }
    auto all = Preview::all();
    // The list holds pointers, so the result is an iterator to a pointer and is dereferenced twice
    // below.
    auto named = std::ranges::find(all, arguments[0], &Preview::name);
    if (named == all.end()) {
        std::cerr << "There is no preview \"" << arguments[0] << "\"; --list names them all.\n";
        return 1;
    }
    if (arguments.size() == 1) {
        showInWindow(**named, scheme);
    } else if (arguments.size() == 3 && arguments[1] == "--picture") {
        writePicture(**named, scheme, arguments[2]);
    } else if (arguments.size() == 2 && arguments[1] == "--outline") {
        std::cout << outline(*openAtRest(**named, scheme));
    } else {
        std::cerr << usage;
        return 2;
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        return run({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
