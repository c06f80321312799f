/*
 * Shows small views with known defects and compares what Legibility finds in them with the
 * expected list, word for word and in order. Near twins without faults stand beside them, to prove
 * that a declared truncation, disabling, an overlay or faded excuses a text.
 */
#include "Tests/Support/Legibility.hpp"

#include "Tests/Support/ScreenTest.hpp"

namespace corvane {

// What the tests of all previews would notice.
TEST_F(ScreenTest, TextsThatCannotBeReadAreFound) {
    using Faults = std::vector<std::string>;
    // This grey has a luminance of about 0.40, so its contrast to white is 1.05 / 0.45, the 2.3 to
    // 1 expected below.
    auto grey = [](const char* words) { return text(words).foregroundColor(Color(0xAAAAAA)); };
    const std::pair<View, Faults> cases[] = {
        {text("Play"), {}},
        {text("A long name").lineLimit(1).frame({.width = 40}), {"\"A long name\" is cut"}},
        {text("A long name").lineLimit(1).truncation(Truncation::tail).frame({.width = 40}), {}},
        {text("Play").fixedSize().frame(10, 20).clipped(), {"\"Play\" is cut at the side"}},
        {text("Play").fixedSize().frame(15, 20).background(Color::yellow),
         {"\"Play\" sticks out of what it stands on"}},
        {zstack({text("Play"), text("Win")}), {"\"Win\" runs into \"Play\""}},
        {text("Play").font(Font{.size = 6}), {"\"Play\" has shrunk to 6.0 points"}},
        {grey("Play"), {"\"Play\" is too faint: 2.3 to 1"}},
        {text("Play ") + grey("now"), {"\"Play now\" is too faint: 2.3 to 1"}},
        {text("Play").opacity(0.4), {"\"Play\" is too faint: 2.8 to 1"}},
        {text("Play").apply(faded, 0.4), {}},
        {grey("Play").disabled(), {}},
        {grey("Play").overlay(Color::white), {}},
    };
    for (const auto& [view, faults] : cases) {
        // The white ground fills the whole scene, so contrast is measured against a known colour.
        show(view.frame({.maxWidth = infinity, .maxHeight = infinity}).background(Color::white), {200, 100});
        EXPECT_EQ(Legibility::faults(*scene), faults) << outline();
    }
}

}  // namespace corvane
