/*
 * Plays a tiny film of three coloured frames and reads the colour on the screen at regular times,
 * so that its course becomes a string such as "rgbr". Cinema passes the loop setting to the player
 * and counts how often the film finishes. The fixture writes the film to disk, loads it and shows
 * it. Tests then switch looping while it runs, each continuing from where the last look left the
 * clock.
 */
#include "CorvaneSDK/Core/Components/Images/VideoPlayerView.hpp"

#include <gtest/gtest.h>

#include <fstream>

#include "Platform/UI/Drawing/Surface.hpp"
#include "Platform/Values/Encoding.hpp"
#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

struct Playback : ObservableObject {
    Published<bool> loops{this, true};
    // Not published, so counting does not cause the view to be built again.
    int finished = 0;
};

struct Cinema : Component<Cinema> {
    Film::Ref film;
    std::shared_ptr<Playback> playback;

    View body(Context&) const {
        return VideoPlayerView{.asset = film, .isLooping = playback->loops(), .onVideoFinished = [this] {
                                   ++playback->finished;
                               }};
    }
};

class FilmTest : public ScreenTest {
 protected:
    FilmTest() {
        // Red, green and blue, a fifth of a second each.
        auto data = *base64Decoded(
            "R0lGODlhBAACAPAAAP8AAAAAACH5BAAUAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAABAACAAACA4RvBQAh+"
            "QQAFAAAACwAAA"
            "AABAACAIAA/wAAAAACA4RvBQAh+QQAFAAAACwAAAAABAACAIAAAP8AAAACA4RvBQA7");
        std::ofstream(folder / "film.gif", std::ios::binary)
            .write(reinterpret_cast<const char*>(data.data()), std::streamsize(data.size()));
        show(Cinema{.film = Film::load(folder / "film.gif"), .playback = playback}, {10, 10});
        // Moves to the middle of the first frame. Each later step of 0.2 seconds then lands in the
        // middle of a frame too, away from the moment of change.
        advance(0.1);
    }
    char color() {
        Surface surface(scene->size(), 1);
        surface.show(scene->picture());
        // The stride is in bytes and a pixel takes four, hence the division. Five rows down and
        // five across is the middle of the 10 by 10 screen.
        switch (surface.pixels()[5 * surface.stride() / 4 + 5]) {
            case 0xFFFF0000:
                return 'r';
            case 0xFF00FF00:
                return 'g';
            case 0xFF0000FF:
                return 'b';
            default:
                return '?';
        }
    }
    // Looks first and moves on afterwards, so the clock already stands at the next frame when it
    // returns.
    std::string watch(int frames) {
        std::string seen;
        for (int i = 0; i < frames; ++i) {
            seen += color();
            advance(0.2);
        }
        return seen;
    }
    std::shared_ptr<Playback> playback = make<Playback>();
};

TEST_F(FilmTest, LoopsUntilItIsToldToEnd) {
    EXPECT_EQ(watch(7), "rgbrgbr");
    EXPECT_EQ(playback->finished, 0);
    playback->loops = false;
    // The seven looks before ended on red, so green is next. The film then plays to its end, stays
    // on blue and reports once.
    EXPECT_EQ(watch(5), "gbbbb");
    EXPECT_EQ(playback->finished, 1);
    playback->loops = true;
    mainQueue().settle();
    // Looping again starts a finished film from red, and going round does not count as finishing.
    EXPECT_EQ(watch(4), "rgbr");
    EXPECT_EQ(playback->finished, 1);
}

TEST_F(FilmTest, AMissingFileIsNoFilm) {
    EXPECT_FALSE(Film::load(folder / "missing.gif"));
}

}  // namespace corvane
