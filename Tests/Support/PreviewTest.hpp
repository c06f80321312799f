#pragma once

#include <random>

#include "Platform/Async/Random.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/UI/Preview.hpp"
#include "Tests/Support/Legibility.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

// What every preview has to stand. One source file of a test program instantiates them:
//
//     INSTANTIATE_TEST_SUITE_P(All, PreviewTest, previewsIn("app/"), nameOfPreview);
struct PreviewTest : PlayingScreenTest, ::testing::WithParamInterface<const Preview*> {
    PreviewTest() {
        randomSource().seed(7);  // confetti falls in front of the same words each time
        setLogListener([this](const LogLine& line) {
            if (line.level == LogLevel::error && line.category == "UI") complaints.push_back(line.message);
        });
    }
    // What has asked for a player's data waits for a player, and holds on to its screen.
    void TearDown() override {
        close();
        signIn(world.backend.add({.username = "latecomer", .phoneNumber = "+15551230000"}));
        advance(5);
        setLogListener(nullptr);
    }
    void open(const Preview& preview) {
        if (preview.size)
            show(preview.view(), *preview.size);
        else
            show(preview.view());
    }
    std::vector<std::string> complaints;
};

// In the hands of somebody without a plan nothing breaks, the screen always comes to rest, and nothing is left of it in
// the end.
TEST_P(PreviewTest, StandsAnyTouch) {
    std::mt19937 random(7);
    auto upTo = [&](double end) { return double(random() % 1000) * end / 1000; };
    open(*GetParam());
    Size room = scene->size();
    for (int i = 0; i < 150; ++i) {
        Point at{upTo(room.width), upTo(room.height)};
        switch (random() % 6) {
            case 0:
            case 1:
                tap(at);
                break;
            case 2:
                drag(at, {upTo(400) - 200, upTo(400) - 200});
                break;
            case 3:
                scene->scroll({at, {0, upTo(600) - 300}});
                break;
            case 4:
                scene->text({std::string(1, char('0' + random() % 60))});
                break;
            default:
                advance(upTo(1));
        }
        if (i % 30 == 0) scene->picture();
    }
    EXPECT_EQ(complaints, std::vector<std::string>());
    close();
    advance(60);
    EXPECT_EQ(Node::count(), 0);
}

TEST_P(PreviewTest, StaysOnTheScreen) {
    open(*GetParam());
    advance(2);
    auto scrolls = [](const Node* node) {
        while (node && !node->as<ScrollView>()) node = node->parent;
        return node != nullptr;
    };
    scene->update();
    Rect room({}, scene->size());
    for (const Seen& one : seenIn(scene->frontmost()))
        if (one.description.kind == "text" && !scrolls(one.node))
            EXPECT_TRUE(one.frame.x >= 0 && one.frame.right() <= room.width && one.frame.y >= 0 &&
                        one.frame.bottom() <= room.height)
                << one.description.text;
}

// How much of what scrolls can't be seen yet.
inline double belowTheEnd(const Node& node) {
    double most = 0;
    auto* scroll = node.as<ScrollView>();
    auto gesture = scroll ? scroll->gesture(node, {}) : std::nullopt;
    if (gesture && gesture->axes == Axis::vertical) most = node.child()->size.height - node.size.height;
    for (const auto& child : node.children)
        if (child) most = std::max(most, belowTheEnd(*child));
    return most;
}

// In both schemes, and what lies further down as well.
TEST_P(PreviewTest, CanBeRead) {
    open(*GetParam());
    advance(2);
    auto read = [&](const char* how) {
        for (const std::string& fault : Legibility::faults(*scene))
            ADD_FAILURE() << GetParam()->name << ", " << how << ": " << fault << "\n" << GetParam()->file;
    };
    read("light");
    scene->setScheme(ColorScheme::dark);
    read("dark");
    if (double further = std::min(2000.0, belowTheEnd(scene->frontmost())); further > 0 && !HasFailure()) {
        scene->resize({scene->size().width, scene->size().height + further}, scene->safeArea());
        advance(1);
        read("dark, on a longer screen");
        scene->setScheme(ColorScheme::light);
        read("light, on a longer screen");
    }
}

inline auto previewsIn(const std::string& folder) {
    std::vector<const Preview*> all = Preview::all();
    std::erase_if(all, [&](const Preview* one) { return one->file.find(folder) == std::string::npos; });
    return testing::ValuesIn(all);
}

inline std::string nameOfPreview(const testing::TestParamInfo<const Preview*>& preview) {
    std::string name = preview.param->name;
    std::erase_if(name, [](unsigned char letter) { return !std::isalnum(letter); });
    return name;
}

}  // namespace corvane
