/*
 * Offers one invite link in three ways: as a QR code, through a sheet and straight to the
 * pasteboard. The body owns two flags, one for the note that the link was copied and one for the
 * sheet. The buttons only set these flags, and the layout follows from them.
 */
#include "CorvaneSDK/Core/Components/Sharing/GameInvitation.hpp"

#include "CorvaneSDK/Core/Components/Images/QRCode.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SystemActivityView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// The padding around the code shrinks on small devices: the square takes 142 + 2 * 26 = 194 points
// in height normally and 142 + 2 * 10 = 162 there.
static View code(const std::string& link) {
    return vstack({.spacing = 10},
                  {
                      text("Scan QR Code").font(CorvaneFont::H6(Weight::bold)),
                      text("Show this to your friends to add them to the game instantly")
                          .font(CorvaneFont::body)
                          .textAlignment(TextAlignment::center),
                      QRCode{.url = link}
                          .frame(142, 142)
                          .clipShape(roundedRectangle(12))
                          .padding(Edge::vertical, isSmallDevice() ? 10 : 26),
                  })
        .padding(20)
        .frame({.maxWidth = infinity})
        .foregroundColor(CorvaneColor::onSurface)
        .background(roundedRectangle(16).fill(CorvaneColor::surface));
}

// The frame shares the row evenly between the ways, and the content shape makes the empty space
// beside icon and label react to taps as well.
static View way(const std::string& icon, const char* label, const Action& action) {
    return button(vstack({.spacing = 8},
                         {
                             image(icon).resizable().scaledToFit().frame(65, 65),
                             text(label).font(CorvaneFont::bodySmall(Weight::medium)),
                         })
                      .frame({.maxWidth = infinity})
                      .contentShape(),
                  action);
}

View GameInvitation::body(Context& context) const {
    auto isCopied = context.state(false), isSharing = context.state(false);
    // The pasteboard is set before the flag, so the note doesn't appear ahead of the copy. Nothing
    // here resets the flag: the note stays, and copying again leaves it as it is.
    const auto copy = [=, this] {
        container().resolve<Pasteboard>()->setString(link);
        withAnimation(Animation::standard(), [=] { isCopied = true; });
    };
    View copied = text("Invite link copied to clipboard!")
                      .font(CorvaneFont::bodySmall(Weight::medium))
                      .foregroundColor(CorvaneColor::success);
    // The sheet gets the isSharing state itself and not its current value, so it can be opened by
    // the button and closed from its own side. Its content is SystemActivityView with the same
    // link, whose Copy button doesn't raise the note here.
    return vstack({.spacing = 20},
                  {
                      code(link),
                      hstack({
                          way("icon_imessage", "Text Message", [=] { isSharing = true; }),
                          way("icon_copy_link", "Copy Link", copy),
                      }),
                      isCopied() ? copied : View(),
                  })
        .apply(CorvanePartialSheet{.isPresented = isSharing,
                                   .contentView = [this] { return SystemActivityView{.text = link}; }});
}

static const Preview invitation("Invitation to a game", [] {
    return previewScreen({GameInvitation{.link = "https://example.com/referral?gamesMatchupId=7"}});
});

}  // namespace corvane
