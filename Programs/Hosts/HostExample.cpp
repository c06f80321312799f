// A program with competitions in it, as small as it can be. It includes only what every host may: the headers of
// CorvaneSDK/PublicClient, CorvaneSDK/Core/Models, CorvaneSDK/Core/Providers and Platform, and the pieces of the SDK's
// screens that scripts/check-layers.py names. build/StandInServer is a backend for it, and says how to start it there. A
// program that is put beside this file is built with the others.
#include <SDL2/SDL.h>

#include <cstdio>

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Stage.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/Values/UUID.hpp"

using namespace corvane;

namespace {

using Client = std::shared_ptr<CorvaneClient>;

// What players win here in place of cash.
class Canteen : public CorvaneRewardProvider {
 public:
    Async<std::vector<CorvaneReward>> availableRewards() override {
        co_return {offer("A coffee", "With or without milk"), offer("A cake", "Of the day")};
    }
    void claimReward(const CorvaneReward& reward) override {
        std::printf("%s for whoever says %s, once.\n", reward.title.c_str(), reward.rewardId.c_str());
    }
    void viewRewards() override { std::puts("Coffee and cake."); }

 private:
    static CorvaneReward offer(const std::string& title, const std::string& descriptor) {
        return {
            .rewardId = UUID::random().toString(), .title = title, .descriptor = descriptor, .iconUrl = ""};
    }
};

// Competitions without a screen of the SDK.
Async<std::string> joinFreeTournament(Client client) {
    const std::string player = client->userID().value_or("");
    for (const TournamentsMatchup& tournament :
         co_await client->api()->getRecommendedTournaments(false, 50)) {
        if (tournament.buyInAmount > 0 || tournament.contains(player)) continue;
        co_await client->api()->joinTournament(tournament.id);
        co_return "You play in " + tournament.title + ".";
    }
    co_return "There is no other free tournament.";
}

// The host's own screen, with a piece of the SDK in it and a flow that opens in front.
struct LobbyView : Component<LobbyView> {
    Client client;
    std::optional<CorvaneFlow> opened;

    View body(Context& context) const {
        auto flow = context.state(opened);
        auto news = context.state(std::string());
        auto joining = context.state(false);
        const auto player = client->user();
        const std::string name = player ? player->username.value_or("") : "stranger";
        const auto tell = [=](const std::string& message) { news = message; };
        // The texts of all errors are for people.
        const auto playTournament = [=, this]() -> Async<> {
            if (joining()) co_return;  // a second tap
            joining = true;
            try {
                news = co_await joinFreeTournament(client);
            } catch (const LocationError&) {
                news = "You can play only where it's allowed, and your location is unknown.";
            } catch (const UserStateError& error) {
                if (error.kind == UserStateError::Kind::unverified)
                    flow = CorvaneFlow{CorvaneFlow::verifyIdentity};
                else
                    news = error.what();
            } catch (const Abandoned&) {
                // Its player has left.
            } catch (const std::exception& error) {
                news = error.what();
            }
            joining = false;
        };

        return vstack({.spacing = 24},
                      {
                          client->ui().component({CorvaneComponent::userProfilePill}).frame(170, 44),
                          text("Hello, " + name + "!").font(Font::headline()),
                          button("Sign in", [=] { flow = CorvaneFlow{CorvaneFlow::onboarding}; })
                              .disabled(player.has_value()),
                          button("Play in a tournament", playTournament).disabled(!player || joining()),
                          button("Play for a coffee",
                                 [=] { flow = CorvaneFlow{CorvaneFlow::createSportsMatchup}; })
                              .disabled(!player),
                          text(news()).textAlignment(TextAlignment::center),
                      })
            .buttonStyle(CorvaneButtonStyle::primarySmall)
            .onReceive(client->notificationTapped,
                       [=](const auto& about) {
                           if (about) flow = about;
                       })
            .onReceive(client->notificationArrived, tell)
            .onReceive(client->news, tell)
            .apply(corvaneFlow, flow, client, false);
    }
};

// Whoever has the program's loop gives the SDK its turn, the events and a place to draw.
void run(const Client& client, const std::optional<CorvaneFlow>& opened) {
    Scene scene(LobbyView{.client = client, .opened = opened});
    SDL_Window* window = SDL_CreateWindow("Host", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          int(scene.size().width), int(scene.size().height), 0);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
    if (!renderer) throw std::runtime_error(SDL_GetError());
    {
        const auto coming = client->notificationTapped.publisher().sink([window] {
            SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
        });
        Stage stage(renderer, scene);
        for (bool open = true; open; SDL_Delay(10)) {
            for (SDL_Event event; SDL_PollEvent(&event);) {
                if (event.type == SDL_QUIT) open = false;
                stage.handle(event);
            }
            mainQueue().drain();
            if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) continue;
            SDL_SetRenderDrawColor(renderer, 255, 255, 255, 255);  // texts are black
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
    if (count != 2 && count != 3) {
        std::fprintf(stderr, "Usage: %s BACKEND [LINK]\n", arguments[0]);
        return 2;
    }
    try {
        if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
        const auto client = make<CorvaneClient>(
            CorvaneClientConfig{.environment = {.apiURL = arguments[1],
                                                .apiKey = "host-example",
                                                .environment = CorvaneEnvironment::develop,
                                                .urlScheme = "host-example"},
                                .appearance = ClientTheme::universal(
                                    {.primary = Color(0x0D5C63), .onPrimary = Color::white}, "Quicksand")});
        client->registerRewardProvider(std::make_shared<Canteen>());
        client->registerDeeplinkProvider(
            [](std::string webLink) -> Async<std::string> { co_return webLink; });
        // Links of other programs begin with their own schemes, and then name the same places.
        std::string link = count == 3 ? arguments[2] : "";
        const auto place = URL::parse(link.replace(0, link.find(':'), "https"));
        run(client, place ? client->handleDeeplink(*place) : std::nullopt);
        SDL_Quit();
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
