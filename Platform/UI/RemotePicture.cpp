/*
 * Shares one picture for each address among all places that show it, and loads it as sharp as the
 * largest of them needs. appear and resize lead to load, which asks the memory first and otherwise
 * starts fetch for the disk and then the web. The member wish stands for the load under way:
 * replacing or resetting it makes the older fetch come to nothing.
 */
#include "Platform/UI/RemotePicture.hpp"

#include <algorithm>
#include <unordered_map>

#include "Platform/UI/Screen.hpp"

namespace platform {

std::shared_ptr<RemotePicture> RemotePicture::at(const std::string& url) {
    struct Known {
        std::unordered_map<std::string, std::weak_ptr<RemotePicture>> pictures;
    };
    auto& known = process().part<Known>().pictures;
    if (auto found = known.find(url); found != known.end())
        if (auto picture = found->second.lock()) return picture;
    // The map holds weak pointers and keeps no picture alive. Dead entries are cleared whenever a
    // new one is added.
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    auto picture = make<RemotePicture>(url);
    known[url] = picture;
    return picture;
}

void RemotePicture::appear() {
    ++placesInSight;
    load();
}

void RemotePicture::resize(Size place) {
    // Only grows, as a smaller place can use the picture of a larger one.
    room = {std::max(room.width, place.width), std::max(room.height, place.height)};
    load();
}

void RemotePicture::disappear() {
    if (--placesInSight > 0) return;
    wish.reset();
    // The size stays known while the pixels are let go. Being sharp for nothing, it is loaded
    // again at the next appear.
    if (picture()) show(Picture::space(picture()->size()), {});
}

// How much of its width and height it takes to cover the place.
static double partNeeded(const Picture& picture, Size pixels) {
    return std::min(1.0,
                    std::max(pixels.width / picture.size().width, pixels.height / picture.size().height));
}

void RemotePicture::load() {
    constexpr double hardlyBlurred = 1.05;
    const Size pixels = room * screen().scale();
    if (placesInSight < 1 || pixels.width < 1 || pixels.height < 1) return;
    if (picture() && partNeeded(*picture(), pixels) <= partNeeded(*picture(), sharpFor) * hardlyBlurred)
        return;

    const PictureStore::Wanted wanted{url, int(pixels.width), int(pixels.height)};
    if (auto known = pictureStore().atHand(wanted)) return show(known, pixels);
    if (wish && *wish == wanted) return;
    // The task gets only a weak pointer, so this member alone decides how long the wish lives.
    wish = std::make_shared<PictureStore::Wanted>(wanted);
    Task(this, [this, wish = PictureStore::Wish(wish)] { return fetch(wish); });
}

Async<> RemotePicture::fetch(PictureStore::Wish wish) {
    constexpr double moment = 0.15;  // what a fling passes isn't worth a request
    Picture::Ref found = co_await pictureStore().fromDisk(wish);
    if (!found && co_await sleepFor(moment)) found = co_await pictureStore().fromWeb(wish);
    // A dropped wish must not reach show, which would reset the newer one. A null result does, so
    // that loading ends.
    if (auto wanted = wish.lock()) show(found, Size(wanted->columns, wanted->rows));
}

void RemotePicture::show(Picture::Ref found, Size pixels) {
    wish.reset();
    // With nothing found, the picture shown so far stays.
    if (found) {
        sharpFor = pixels;
        picture = found;
    }
    if (loading()) loading = false;
}

}  // namespace platform
