/*
 * Reads and replaces whole files and keeps paths inside a folder. replaceFile() writes a draft
 * beside the target and renames it over the target, and removeDrafts() finds leftovers by the same
 * name pattern. A Folder stores its root with links resolved, and contains() and resolve() build
 * on that. Failed system calls become FileError through failure(), which reads errno.
 */
#include "Platform/Storage/Files.hpp"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <vector>

namespace platform {

namespace fs = std::filesystem;

namespace {

// Must run straight after the failed call, before anything else changes errno. ENOENT and ENOTDIR
// give missing, whatever reason was passed.
FileError failure(FileError::Reason reason, const fs::path& path) {
    bool missing = errno == ENOENT || errno == ENOTDIR;
    return FileError(missing ? FileError::Reason::missing : reason, path, std::strerror(errno));
}

class Descriptor {
 public:
    explicit Descriptor(int number) : number(number) {}
    ~Descriptor() {
        if (number >= 0) ::close(number);
    }
    Descriptor(const Descriptor&) = delete;

    operator int() const { return number; }

 private:
    int number;
};

constexpr std::string_view draftMark = ".draft-XXXXXX";

bool writeAll(int file, std::string_view content) {
    // write() may take only a part: if it takes 4 of 10 bytes, the next round offers the other 6.
    while (!content.empty()) {
        auto written = ::write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        content.remove_prefix(written);
    }
    return true;
}

}  // namespace

std::string readFile(const fs::path& path) {
    Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file < 0) throw failure(FileError::Reason::unreadable, path);
    std::string content;
    char block[64 * 1024];
    while (true) {
        auto count = ::read(file, block, sizeof block);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) throw failure(FileError::Reason::unreadable, path);
        if (count == 0) return content;
        content.append(block, count);
    }
}

void replaceFile(const fs::path& path, std::string_view content) {
    auto fail = [&] { return failure(FileError::Reason::unwritable, path); };
    std::string draft = path.string().append(draftMark);
    {
        // mkostemp() fills in the X and makes a new file that only its owner can read, and the
        // renamed file keeps these rights. The draft lies beside the target because rename() can't
        // cross file systems.
        Descriptor file(::mkostemp(draft.data(), O_CLOEXEC));
        if (file < 0) throw fail();
        // The content must be on disk before the name points to it, or a power cut could leave the
        // name with incomplete content.
        if (!writeAll(file, content) || ::fsync(file) != 0 || ::rename(draft.c_str(), path.c_str()) != 0) {
            // Made before unlink(), which may change errno.
            auto error = fail();
            ::unlink(draft.c_str());
            throw error;
        }
    }
    // Without this a power cut may undo the renaming, which leaves the old content: no reason to fail.
    Descriptor folder(::open(path.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (folder >= 0) ::fsync(folder);
}

void removeDrafts(const fs::path& path) {
    const std::string draft = path.filename().string().append(draftMark);
    // For "save" the pattern is "save.draft-XXXXXX" and the beginning "save.draft-"; a leftover
    // has this beginning and the same length of 17.
    const std::string beginning = draft.substr(0, draft.find_last_not_of('X') + 1);
    std::error_code ignored;
    std::vector<fs::path> drafts;
    for (const auto& entry : fs::directory_iterator(path.parent_path(), ignored)) {
        const std::string name = entry.path().filename();
        if (name.starts_with(beginning) && name.size() == draft.size()) drafts.push_back(entry.path());
    }
    // Deleted after the walk, since it is unspecified what an iterator shows of a folder that
    // changes under it.
    for (const auto& left : drafts) fs::remove(left, ignored);
}

fs::path freePath(const fs::path& path) {
    fs::path free = path;
    std::error_code ignored;
    // Each try starts from the original path, so numbers don't pile up: after "a 2.png" comes "a
    // 3.png".
    for (int number = 2; fs::exists(free, ignored); ++number)
        free.replace_filename(path.stem().string() + " " + std::to_string(number) +
                              path.extension().string());
    return free;
}

Folder::Folder(const fs::path& path) {
    std::error_code error;
    if (!path.parent_path().empty()) fs::create_directories(path.parent_path(), error);
    // mkdir() gives a new folder the mode 0700, which create_directories() couldn't. An existing
    // one is accepted with the mode that it has.
    if (::mkdir(path.c_str(), 0700) != 0 && errno != EEXIST)
        throw error ? FileError(FileError::Reason::unwritable, path.parent_path(), error.message())
                    : failure(FileError::Reason::unwritable, path);
    root = fs::canonical(path, error);
    if (error) throw FileError(FileError::Reason::unreadable, path, error.message());
}

bool Folder::contains(const fs::path& absolute) const {
    auto path = absolute.lexically_normal();
    // Compares whole components: /data/app contains itself but not /data/apple. Links in the given
    // path aren't followed.
    return std::mismatch(root.begin(), root.end(), path.begin(), path.end()).first == root.end();
}

bool Folder::isUsable() const {
    return ::faccessat(AT_FDCWD, root.c_str(), R_OK | W_OK | X_OK, AT_EACCESS) == 0;
}

fs::path Folder::resolve(const fs::path& path) const {
    auto refuse = [&] {
        return FileError(FileError::Reason::outside, path, "leads out of " + root.string());
    };
    // System calls stop at a null character and would use another path than the one checked here.
    if (path.native().find('\0') != std::string::npos) throw refuse();

    fs::path resolved = root;
    for (const auto& part : contains(path) ? path.lexically_relative(root) : path.relative_path()) {
        if (part == "..") throw refuse();
        if (part.empty() || part == ".") continue;
        resolved /= part;
        if (!fs::is_symlink(fs::symlink_status(resolved))) continue;
        std::error_code leadsNowhere;
        // The link gives way to its target before the next part is added, so later parts are
        // checked where they really lie.
        resolved = fs::canonical(resolved, leadsNowhere);
        if (leadsNowhere || !contains(resolved)) throw refuse();
    }
    return resolved;
}

}  // namespace platform
