/*
 * Shows the pause menu over the last complete frame and runs a frame loop of its own until the
 * player chooses. Clicks, keys, the clock and the quitting flag are those of the engine, so the
 * main queue goes on being served.
 */
#include "Src/Buttons.hpp"
#include "Src/Engine.hpp"
#include "Src/SrcPSDL/Window.hpp"

using namespace platform;

namespace {

constexpr Rect resumeButton{220, 205, 200, 50}, quitButton{220, 270, 200, 50};

void drawText(Canvas& canvas, const std::string& text, double size, const Rect& room) {
    auto paragraph = Paragraph::shape({{.text = text}},
                                      {.font = {.family = "Marvin-Round", .size = size},
                                       .lineSpacing = 4,
                                       .alignment = TextAlignment::center},
                                      room.width);
    canvas.text(paragraph, room.origin() + Alignment::center.place(paragraph->size(), room.size()),
                Color::white);
}

// Works on its own copy of the picture; the engine's stays without a menu and serves again for the
// next frame.
DisplayList menuOver(DisplayList game, const std::string& notice) {
    const double lines = notice.empty() ? 0 : 90;
    // The notice makes the panel grow upwards: from 120 to 345 without one, from 30 to 345 with
    // one, so the buttons stay where they are.
    const Rect panel{190, 120 - lines, 260, 225 + lines};
    Canvas canvas(PG_View());
    canvas.fill(Path::rectangle(PG_View()), Color(0x060B1E, 0.6));
    canvas.fill(Path::roundedRectangle(panel, 18), Color(0x16244F));
    canvas.stroke(Path::roundedRectangle(panel, 18), Color(0xFFFFFF, 0.25), {.width = 2});
    drawText(canvas, "Time out", 30, {panel.x, panel.y + 15, panel.width, 55});
    drawText(canvas, notice, 14, {panel.x + 15, panel.y + 70, panel.width - 30, lines});
    DrawButton(canvas, resumeButton, Color(0x2E9E5B), "Resume");
    DrawButton(canvas, quitButton, Color(0xB8403A), "Quit");
    for (auto& item : canvas.finish().items) game.items.push_back(std::move(item));
    return game;
}

// While it lives the menu counts as open. Keys that were typed before or left over aren't meant for the other
// side.
struct OpenMenu {
    OpenMenu() { change(true); }
    // Runs on each way out of ShowMobileMenu, exceptions included, so the flag can't stay set.
    ~OpenMenu() { change(false); }
    void change(bool open) {
        engine().mobileMenuOpen = open;
        engine().keys.clear();
    }
};

}  // namespace

void ShowMobileMenu(const std::string& notice) {
    OpenMenu open;
    // PS_WindowClosed quits at once while the menu is open, and this condition then ends the loop.
    for (; !engine().quitting; engine().clock.awaitFrame()) {
        auto click = PG_PumpEvents();
        std::int32_t key = PK_NextKey();
        if (key == '\r' || key == '\x1b' || (click && resumeButton.contains(*click))) return;
        if (key == 'q' || (click && quitButton.contains(*click))) PS_Quit();
        PG_Show(menuOver(engine().picture, notice));
    }
}

bool IsMobileMenuOpen() {
    return engine().mobileMenuOpen;
}
