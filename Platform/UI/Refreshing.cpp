/*
 * Turns a pull into a gap and a sign of strokes, and on release starts the refreshing work. A
 * repeating timer then turns the sign and checks whether the work has ended; while it runs,
 * working() is true and new pulls count as 0.
 */
#include "Platform/UI/Refreshing.hpp"

#include <cmath>

namespace platform {

static constexpr double pullThatRefreshes = 60, roomForSign = 50;
static constexpr int strokes = 12;

void Refreshing::release(const Refresh& refresh, std::function<void(bool)> tell) {
    if (std::exchange(pulled, 0) <= pullThatRefreshes || working()) return;
    work = Task([refresh = refresh.refresh]() -> Async<> { return refresh(); });
    untilGone = AnyCancellable([work = work] { work.cancel(); });
    turning = mainQueue().repeating(1.0 / strokes, [this, tell = std::move(tell)] {
        ++turn;
        auto kept = tell;
        // Cancelled before the last call, so that working() is already false and the listener
        // hears that it has ended.
        if (work.ended()) turning.cancel();
        kept(!working());
    });
}

// The further it is pulled, the harder it gets.
double Refreshing::gap() const {
    constexpr double furthest = 160;
    return working() ? roomForSign : furthest * (1 - std::exp(-pulled / furthest));
}

void Refreshing::draw(Canvas& canvas, Point center) const {
    int shown = working() ? strokes : std::min(strokes, int(pulled / pullThatRefreshes * strokes));
    for (int i = 0; i < shown; ++i) {
        auto turned = canvas.transform(Transform::rotation(360.0 * i / strokes, center));
        // The stroke at turn % 12 is opaque, and those behind it fade down to about 0.27.
        double age = working() ? double((turn + strokes - i) % strokes) / strokes : 0;
        canvas.stroke(Path().move(center + Point{0, -5}).line(center + Point{0, -10}),
                      Color::gray.opacity(1 - 0.8 * age), {.width = 2, .cap = LineCap::round});
    }
}

}  // namespace platform
