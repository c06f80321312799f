#include "Platform/UI/RemotePicture.hpp"

#include <deque>
#include <filesystem>

#include "Platform/Async/Background.hpp"
#include "Platform/Network/Network.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Values/Cryptography.hpp"
#include "Platform/Values/Encoding.hpp"

namespace platform {

namespace {

// Answers of the last day, a file each.
class PictureFiles {
 public:
    PictureFiles() : folder(appFolders().caches.resolve("Pictures")) {
        std::error_code ignored;
        std::filesystem::create_directories(folder, ignored);
        for (const auto& file : std::filesystem::directory_iterator(folder, ignored))
            if (!fresh(file.path())) std::filesystem::remove(file.path(), ignored);
    }

    std::filesystem::path file(const std::string& url) const {
        return folder / hexEncoded(sha256(bytesOf(url)));
    }
    static bool fresh(const std::filesystem::path& file) {
        std::error_code missing;
        auto written = std::filesystem::last_write_time(file, missing);
        return !missing && std::filesystem::file_time_type::clock::now() - written < std::chrono::hours(24);
    }

 private:
    std::filesystem::path folder;
};

}  // namespace

std::shared_ptr<RemotePicture> RemotePicture::at(const std::string& url) {
    struct Recent {
        std::deque<std::shared_ptr<RemotePicture>> pictures;
    };
    auto& recent = process().part<Recent>().pictures;
    auto found = std::ranges::find(recent, url, &RemotePicture::url);
    auto picture = found == recent.end() ? make<RemotePicture>(url) : *found;
    if (found != recent.end()) recent.erase(found);
    recent.push_front(picture);
    if (recent.size() > 100) recent.pop_back();
    return picture;
}

void RemotePicture::load() {
    if (picture() || std::exchange(underWay, true)) return;
    if (!loading()) loading = true;
    Task(this, [this]() -> Async<> {
        try {
            picture = co_await fetched();
        } catch (const std::exception&) {
            // The screen shows a placeholder instead.
        }
        underWay = false;
        loading = false;
    });
}

Async<Picture::Ref> RemotePicture::fetched() const {
    auto file = process().part<PictureFiles>().file(url);
    Picture::Ref known = co_await inBackground(
        [file] { return PictureFiles::fresh(file) ? Picture::decode(readFile(file)) : nullptr; });
    if (known) co_return known;

    HTTPResponse answer = co_await network().send({.url = url, .answerLimit = 10 << 20});
    if (!answer.succeeded()) co_return nullptr;
    co_return co_await inBackground([file, data = std::move(answer.body)] {
        Picture::Ref picture = Picture::decode(data);
        try {
            if (picture) replaceFile(file, data);
        } catch (const FileError& error) {
            logError(std::string("A picture was not kept. ") + error.what(), "Pictures");
        }
        return picture;
    });
}

}  // namespace platform
