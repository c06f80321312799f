/*
 * Gives scripts their words: two tables at the end lead from a name to a function, one for
 * commands and one for what answers with a number. The functions mostly pass their arguments on to
 * the engine's canvas, actors, tap and interpreter. Drawing happens in the order of the calls, so
 * what comes later covers what came before. Actors are only given steps, until COMMAND_actors lets
 * time pass and shows them. Remembered values wait in Memory until they are written, and reading
 * looks there before it looks into the file.
 */
#include "Src/ScriptReader.hpp"

#include <algorithm>
#include <charconv>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Src/Buttons.hpp"
#include "Src/Engine.hpp"
#include "Src/Files.hpp"
#include "Src/Host.hpp"
#include "Src/SrcPSDL/FileUtils.hpp"
#include "Src/SrcPSDL/Mixer.hpp"
#include "Src/SrcPSDL/ScreenKeyboard.hpp"
#include "Src/SrcPSDL/Window.hpp"

using namespace platform;

namespace {
constexpr std::int32_t theApp = 2001;
constexpr std::int32_t showKeyboard = 9200;
constexpr const char* settings = "SaveData/qvgames.ini";

// The highest 8 bits are the opacity: 0x80FF0000 is red at 128 / 255, about half, and a colour
// without them is invisible. Without the cast, a shift of a negative number would drag its sign
// along.
Color colour(std::int32_t argb) {
    return Color(std::uint32_t(argb) & 0xFFFFFF, (std::uint32_t(argb) >> 24) / 255.0);
}
}  // namespace

// --- Where the script goes ---

// A tap is meant for the room that was seen.
void COMMAND_startRoom(std::int32_t room) {
    // From here on FUNCTION_tapped says no until another tap comes, even for a button at the same
    // place in the new room.
    engine().tap.reset();
    NewCurrentRoom(room);
    ProcessRoomChange(engine().currentRoom);
}

void COMMAND_run(std::int32_t script) {
    engine().interpreter.call(script);
}

// --- The world outside the script ---

void COMMAND_kludge(std::int32_t receiver, std::int32_t code, std::int32_t index, std::int32_t arg1,
                    std::int32_t arg2) {
    // What is told to any other receiver is dropped without an error.
    if (receiver != theApp) return;
    SendKludge2001Event(code, index, arg1, arg2);
    if (code == showKeyboard) PK_ShowScreenKeyboard();
}

// The app never answers a script.
std::int32_t FUNCTION_kludge(std::int32_t, std::int32_t) {
    return 0;
}

std::int32_t FUNCTION_random(std::int32_t limit) {
    // Checked before the cast, which would make an enormous limit of a negative one.
    if (limit < 1) throw std::domain_error("random needs a number above 0");
    return std::int32_t(randomSource().below(std::uint64_t(limit)));
}

// Whether the player has just clicked there.
std::int32_t FUNCTION_tapped(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height) {
    const auto& tap = engine().tap;
    // Asking doesn't use the tap up: where two areas overlap, both say yes.
    return tap && Rect{double(x), double(y), double(width), double(height)}.contains(*tap);
}

// Tells whether there is one.
std::int32_t FUNCTION_screenshot() {
    const char* name = "Screenshot.png";
    try {
        PG_SavePicture(GetDocumentsPath(name));
        return FileUtils_ShareImage(name);
    } catch (const std::exception& problem) {
        // The script gets 0 and goes on; an exception from saving or sharing doesn't reach it.
        logError(std::string("No screenshot: ") + problem.what(), "Game");
        return false;
    }
}

// --- What the next program still knows ---

namespace {

constexpr double beforeNextAttempt = 5;  // seconds

// Values wait here in the order they were remembered. The overdue ones are at the front, so their
// count can't exceed the length of the list.
struct Memory {
    std::vector<ProfileString> unwritten;
    std::size_t overdue = 0;  // the first of them, which a full disk refused when no script had asked
    AnyCancellable nextAttempt;

    bool write() {
        // All are written in one go, and nothing to write counts as success. After a failure the
        // list and its count stay as they were, for the caller to decide.
        if (!unwritten.empty() && !PN_WritePrivateProfileStrings(unwritten, settings)) return false;
        unwritten.clear();
        overdue = 0;
        return true;
    }
};

Memory& memory() {
    return process().part<Memory>();
}

// What no script asks about is tried until there is room.
void KeepUnasked() {
    if (memory().write()) return;
    // Now all of them are overdue, including those that came since the last attempt, and
    // FUNCTION_kept won't drop them.
    memory().overdue = memory().unwritten.size();
    memory().nextAttempt = mainQueue().timer(beforeNextAttempt, KeepUnasked);
}

}  // namespace

// What fails is forgotten: the script knows, and may ask the player.
std::int32_t FUNCTION_kept() {
    const bool isWritten = memory().write();
    // Has to follow write(), which sets the count to 0 when it succeeds. With 2 overdue and 3
    // newer values a failure drops the 3, while the 2 wait for the next attempt.
    memory().unwritten.resize(memory().overdue);
    return isWritten && appFolders().keeps(appFolders().documents);
}

