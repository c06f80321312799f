#include "Programs/Simulation/Hands.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scrolling.hpp"
#include "app/Corvane.hpp"
#include "app/PortraitWindowPresenter.hpp"

namespace simulation {

using diamondel::PortraitWindowPresenter;

namespace {

constexpr double patience = 70;  // longer than any request may take
constexpr double glance = 0.25;

void tapAt(Scene& scene, Point at) {
    scene.pointer({PointerEvent::Phase::down, at});
    scene.pointer({PointerEvent::Phase::up, at});
}

}  // namespace

Scene* Hands::scene() const {
    return PortraitWindowPresenter::shared()->scene();
}

Async<> Hands::open(corvane::CorvaneFlow flow) {
    co_await sleepFor(glance);
    close();
    PortraitWindowPresenter::shared()->present(diamondel::corvane().client->ui().flow(flow),
                                               PortraitWindowPresenter::flowWindowTag);
    co_await sleepFor(glance);
}

void Hands::close() {
    timesUsed++;
    PortraitWindowPresenter::shared()->dismiss(PortraitWindowPresenter::flowWindowTag);
}

bool Hands::sees(const std::string& text) const {
    return scene() && find(*scene(), text);
}

Async<std::string> Hands::see(std::vector<std::string> texts) {
    constexpr double longestPause = 2;
    double pause = glance;
    for (double waited = 0; waited < patience && scene(); waited += pause) {
        for (const std::string& text : texts)
            if (sees(text)) co_return text;
        co_await sleepFor(pause);
        pause = std::min(pause * 1.5, longestPause);
    }
    throw LostSight("there is no \"" + texts.at(0) + "\"");
}

Async<> Hands::tap(std::string name, std::function<bool()> isWanted) {
    co_await see({name});
    ScrollView::reveal(*find(*scene(), name));
    co_await sleepFor(glance + chance.upTo(1));
    if (!sees(name) || !isWanted()) throw LostSight("\"" + name + "\" is gone, or another one");
    tapAt(*scene(), find(*scene(), name)->frameOnScreen().center());
}

Async<> Hands::enter(std::string field, std::string text) {
    co_await tap(field);
    if (!scene()) throw LostSight("the screen is gone");
    scene()->key({.key = Key::character, .character = 'a', .control = true});
    scene()->text({text});
    co_await sleepFor(glance);
}

Async<> Hands::type(std::string text) {
    if (!scene() || !scene()->text({text})) throw LostSight("nothing has the focus");
    co_await sleepFor(glance);
    if (scene()) scene()->key({Key::enter});
}

bool Hands::touch(const Touchable& touchable) {
    ScrollView::reveal(*touchable.seen);
    const auto point = touchable.point();
    if (!point) return false;
    if (const auto* player = umpire.player())
        umpire.ledger.touched(player->id, textsIn(*scene()), touchable.says);
    timesUsed++;
    tapAt(*scene(), *point);
    return true;
}

}  // namespace simulation
