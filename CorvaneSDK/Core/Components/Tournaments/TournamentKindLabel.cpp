/*
 * Lays out one line that tells a public tournament from a private one by its words and, for a
 * private one, a small picture.
 */
#include "CorvaneSDK/Core/Components/Tournaments/TournamentKindLabel.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View TournamentKindLabel::body(Context&) const {
    // The minimum height equals the picture's 20 points, so a label without it does not come out
    // lower.
    return hstack({.spacing = 4},
                  {
                      text(tournament.isPublic == true ? "TOURNAMENT" : "PRIVATE TOURNAMENT")
                          .font(CorvaneFont::caption)
                          .foregroundColor(CorvaneColor::onSurfaceVariant),
                      tournament.isPublic == false ? image("private_tournament").resizable().frame(20, 20)
                                                   : View(),
                  })
        .frame({.minHeight = 20});
}

static const Preview labels("Tournament kinds", [] {
    // The two samples differ in this flag alone.
    auto label = [](bool isPublic) {
        return TournamentKindLabel{.tournament = {.id = "1", .title = "Derby", .isPublic = isPublic}};
    };
    return previewScreen({label(true), label(false)});
});

}  // namespace corvane
