/*
 * Shows up to three lines of a text above two buttons, one that copies it and one that doesn't.
 * Both end in the same finish action, so the owner hears of the end either way.
 */
#include "CorvaneSDK/Core/Components/Presentation/SystemActivityView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

View SystemActivityView::body(Context& context) const {
    // The completion waits for a later turn of the main queue, so an owner that presents something
    // else from it doesn't do so in the middle of this dismissal. Both actions are captured by
    // copy and don't reach back into the view.
    auto finish = [dismiss = context.environment<DismissAction>(), completion = completion] {
        dismiss();
        mainQueue().post([completion] { completion(); });
    };
    return vstack({.spacing = 14},
                  {
                      platform::text(text)
                          .font(CorvaneFont::bodySmall)
                          .lineLimit(3)
                          .truncation(Truncation::tail)
                          .padding(12)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .foregroundColor(CorvaneColor::onSurface)
                          .background(roundedRectangle(10).fill(CorvaneColor::surface)),
                      button("Copy",
                             [finish, this] {
                                 // The whole text is copied, also the part cut off on screen.
                                 container().resolve<Pasteboard>()->setString(text);
                                 finish();
                             })
                          .buttonStyle(CorvaneButtonStyle::primaryBold),
                      button("Cancel", finish).buttonStyle(CorvaneButtonStyle::secondaryBold),
                  })
        .padding(corvaneHorizontal);
}

static const Preview sharing("Sharing a text", [] {
    return previewScreen({SystemActivityView{
        .text = "Join my matchup: https://example.com/referral?code=1234567890&referredByDisplayName=Ann"}});
});

}  // namespace corvane
