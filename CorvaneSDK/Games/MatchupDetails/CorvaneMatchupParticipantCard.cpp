/*
 * Draws one player as a rounded card, in a plain and an editable form. The editable form adds a
 * handle, may drop the avatar on narrow screens and can be dragged. While it is carried it reports
 * so through the isDragging binding, which lets the surrounding screen show where it may be
 * dropped.
 */
#include "CorvaneSDK/Games/MatchupDetails/CorvaneMatchupParticipantCard.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View CorvaneMatchupParticipantCard::body(Context&) const {
    // Sets off the player's own card by a brighter fill, but not in the editable form, where the
    // cards look alike.
    const bool isOwn = participant == CorvaneUser::current();
    const auto outline = roundedRectangle(24);
    // Beside the handle, a small phone has no room for both the picture and the name.
    const bool showsAvatar = !isEditable || screen().size().width >= 350;
    const View card = hstack({.spacing = 8},
                             {
                                 isEditable ? View(image("icon_drag")) : View(),
                                 showsAvatar ? CorvaneUserAvatar{.user = participant}.frame(35, 35) : View(),
                                 text(participant.displayName("You"))
                                     .font(CorvaneFont::bodySmall)
                                     .lineLimit(2)
                                     .minimumScale(0.9)
                                     .truncation(Truncation::tail)
                                     .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                             })
                          .frame({.height = 35})
                          .padding(Edge::horizontal, 12)
                          .padding(Edge::vertical, 19)
                          .foregroundColor(CorvaneColor::onSurface)
                          .background(outline.fill(isOwn && !isEditable ? CorvaneColor::surfaceBright
                                                                        : CorvaneColor::surfaceDim))
                          .overlay(outline.stroke(CorvaneColor::onSurfaceBorder.opacity(0.15), 1));
    // The plain card gets no drag handling, so it leaves isDragging untouched.
    if (!isEditable) return card;
    // The payload closure holds its own copy of the id and doesn't rely on this card. A drop
    // target receives that id and has to look the player up itself.
    return card.draggable([id = participant.id] { return id; },
                          [isDragging = isDragging](bool isCarried) { isDragging = isCarried; });
}

static const Preview cards("Participant cards", [] {
    const CorvaneUser ann{.id = "1", .username = "ann"},
        maximilian{.id = "2", .username = "Maximilian the Magnificent of Mecklenburg"};
    // Shows both forms, and a name long enough to need the second line, the smaller scale or the
    // ellipsis.
    return previewScreen({
        CorvaneMatchupParticipantCard{.participant = CorvaneUser::current()},
        CorvaneMatchupParticipantCard{.participant = ann},
        CorvaneMatchupParticipantCard{.participant = ann, .isEditable = true},
        CorvaneMatchupParticipantCard{.participant = maximilian, .isEditable = true},
    });
});

}  // namespace corvane
