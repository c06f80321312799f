#pragma once

#include <optional>
#include <string>

#include "Platform/Async/Async.hpp"

namespace platform {

// Lets people choose one of their own pictures.
class PhotoChooser {
 public:
    virtual ~PhotoChooser() = default;

    // What its file holds; nothing when they thought better of it. Throws what can be told to them.
    virtual Async<std::optional<std::string>> choosePhoto() = 0;
    // The same, and videos of at most 15 seconds are among them. Where there are none, photos will do.
    virtual Async<std::optional<std::string>> choosePhotoOrVideo() { return choosePhoto(); }
};

// Opens the desktop's own window for it.
class DesktopPhotoChooser : public PhotoChooser {
 public:
    Async<std::optional<std::string>> choosePhoto() override;
    Async<std::optional<std::string>> choosePhotoOrVideo() override;
};

}  // namespace platform
