// A program with competitions in it, as small as it can be. It includes only what every host may: the headers of
// CorvaneSDK/PublicClient, CorvaneSDK/Core/Models and Platform. build/StandInServer is a backend for it, and says how
// to start it there.
#include <SDL2/SDL.h>

#include <cstdio>

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Stage.hpp"
#include "Platform/UI/UI.hpp"

using namespace corvane;

namespace {

using Client = std::shared_ptr<CorvaneClient>;

// Competitions without a screen of the SDK. The texts of all errors are for people.
Async<std::string> joinFreeTournament(Client client) {
    try {
        for (const TournamentsMatchup& tournament :
             co_await client->api()->getRecommendedTournaments(false, 50)) {
            if (tournament.buyInAmount > 0) continue;
            co_await client->api()->joinTournament(tournament.id);
            co_return "You play in " + tournament.title + ".";
        }
        co_return "There is no free tournament.";
    } catch (const LocationError&) {
        co_return "Only where play is allowed, and nobody knows where you are.";
    } catch (const std::exception& error) {  // APIError, UserStateError
        co_return error.what();
    }
}

// The host's own screen, with a piece of the SDK in it and a flow that opens in front.
struct LobbyView : Component<LobbyView> {
    Client client;

    View body(Context& context) const {
        auto flow = context.state(std::optional<CorvaneFlow>());
        auto news = context.state(std::string());
        auto joining = context.state(false);
        const auto player = client->user();
        const std::string name = player ? player->username.value_or("") : "stranger";

        return vstack({.spacing = 24},
                      {
                          client->ui().component({CorvaneComponent::userProfilePill}).frame(170, 44),
                          text("Hello, " + name + "!").font(Font::headline()),
                          button("Sign in", [=] { flow = CorvaneFlow{CorvaneFlow::onboarding}; })
                              .disabled(player.has_value()),
                          button("Play in a tournament",
                                 [=, this]() -> Async<> {
                                     if (joining()) co_return;  // a second tap
                                     joining = true;
                                     news = co_await joinFreeTournament(client);
                                     joining = false;
                                 })
                              .disabled(!player || joining()),
                          text(news()),
                      })
            .apply(corvaneFlow, flow, client, false);
    }
};

// Whoever has the program's loop gives the SDK its turn, the events and a place to draw.
void run(const Client& client) {
    Scene scene(LobbyView{.client = client});
    SDL_Window* window = SDL_CreateWindow("Host", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          int(scene.size().width), int(scene.size().height), 0);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!renderer) throw std::runtime_error(SDL_GetError());
    {
        Stage stage(renderer, scene);
        for (bool open = true; open; SDL_Delay(10)) {
            for (SDL_Event event; SDL_PollEvent(&event);) {
                if (event.type == SDL_QUIT) open = false;
                stage.handle(event);
            }
            mainQueue().drain();
            SDL_RenderClear(renderer);
            stage.draw(Rect({}, scene.size()));
            SDL_RenderPresent(renderer);
        }
    }
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 2) {
        std::fprintf(stderr, "Usage: %s BACKEND\n", arguments[0]);
        return 2;
    }
    try {
        if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
        run(make<CorvaneClient>(
            CorvaneClientConfig{.environment = {.apiURL = arguments[1],
                                                .apiKey = "host-example",
                                                .environment = CorvaneEnvironment::develop,
                                                .urlScheme = "host-example"}}));
        SDL_Quit();
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
