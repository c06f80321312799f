/*
 * Throws a burst of pieces up from one point, then lets them fall and fade. chargesOf turns a
 * style into charges, pieceOf rolls one random piece from a charge, and piecesOf collects them.
 * ConfettiCannon keeps that list and a single Flight for the whole burst. Its task moves the
 * flight on from loaded through thrown and fallen to over, and at each step before the last
 * Piece::at says where a piece goes and how it gets there.
 */
#include "CorvaneSDK/Core/Components/Presentation/ConfettiCannon.hpp"

#include <cmath>
#include <numbers>

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Async/Random.hpp"

namespace corvane {
namespace {

constexpr std::array confettiColors{Color::blue, Color::red,    Color::green, Color::yellow,
                                    Color::pink, Color::purple, Color::orange};

struct Charge {
    std::vector<std::string> pieces;
    int count;
    double size = 40;
    double radius = 400;  // how far the pieces are thrown
    double height = 700;  // how deep they fall
    double speed = 1;
    bool sizesVary = true;
    bool colorsVary = false;
};

// A style may mix several charges, whose pieces fly together: money gives 15 bills and 15 coins,
// poop 60 + 35 = 95 pieces.
std::vector<Charge> chargesOf(const CorvaneConfettiCannonStyle& style) {
    switch (style.load) {
        case CorvaneConfettiCannonStyle::poop:
            return {{.pieces = {"confetti-poop", "confetti-loss"}, .count = 60},
                    {.pieces = {"confetti-fly"}, .count = 35, .size = 25}};
        case CorvaneConfettiCannonStyle::trophy:
            return {{.pieces = {"confetti-spiral-green", "confetti-spiral-green-small", "confetti-spiral-red",
                                "confetti-spiral-red-small", "confetti-spiral-purple"},
                     .count = 25},
                    {.pieces = {"confetti-vector"}, .count = 35, .colorsVary = true}};
        case CorvaneConfettiCannonStyle::money: {
            Charge bills{.pieces = {"confetti-dollar-bill"},
                         .count = 15,
                         .size = 80,
                         .radius = 500,
                         .height = 800,
                         .speed = 1.5,
                         .sizesVary = false};
            // A copy, so that the coins fly as far and as fast as the bills; only picture and size
            // differ.
            Charge coins = bills;
            coins.pieces = {"confetti-golden-coin"}, coins.size = 30;
            return {bills, coins};
        }
        case CorvaneConfettiCannonStyle::texts:
            // Without any texts the count has to be 0, because pieceOf picks one by index and
            // would reach into an empty list.
            return {{.pieces = style.pieces, .count = style.pieces.empty() ? 0 : 25}};
    }
    return {};
}

enum class Flight { loaded, thrown, fallen, over };
// Both the animations and the pauses in body use these, so that a change keeps the two in step.
constexpr double rise = 0.7, fall = 3;

struct Piece {
    View view;
    Point thrown;  // from the cannon
    double depth, turns, duration;

