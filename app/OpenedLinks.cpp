/*
 * Sees to it that one game runs and that links reach it. beginOnce() either hands its link to the
 * running game or writes it for this one; links that arrive go to openLink(), which asks the
 * client for a flow and shows it through openFlow(). For outgoing links sharedLink() swaps the web
 * scheme for the program's own, which webLinkOf() undoes.
 */
#include "app/OpenedLinks.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Device/LinkHandler.hpp"
#include "Platform/Device/RunningInstance.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/Corvane.hpp"
#include "app/Environment.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/PortraitWindowPresenter.hpp"

namespace diamondel {

using namespace platform;

namespace {

struct TheGame {
    RunningInstance instance{appFolders().support.path() / "running"};
    AnyCancellable opening = instance.opened.publisher().sink([](const std::string& link) {
        PG_ComeToFront();
        openLink(link);
        // The keys belong to what stands above the game.
        PortraitWindowPresenter::shared()->comeToFront();
    });
};

constexpr std::string_view webScheme = "https";

// A browser gives this program only links of its own scheme. The rest of such a link names a place on the web site.
URL webLinkOf(const URL& link) {
    const std::string ownScheme = Environment::value("CORVANE_URL_SCHEME");
    if (link.scheme() != ownScheme) return link;
    return URL::parse(std::string(webScheme) + link.toString().substr(ownScheme.size())).value_or(link);
}

}  // namespace

bool beginOnce(const std::string& link) {
    auto& instance = process().part<TheGame>().instance;
    if (!instance.isFirst()) {
        if (instance.handOver(link)) return false;
        // Asked again, since the other game may have ended between the first question and the
        // failed hand-over.
        if (!instance.isFirst()) throw std::runtime_error("the game is open already, but doesn't answer");
    } else if (!link.empty()) {
        instance.write(link);
    }
    return true;
}

void receiveLinks() {
    registerLinkHandler(Environment::value("CORVANE_URL_SCHEME"), "Diamondel");
}

std::string sharedLink(const std::string& webLink) {
    const std::string ownScheme = Environment::value("CORVANE_URL_SCHEME");
    // Cuts five characters and keeps the rest from the colon on, so webLink must begin with https.
    return ownScheme.empty() ? webLink : ownScheme + webLink.substr(webScheme.size());
}

void openLink(const std::string& link) {
    const auto url = URL::parse(link);
    const auto& client = corvane().client;
    if (!url || !client || client->handlePaypalVenmoCallback(*url)) return;
    auto flow = client->handleDeeplink(*url);
    if (!flow) flow = client->handleDeeplink(webLinkOf(*url));
    if (flow) openFlow(*flow);
}

void openFlow(const ::corvane::CorvaneFlow& flow) {
    // The presenter only raises a window that is already there, so the old one has to go first;
    // the new one can then take over its frame.
    PortraitWindowPresenter::shared()->dismiss(PortraitWindowPresenter::flowWindowTag);
    GameStatsViewModel::shared()->presentFlowContainer(flow);
}

}  // namespace diamondel
