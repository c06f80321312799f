#pragma once

#include <memory>
#include <string>

#include "Platform/Async/Published.hpp"
#include "Platform/UI/PictureStore.hpp"

namespace platform {

// A picture on the web, with as many pixels as the places have that show it, and only while one of them is in sight.
// Views that read it are built again when it arrives.
class RemotePicture : public ObservableObject {
 public:
    explicit RemotePicture(std::string url) : url(std::move(url)) {}

    // One for each address, for as long as somebody holds it.
    static std::shared_ptr<RemotePicture> at(const std::string& url);

    // What the places tell. A picture that failed gets another try when it comes into sight again.
    void appear();
    void resize(Size room);
    void disappear();

    const std::string url;
    // Keeps its size when it is out of sight, so that nothing around it moves.
    Published<Picture::Ref> picture{this};
    Published<bool> loading{this, true};

 private:
    void load();
    Async<> fetch(PictureStore::Wish wish);
    void show(Picture::Ref found, Size pixels);

    int placesInSight = 0;
    Size room;      // of the largest of them
    Size sharpFor;  // the pixels that it had when the present picture was made
    std::shared_ptr<const PictureStore::Wanted> wish;
};

}  // namespace platform
