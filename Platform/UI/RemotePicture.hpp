#pragma once

#include <memory>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/UI/Drawing/Picture.hpp"

namespace platform {

// A picture on the web. Views that read it are built again when it arrives.
class RemotePicture : public ObservableObject {
 public:
    explicit RemotePicture(std::string url) : url(std::move(url)) {}

    // One for each address; the last hundred are remembered.
    static std::shared_ptr<RemotePicture> at(const std::string& url);

    // Fetches it unless it is there or on its way. One that failed gets another try.
    void load();

    const std::string url;
    Published<Picture::Ref> picture{this};
    Published<bool> loading{this, true};

 private:
    Async<Picture::Ref> fetched() const;

    bool underWay = false;
};

}  // namespace platform
