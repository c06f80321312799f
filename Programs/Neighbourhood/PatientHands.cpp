/*
 * Works the screens of the competitions as a person would, finding things by their texts and
 * sending taps and keys to the scene of the shared window. Waiting is done by looking again and
 * again, and what doesn't turn up in time ends in LostSight. As the window may close during any
 * pause, the scene is asked for anew and not kept.
 */
#include "Programs/Neighbourhood/PatientHands.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/Outline.hpp"
#include "Platform/UI/Scrolling.hpp"
#include "app/Corvane.hpp"
#include "app/PortraitWindowPresenter.hpp"

using namespace platform;
using diamondel::PortraitWindowPresenter;

namespace {

constexpr double patience = 70;  // longer than any request may take
constexpr double glance = 0.25;

}  // namespace

Scene* PatientHands::scene() const {
    return PortraitWindowPresenter::shared()->scene();
}

void PatientHands::tapAt(Point at) {
    // The press alone may close the window, so the scene is fetched again before the finger is
    // lifted.
    scene()->pointer({PointerEvent::Phase::down, at});
    if (scene()) scene()->pointer({PointerEvent::Phase::up, at});
}

Async<> PatientHands::open(corvane::CorvaneFlow flow) {
    co_await sleepFor(glance);
    // Besides clearing the old window, this raises timesUsed, so opening counts as a use too.
    close();
    const View view = diamondel::corvane().client->ui().flow(flow).environment(DismissAction{
        [] { PortraitWindowPresenter::shared()->dismiss(PortraitWindowPresenter::flowWindowTag); }});
    PortraitWindowPresenter::shared()->present(view, PortraitWindowPresenter::flowWindowTag);
    co_await sleepFor(glance);
}

void PatientHands::close() {
    timesUsed++;
    PortraitWindowPresenter::shared()->dismiss(PortraitWindowPresenter::flowWindowTag);
}

bool PatientHands::sees(const std::string& text) const {
    return scene() && find(*scene(), text);
}

Async<std::string> PatientHands::see(std::vector<std::string> texts) {
    constexpr double longestPause = 2;
    double pause = glance;
    // The pauses grow by half, from 0.25 to 0.375 and 0.5625 seconds and so on, up to 2. A closed
    // window ends the wait at once.
    for (double waited = 0; waited < patience && scene(); waited += pause) {
        // If several of the texts are in view, the one that stands first in the list is returned.
        for (const std::string& text : texts)
            if (sees(text)) co_return text;
        // Nothing else is left, and what comes back afterwards has begun anew.
        if (sees("Your account is suspended.")) break;
        co_await sleepFor(pause);
        pause = std::min(pause * 1.5, longestPause);
    }
    throw LostSight("there is no \"" + texts.at(0) + "\"");
}

Async<> PatientHands::tap(std::string name, std::function<bool()> isWanted) {
    co_await see({name});
    ScrollView::reveal(*find(*scene(), name));
    co_await sleepFor(glance + hesitation());
    // Scrolling and the pause may have changed the screen, so the name is looked up again and its
    // place is taken only now.
    if (!sees(name) || !isWanted()) throw LostSight("\"" + name + "\" is gone, or another one");
    tapAt(find(*scene(), name)->frameOnScreen().center());
}

Async<> PatientHands::enter(std::string field, std::string text) {
    co_await tap(field);
    if (!scene()) throw LostSight("the screen is gone");
    // Control and A select the old content, and the text that follows replaces it.
    scene()->key({.key = Key::character, .character = 'a', .control = true});
    scene()->text({text});
    co_await sleepFor(glance);
}

Async<> PatientHands::type(std::string text) {
    if (!scene() || !scene()->text({text})) throw LostSight("nothing has the focus");
    co_await sleepFor(glance);
    if (scene()) scene()->key({Key::enter});
}
