#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/SerialWork.hpp"
#include "Platform/UI/Drawing/Picture.hpp"

namespace platform {

// Pictures from the web, each with as many pixels as somebody shows of it. Those seen last are in memory, and those of
// the last day on the disk. They are decoded one at a time, so that even large ones take little memory together.
class PictureStore {
 public:
    struct Wanted {
        std::string url;
        int columns = 0, rows = 0;  // of the place that it is to cover

        bool operator==(const Wanted&) const = default;
    };
    // Whoever wants a picture holds the wish. Nothing is done any more for one that was dropped.
    using Wish = std::weak_ptr<const Wanted>;

    PictureStore();

    // Each is null when there is none.
    Picture::Ref atHand(const Wanted& wanted);
    Async<Picture::Ref> fromDisk(Wish wish);
    Async<Picture::Ref> fromWeb(Wish wish);

 private:
    using Data = std::shared_ptr<const std::string>;
    struct Recent {
        Wanted wanted;
        Picture::Ref picture;

        std::size_t bytes() const { return std::size_t(wanted.columns) * std::size_t(wanted.rows) * 4; }
    };
    class Files;

    Async<Data> download(std::string url);
    Async<Picture::Ref> decoded(Wish wish, std::function<Data(const std::string& url)> data);
    Picture::Ref remember(const Wanted& wanted, Picture::Ref picture);

    std::deque<Recent> recent;
    std::map<std::string, Task<Data>> downloads;
    std::shared_ptr<Files> files;  // only for the work beside the main thread
    SerialWork work;
};

PictureStore& pictureStore();

}  // namespace platform
