/*
 * Finds pictures in memory, on the disk or on the web, and decodes them for the size in which they
 * are wanted. Both fromDisk and fromWeb go through decoded, which reads and decodes in a job of
 * the serial work and then puts the result into the memory list. Files is used only inside such
 * jobs, one after the other, so it has no lock. A wish that has expired ends the work at the next
 * point where it is looked at.
 */
#include "Platform/UI/PictureStore.hpp"

#include <algorithm>
#include <filesystem>
#include <numeric>

#include "Platform/Network/Network.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Values/Cryptography.hpp"
#include "Platform/Values/Encoding.hpp"

namespace platform {

namespace fs = std::filesystem;

// Answers as they came, a file each.
class PictureStore::Files {
 public:
    explicit Files(fs::path folder) : folder(std::move(folder)) {}

    Data read(const std::string& url) {
        if (!std::exchange(tidied, true)) tidy();
        std::error_code missing;
        return fs::exists(file(url), missing) ? std::make_shared<std::string>(readFile(file(url))) : nullptr;
    }

    void write(const std::string& url, const std::string& data) {
        try {
            fs::create_directories(folder);
            replaceFile(file(url), data);
        } catch (const std::exception& error) {
            logError(std::string("A picture was not kept. ") + error.what(), "Pictures");
        }
        // Tidies after each 50 MiB written, so the folder can exceed its limit for a while in
        // between.
        if ((written += data.size()) > mostBytes / 4) tidy();
    }

 private:
    static constexpr std::uintmax_t mostBytes = 200 << 20;

    // The hash gives every address a name of the same length that is valid for a file, whatever
    // characters the address has.
    fs::path file(const std::string& url) const { return folder / hexEncoded(sha256(bytesOf(url))); }

    // Drops what is older than a day, and the oldest of what takes too much room.
    void tidy() {
        written = 0;
        std::error_code ignored;
        std::vector<std::pair<fs::file_time_type, fs::path>> files;
        for (const auto& file : fs::directory_iterator(folder, ignored))
            files.emplace_back(file.last_write_time(ignored), file.path());
        // Newest first, so that the running sum reaches the limit at the older ones: of 150, 40
        // and 30 MiB the third brings it to 220 and goes.
        std::ranges::sort(files, std::greater());
        std::uintmax_t bytes = 0;
        const auto yesterday = fs::file_time_type::clock::now() - std::chrono::hours(24);
        for (const auto& [time, file] : files)
            if ((bytes += fs::file_size(file, ignored)) > mostBytes || time < yesterday)
                fs::remove(file, ignored);
    }

    fs::path folder;
    bool tidied = false;
    std::uintmax_t written = 0;  // since then
};

PictureStore::PictureStore() : files(std::make_shared<Files>(appFolders().caches.resolve("Pictures"))) {}

Picture::Ref PictureStore::atHand(const Wanted& wanted) {
    auto found = std::ranges::find(recent, wanted, &Recent::wanted);
    if (found == recent.end()) return nullptr;
    // Moves the hit to the front and shifts those before it back by one. remember relies on this
    // order when it drops from the end.
    std::rotate(recent.begin(), found, found + 1);
    return recent.front().picture;
}

// Of several that were decoded for the same place, all keep the first.
Picture::Ref PictureStore::remember(const Wanted& wanted, Picture::Ref picture) {
    constexpr std::size_t mostBytes = 32 << 20;
    if (auto known = atHand(wanted); known || !picture) return known;
    recent.push_front({wanted, picture});
    std::size_t bytes = 0;
    // The sum grows along the list, and the first entry that exceeds the limit goes with all
    // behind it. At 1000 by 1000, 4,000,000 bytes each, eight fit. A picture that is too large by
    // itself isn't kept, but is still returned.
    auto old = std::ranges::find_if(recent, [&](auto& one) { return (bytes += one.bytes()) > mostBytes; });
    recent.erase(old, recent.end());
    return picture;
}

Async<Picture::Ref> PictureStore::decoded(Wish wish, std::function<Data(const std::string&)> data) {
    auto picture = co_await work.run([wish, data]() -> Picture::Ref {
        // Looked up only when the job runs, so a wish dropped while it waited in line costs no
        // reading or decoding.
        auto wanted = wish.lock();
        Data file = wanted ? data(wanted->url) : nullptr;
        return file ? Picture::decode(*file, Size(wanted->columns, wanted->rows)) : nullptr;
    });
    auto wanted = wish.lock();
    co_return wanted ? remember(*wanted, picture) : nullptr;
}

Async<Picture::Ref> PictureStore::fromDisk(Wish wish) {
    return decoded(wish, [files = files](const std::string& url) { return files->read(url); });
}

Async<Picture::Ref> PictureStore::fromWeb(Wish wish) {
    auto wanted = wish.lock();
    if (!wanted) co_return nullptr;
    // One download serves all who want the same address, whatever size they want; each decodes the
    // data for itself.
    auto& known = downloads[wanted->url];
    if (!known) known = Task([this, url = wanted->url] { return download(url); });
    auto underWay = known;
    // Held during the download, this would keep the wish alive after its owner has dropped it.
    wanted.reset();
    Data data = co_await underWay.value();
    co_return co_await decoded(wish, [data](const std::string&) { return data; });
}

Async<PictureStore::Data> PictureStore::download(std::string url) {
    Data data;
    try {
        HTTPResponse answer = co_await network().send({.url = url, .answerLimit = 10 << 20});
        if (answer.succeeded()) data = std::make_shared<std::string>(std::move(answer.body));
    } catch (const NetworkError&) {
        // The screen shows a placeholder instead.
    }
    // Also after a failure, so that a later wish starts a new download instead of getting the old
    // result.
    downloads.erase(url);
    if (data) work.post([files = files, url, data] { files->write(url, *data); });
    co_return data;
}

PictureStore& pictureStore() {
    return process().part<PictureStore>();
}

}  // namespace platform
