/*
 * Holds what the profile shows and the state of a picture change. init() copies player, avatar and
 * notifications from the user service whenever they change, so the views read only this model.
 */
#pragma once

#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Progress.hpp"
#include "Platform/Device/PhotoChooser.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Drawing/Picture.hpp"

namespace corvane {

class YourProfileViewModel : public ObservableObject {
 public:
    void init() {
        assign(user->currentUser.publisher(), currentUser).store(cancellables);
        assign(user->avatarImage.publisher(), profileImage).store(cancellables);
        assign(user->notifications.publisher(), notifications).store(cancellables);
    }

    Published<CorvaneUser> currentUser{this};
    Published<std::vector<CorvaneNotification>> notifications{this};  // unread
    Published<CorvaneSegmentedControlItem> selectedTab{this, CorvaneSegmentedControlItem::matchups};

    // --- Another picture ---

    Published<Picture::Ref> profileImage{this};
    // Set once the chosen file is decoded, and emptied when the cropping ends, with or without a
    // result.
    Published<std::optional<Picture::Ref>> chosenImage{this};  // waits to be cropped
    // Shared by choosing and uploading, so its loading state and error stand for whichever ran
    // last.
    Submission newImage{this};
    void chooseProfileImage();
    void uploadProfileImage(const Picture::Ref& cropped);  // nothing leaves it as it is
    // A plain flag, not a published one: setting it redraws nothing. The profile view sets it when
    // it disappears.
    bool isClosed = false;  // then its player reads elsewhere what has gone wrong

 private:
    Injected<LoggingService> log;
    Injected<UserService> user;
    LazyInjected<CorvaneSnackBarManager> snackBars;
    LazyInjected<PhotoChooser> photos;
};

}  // namespace corvane