void COMMAND_remember(std::string section, std::string key, std::int32_t value) {
    auto& unwritten = memory().unwritten;
    // Only the first value since the last attempt asks for a write; three in a row are written
    // together. The comparison has to come before the new value is added.
    if (unwritten.size() == memory().overdue) mainQueue().post(KeepUnasked);
    unwritten.push_back({section, key, std::to_string(value)});
}

// Within bounds, whatever has become of the file.
std::int32_t FUNCTION_remembered(std::string section, std::string key, std::int32_t least,
                                 std::int32_t most) {
    const auto& unwritten = memory().unwritten;
    // Searched from the end, because a key may wait there more than once and the latest value
    // counts.
    const auto latest = std::find_if(unwritten.rbegin(), unwritten.rend(), [&](const ProfileString& string) {
        return string.section == section && string.key == key;
    });
    const std::string text =
        latest == unwritten.rend() ? PN_GetPrivateProfileString(section, key, "", settings) : latest->value;
    // Stays 0 when the text is empty, no number or too large for 32 bits, and is then brought
    // within the bounds: with 1 to 9 it becomes 1. If the bounds are crossed, the least wins.
    std::int32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::max(least, std::min(number, most));
}

void COMMAND_rename(std::string from, std::string to) {
    PF_Rename(from, to);
}
void COMMAND_remove(std::string path) {
    PF_Remove(path);
}

// --- What the player sees ---

void COMMAND_rectangle(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height,
                       std::int32_t argb) {
    engine().canvas.fill(Path::rectangle({double(x), double(y), double(width), double(height)}),
                         colour(argb));
}

// A rectangle with round corners, for texts and what can be tapped.
void COMMAND_panel(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height,
                   std::int32_t argb) {
    // Half the shorter side at most: a panel of 100 by 16 gets a radius of 8.
    const double radius = std::min(12.0, std::min(width, height) / 2.0);
    engine().canvas.fill(
        Path::roundedRectangle({double(x), double(y), double(width), double(height)}, radius), colour(argb));
}

void COMMAND_circle(std::int32_t x, std::int32_t y, std::int32_t radius, std::int32_t argb) {
    // The script gives the middle, the path wants the square around it: 100, 100 with radius 30
    // starts at 70, 70 and is 60 wide.
    engine().canvas.fill(Path::circle({double(x) - radius, double(y) - radius, 2.0 * radius, 2.0 * radius}),
                         colour(argb));
}

// The place is the text's middle.
void COMMAND_text(std::int32_t x, std::int32_t y, std::int32_t size, std::int32_t argb, std::string text) {
    auto paragraph =
        Paragraph::shape({{.text = text}}, {.font = {.family = "Marvin-Round", .size = double(size)}});
    engine().canvas.text(paragraph, {x - paragraph->size().width / 2, y - paragraph->size().height / 2},
                         colour(argb));
}

void COMMAND_picture(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height,
                     std::string name) {
    auto picture = Picture::named(name);
    if (!picture) throw std::invalid_argument("there is no picture \"" + name + "\"");
    engine().canvas.picture(picture, {double(x), double(y), double(width), double(height)});
}

// A drawing behind everything, up to the window's edges; it can be lifted.
void COMMAND_scenery(std::string name, std::int32_t lift) {
    const auto& drawing = engine().scenery[name];
    engine().canvas.picture(drawing, drawing->frame().offset({0, -double(lift)}));
}

// Over all that has been drawn, up to the window's edges.
void COMMAND_shade(std::int32_t argb) {
    engine().canvas.fill(Path::rectangle(PG_View()), colour(argb));
}

// A text with a dark edge, which can be read wherever it stands.
void COMMAND_call(std::int32_t x, std::int32_t y, std::int32_t size, std::int32_t argb, std::string text) {
    // At size 42 the edge is 3, and below 28 it is 1. Five dark copies, four at the corners and
    // one farther down, make the edge; the coloured text has to come last to lie on top.
    const std::int32_t edge = std::max(1, size / 14), dark = std::int32_t(0xFF0A1030);
    for (const auto& [right, down] : {std::pair{-1, -1}, {1, -1}, {-1, 1}, {1, 1}, {0, 2}})
        COMMAND_text(x + right * edge, y + down * edge, size, dark, text);
    COMMAND_text(x, y, size, argb, text);
}

// Tells whether the player has just tapped it.
std::int32_t FUNCTION_button(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height,
                             std::int32_t argb, std::string text) {
    // Drawing and asking share the same numbers, so what is seen is what can be tapped. The script
    // calls this again for each picture.
    DrawButton(engine().canvas, Rect(x, y, width, height), colour(argb), text);
    return FUNCTION_tapped(x, y, width, height);
}

// --- Who moves on the field ---

void COMMAND_dress(std::int32_t who, std::string costume) {
    engine().actors.dress(who, costume);
}
void COMMAND_put(std::int32_t who, std::int32_t spot) {
    engine().actors.put(who, Spot(spot));
}
void COMMAND_rest(std::int32_t who, std::string pose) {
    engine().actors.rest(who, pose);
}