    // Gives the end state of a phase, and the animation that leads to it. With thrown.y at -300
    // and a depth of 700, a piece rises to -300 and then falls to 400, while its rotation grows
    // from turns to three times as much.
    View at(Flight flight) const {
        bool loaded = flight == Flight::loaded, fallen = flight == Flight::fallen;
        return view.scale(loaded ? 0.1 : 1)
            .rotation(loaded ? 0 : turns * (fallen ? 3 : 1))
            .opacity(fallen ? 0 : 1)
            .offset(loaded ? 0 : thrown.x, loaded ? 0 : thrown.y + (fallen ? depth : 0))
            .animation(fallen ? Animation::easeIn(duration) : Animation::easeOut(rise), flight);
    }
};

Piece pieceOf(const Charge& charge) {
    Random& random = randomSource();
    auto between = [&](double from, double to) { return from + (to - from) * random.unit(); };

    const std::string& name = charge.pieces[random.below(charge.pieces.size())];
    double size = charge.size * (charge.sizesVary ? between(0.5, 1) : 1);
    // The prefix decides: a name that begins with confetti- is a picture, anything else is written
    // out as text. A text of size 40 gets a font of 32.
    View view = name.starts_with("confetti-")
                    ? image(name).resizable().tinted(charge.colorsVary).scaledToFit().frame(size, size)
                    : text(name).font(Font{.size = size * 0.8});
    if (charge.colorsVary) view = view.foregroundColor(confettiColors[random.below(confettiColors.size())]);

    // 60 to 120 degrees is a cone around straight up; the sine is negated below because y grows
    // downwards. A radius of 400 gives distances from 80 to 400, so 90 degrees at full distance
    // leads to (0, -400).
    double angle = between(60, 120) * std::numbers::pi / 180;
    double distance = charge.radius * between(0.2, 1);
    // Speed 1 gives a duration of 2.4 to 3, speed 1.5 one of 1.6 to 2. While speed is at least 1,
    // no piece falls for longer than body waits before it removes the burst.
    return {.view = view,
            .thrown = {std::cos(angle) * distance, -std::sin(angle) * distance},
            .depth = charge.height,
            .turns = between(-180, 180),
            .duration = fall / charge.speed * between(0.8, 1)};
}

std::vector<Piece> piecesOf(const CorvaneConfettiCannonStyle& style) {
    std::vector<Piece> pieces;
    for (const Charge& charge : chargesOf(style))
        for (int i = 0; i < charge.count; ++i) pieces.push_back(pieceOf(charge));
    return pieces;
}

}  // namespace

CorvaneConfettiCannonStyle CorvaneConfettiCannonStyle::emojis(std::vector<std::string> emojis) {
    CorvaneConfettiCannonStyle style(texts);
    style.pieces = std::move(emojis);
    return style;
}

View ConfettiCannon::body(Context& context) const {
    auto flight = context.state(Flight::loaded);
    // Held by the context, because pieceOf draws at random: pieces made anew in each build would
    // jump to other paths whenever the flight changes.
    auto pieces = context.owned<std::vector<Piece>>(
        [this] { return std::make_shared<std::vector<Piece>>(piecesOf(style)); });

    View burst = flight() == Flight::over ? View() : zstack({forEach(int(pieces->size()), [=](int index) {
        return (*pieces)[std::size_t(index)].at(flight());
    })});
    // The first build shows the pieces loaded, so the change to thrown has a state to start from.
    // If a pause returns false, the flight isn't touched again.
    return burst.allowsHitTesting(false).task([flight]() -> Async<> {
        flight = Flight::thrown;
        if (!co_await sleepFor(rise)) co_return;
        flight = Flight::fallen;
        if (co_await sleepFor(fall)) flight = Flight::over;
    });
}

namespace {
// Where the pieces are when they have been thrown.
struct ThrownConfetti : Component<ThrownConfetti> {
    CorvaneConfettiCannonStyle style;

    View body(Context&) const {
        Views pieces;
        // Stays at thrown with no task to move it on, so a still picture shows the pieces spread
        // out.
        for (const Piece& piece : piecesOf(style)) pieces.push_back(piece.at(Flight::thrown));
        return zstack(pieces).frame({.height = 300, .alignment = Alignment::bottom});
    }
};

struct EmojiCannon : Component<EmojiCannon> {
    View body(Context& context) const {
        const auto shots = context.state(0);
        const View burst = ConfettiCannon{.style = CorvaneConfettiCannonStyle::emojis({"⚾", "🧢", "🍿"})};
        // The count serves as the id, so each press makes a new view whose flight begins at
        // loaded. Under a fixed id the next press would find the old burst, already over. A count
        // of 0 shows nothing.
        return button("Fire", [=] { shots = shots() + 1; })
            .buttonStyle(CorvaneButtonStyle::primaryBold)
            .overlay(shots() ? burst.id(shots()) : View());
    }
};
}  // namespace

static const Preview confetti("Confetti", [] {
    Views bursts;
    // texts is left out, since a style made from the load alone has no pieces to fire.
    for (auto load : {CorvaneConfettiCannonStyle::money, CorvaneConfettiCannonStyle::trophy,
                      CorvaneConfettiCannonStyle::poop})
        bursts.push_back(ThrownConfetti{.style = load});
    return previewScreen(bursts);
});
static const Preview emojis("Confetti of emojis", [] { return previewScreen({EmojiCannon{}}); });

}  // namespace corvane
