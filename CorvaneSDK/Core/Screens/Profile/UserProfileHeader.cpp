/*
 * Draws the head of the profile: avatar, name, wallet and rewards, with the ways to change the
 * first two. A new avatar passes through the view model: the avatar control asks it for a picture,
 * its chosenImage opens the cropper, and the cropped result goes back to it for upload. The name
 * is simpler, since its button and the edit sheet share one local flag.
 */
#include "CorvaneSDK/Core/Screens/Profile/UserProfileHeader.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneBalanceView.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Screens/EditUsername/EditUsernameSheet.hpp"
#include "CorvaneSDK/Core/Screens/Profile/ImageCropperView.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View UserProfileHeader::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto analytics = container().resolve<AnalyticsService>();
    auto editsUsername = context.state(false);
    // Needed just while the body is built; no closure below uses it.
    const CorvaneUser& player = viewModel->currentUser();

    // Serves as a signal and not as a stored flag: it reads as false, and a write of either value
    // opens the chooser and tracks the event, so nothing has to be reset afterwards.
    const Binding<bool> choosesImage{[] { return false; },
                                     [=, model = viewModel](bool) {
                                         model->chooseProfileImage();
                                         analytics->trackEvent("Profile_EditAvatar");
                                     }};
    // done also runs when the player cancels, with null for the picture, and that null is passed
    // on to uploadProfileImage as it is. No shape is given, so the cropper keeps its default
    // circle.
    const auto crop = [model = viewModel](const Picture::Ref& photo) {
        return ImageCropperView{
            .initialImage = photo,
            .size = screen().size().width - 20,
            .done = [=](const Picture::Ref& cropped) { model->uploadProfileImage(cropped); }};
    };

    const View name = hstack(
        {.spacing = 8}, {
                            text(player.username).font(CorvaneFont::h3).bold().truncation(Truncation::tail),
                            image("pencil-icon").resizable().tinted().frame(16, 16),
                        });
    const View wallet =
        vstack({.spacing = 20},
               {
                   CorvaneBalanceView{.style = CorvaneBalanceView::CorvaneBalanceViewStyle::big},
                   hstack({.spacing = 15},
                          {
                              button("ADD FUNDS",
                                     [=] {
                                         stack->present(Screen::addFunds());
                                         analytics->trackEvent("Profile_AddFunds");
                                     })
                                  .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
                              button("WITHDRAW FUNDS",
                                     [=] {
                                         stack->present(Screen::withdrawalFunds());
                                         analytics->trackEvent("WithdrawalFunds");
                                     })
                                  .buttonStyle(CorvaneButtonStyle::primarySmallExtended),
                          }),
               });
    const View rewards = button(hstack({image("profile_rewards_icon"), text("VIEW MY REWARDS")}), viewRewards)
                             .buttonStyle(CorvaneButtonStyle::primarySmallExtended);

    // The wallet and rewards are built in any case; gypEnabled and the rewards provider decide
    // whether they or empty views are placed. The sheet gets the same editsUsername that the name
    // button sets, so its content can close itself by clearing it.
    return vstack({.spacing = 20},
                  {
                      CorvaneAvatarEditable{
                          .image = viewModel->profileImage(), .showImagePicker = choosesImage, .size = 70},
                      button(name, [=] { editsUsername = true; }),
                      container().resolve<ConfigurationService>()->gypEnabled() ? wallet : View(),
                      container().resolve<RewardsService>()->provider ? rewards : View(),
                  })
        .padding(Edge::horizontal, corvaneHorizontal)
        .foregroundColor(CorvaneColor::onBackground)
        .fullScreenCover(viewModel->chosenImage, crop)
        .apply(FailurePopup{.problem = viewModel->newImage.errorMessage, .answer = "Ok"})
        .apply(CorvaneSheet{.isPresented = editsUsername,
                            .contentView = [=] { return EditUsernameSheet{.isPresented = editsUsername}; }});
}

}  // namespace corvane
