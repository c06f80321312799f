/*
 * Takes a new profile picture from the chooser to the upload in two steps, with the cropping
 * between them. Both run as the submission newImage, and chosenImage carries the picture from the
 * first to the cropping.
 */
#include "CorvaneSDK/Core/Screens/Profile/YourProfileViewModel.hpp"

#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "Platform/Async/Background.hpp"

namespace corvane {

void YourProfileViewModel::chooseProfileImage() {
    newImage.start([this]() -> Async<> {
        const auto file = co_await photos->choosePhoto();
        // Choosing no file ends the step without an error and leaves chosenImage as it was.
        if (!file) co_return;
        static constexpr Size sharpEnough{2000, 2000};
        const Picture::Ref photo =
            co_await inBackground([file = *file] { return Picture::decode(file, sharpEnough); });
        if (!photo) throw APIError("There is an issue with your image.");
        chosenImage = photo;
    });
}

void YourProfileViewModel::uploadProfileImage(const Picture::Ref& cropped) {
    // Cleared first, so the cropping is over whether or not a picture came out of it.
    chosenImage = std::nullopt;
    if (!cropped) return;
    newImage.start([this, cropped]() -> Async<> {
        const PlayersVisit visit;
        try {
            co_await user->uploadAvatar(cropped);
            log->debug("profile image updated");
        } catch (const APIError&) {
            // While the profile is open the error goes on to newImage. Once it is closed, a snack
            // bar tells of it, after the visit begun before the upload has been checked.
            if (!isClosed) throw;
            visit.requireStillHere();
            snackBars->show({.message = "We are having difficulty saving your updated profile image. Please "
                                        "try again later.",
                             .style = CorvaneSnackBar::Style::error});
        }
    });
}

}  // namespace corvane