// These are done one after the other.
void COMMAND_go(std::int32_t who, std::int32_t spot, std::int32_t time) {
    // Measured from where the earlier steps will have led, since this one starts there, and along
    // the ground only. Who is there already takes the time all the same, but doesn't run.
    const bool isThere = engine().actors.goal(who).distance(Spot(spot)) < 2;
    engine().actors.then(
        who, {.pose = isThere ? "" : "run", .to = Spot(spot), .towards = Spot(spot), .time = time});
}
void COMMAND_fly(std::int32_t who, std::int32_t spot, std::int32_t arc, std::int32_t time) {
    engine().actors.then(
        who, {.pose = "fly", .to = Spot(spot), .towards = Spot(spot), .time = time, .arc = double(arc)});
}
void COMMAND_pose(std::int32_t who, std::string pose, std::int32_t towards, std::int32_t time) {
    // They stay where the steps before leave them; their present place would pull them back if
    // they are still on the way.
    engine().actors.then(
        who, {.pose = pose, .to = engine().actors.goal(who), .towards = Spot(towards), .time = time});
}
void COMMAND_wait(std::int32_t who, std::int32_t time) {
    const Spot here = engine().actors.goal(who);
    // Looking at their own place gives begin() no reason to turn them, and without a pose they
    // look as they do at rest.
    engine().actors.then(who, {.to = here, .towards = here, .time = time});
}

// Lets that much time pass for them, and shows them.
void COMMAND_actors(std::int32_t time) {
    // Call it once for each picture, or time passes twice; with 0 they are shown where they are.
    engine().actors.moveOn(time);
    engine().actors.draw(engine().canvas);
}

// How long they still have to do.
std::int32_t FUNCTION_busy(std::int32_t who) {
    return engine().actors.timeLeft(who);
}
std::int32_t FUNCTION_at(std::int32_t x, std::int32_t y) {
    return Spot::number(x, y);
}
// Of the actors with numbers from the first to the last.
std::int32_t FUNCTION_nearest(std::int32_t spot, std::int32_t first, std::int32_t last) {
    // Who is still on the way counts as being at the end of it.
    const auto way = [&](std::int32_t who) { return engine().actors.goal(who).distance(Spot(spot)); };
    std::int32_t nearest = first;
    for (std::int32_t who = first; who <= last; ++who)
        if (way(who) < way(nearest)) nearest = who;
    return nearest;
}

// The names on the left are what scripts say, so changing one breaks the scripts that use it. The
// functions behind them can be renamed freely.
const std::map<std::string, CallReader<void>, std::less<>>& ScriptCommands() {
    static const std::map<std::string, CallReader<void>, std::less<>> all{
        {"start", callOf(COMMAND_startRoom)},
        {"run", callOf(COMMAND_run)},
        {"tell", callOf(COMMAND_kludge)},
        {"menu", callOf(ShowMobileMenu)},
        {"quit", callOf(PS_Quit)},
        {"remember", callOf(COMMAND_remember)},
        {"rename", callOf(COMMAND_rename)},
        {"remove", callOf(COMMAND_remove)},
        {"rectangle", callOf(COMMAND_rectangle)},
        {"panel", callOf(COMMAND_panel)},
        {"circle", callOf(COMMAND_circle)},
        {"text", callOf(COMMAND_text)},
        {"picture", callOf(COMMAND_picture)},
        {"scenery", callOf(COMMAND_scenery)},
        {"shade", callOf(COMMAND_shade)},
        {"call", callOf(COMMAND_call)},
        {"dress", callOf(COMMAND_dress)},
        {"put", callOf(COMMAND_put)},
        {"rest", callOf(COMMAND_rest)},
        {"go", callOf(COMMAND_go)},
        {"fly", callOf(COMMAND_fly)},
        {"pose", callOf(COMMAND_pose)},
        {"wait", callOf(COMMAND_wait)},
        {"actors", callOf(COMMAND_actors)},
        {"sound", callOf(PA_Play)},
        {"murmur", callOf(PA_Murmur)},
        {"silence", callOf(PA_Silence)},
    };
    return all;
}

// A word belongs here when the script needs its answer, even if it also draws, as "button" does.
const std::map<std::string, CallReader<std::int32_t>, std::less<>>& ScriptFunctions() {
    static const std::map<std::string, CallReader<std::int32_t>, std::less<>> all{
        {"ask", callOf(FUNCTION_kludge)},
        {"kept", callOf(FUNCTION_kept)},
        {"key", callOf(PK_NextKey)},
        {"random", callOf(FUNCTION_random)},
        {"remembered", callOf(FUNCTION_remembered)},
        {"screenshot", callOf(FUNCTION_screenshot)},
        {"tapped", callOf(FUNCTION_tapped)},
        {"button", callOf(FUNCTION_button)},
        {"busy", callOf(FUNCTION_busy)},
        {"at", callOf(FUNCTION_at)},
        {"nearest", callOf(FUNCTION_nearest)},
    };
    return all;
}
