/*
 * Keeps the settings as one subject for each key and saves them together as a JSON object. Setting
 * a value tells its followers and plans a write on the main queue, so that several changes share
 * one. The write turns the values into text at once and leaves the file to a serial queue. A
 * failure returns to the main queue, which plans another attempt.
 */
#include "Platform/Storage/UserDefaults.hpp"

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/MainThread.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

namespace {
constexpr double beforeNextAttempt = 5;  // seconds
}  // namespace

UserDefaults::UserDefaults(std::filesystem::path path)
    : file(std::move(path)), writeFailed(std::make_shared<std::function<void()>>([this] {
          // A write that is already planned will save everything, so no second one is needed.
          // Failures hold this function weakly and do nothing once the settings are gone.
          if (!nextWrite) nextWrite = mainQueue().timer(beforeNextAttempt, [this] { write(true); });
      })) {
    requireMainThread();  // before read() does, whose errors mean a broken file
    removeDrafts(file);
    try {
        read();
    } catch (const std::exception& error) {
        const auto aside = freePath(file.string() + ".unreadable");
        std::error_code failed;
        std::filesystem::rename(file, aside, failed);
        std::string kept =
            failed ? ", and the file can't be put aside" : "; the file is kept as " + aside.string();
        logError("The settings start empty" + kept + ". " + error.what(), "Settings");
    }
}

// A planned write means that some change hasn't been handed to the serial queue yet.
UserDefaults::~UserDefaults() {
    if (nextWrite) write();
}

// Looking up an unknown key adds no entry; the shared null lets a reference be returned all the
// same.
const JSON& UserDefaults::value(const std::string& key) const {
    static const JSON absent;
    auto found = values.find(key);
    return found == values.end() ? absent : found->second.value();
}

bool UserDefaults::boolean(const std::string& key, bool otherwise) const {
    return value(key).boolean().value_or(otherwise);
}

std::optional<std::string> UserDefaults::string(const std::string& key) const {
    return value(key).string();
}

void UserDefaults::set(const std::string& key, JSON value) {
    if (!nextWrite) nextWrite = mainQueue().timer(0, [this] { write(); });
    values[key].send(std::move(value));
}

Async<> UserDefaults::saved() {
    if (nextWrite) write();
    // Queued behind the write just posted, so it sees how that one ended, or else the latest one
    // before.
    return writes.run([problem = problem] {
        if (*problem) std::rethrow_exception(*problem);
    });
}

void UserDefaults::read() {
    // No file yet is no error: the settings are simply empty.
    if (!std::filesystem::exists(file)) return;
    auto stored = JSON::parse(readFile(file));
    if (stored.kind() != JSON::Kind::object)
        throw FileError(FileError::Reason::unreadable, file, "not an object");
    for (const auto& [name, value] : stored.members()) values[std::string(name.text())].send(value);
}

// What fails now, on a full disk for instance, is tried again until it works.
void UserDefaults::write(bool isKnownToFail) {
    // Makes room for the next plan, since set() starts a timer only where none is pending.
    nextWrite.cancel();
    std::vector<JSON::Field> fields;
    // Null values stay out of the file, which is how a removed key disappears from it, while its
    // subject remains for those who follow it.
    for (const auto& [key, subject] : values)
        if (!subject.value().isNull()) fields.emplace_back(key, subject.value());
    writes.post([=, file = file, content = JSON::object(std::move(fields)).toPrettyString(),
                 failed = std::weak_ptr(writeFailed), problem = problem] {
        try {
            replaceFile(file, content);
            *problem = nullptr;
        } catch (const FileError& error) {
            *problem = std::current_exception();
            // Attempts after the first failure are silent, or the log would fill up every few
            // seconds.
            if (!isKnownToFail)
                logError(std::string("The settings can't be saved yet. ") + error.what(), "Settings");
            mainQueue().post([failed] {
                if (auto tryAgain = failed.lock()) (*tryAgain)();
            });
        }
    });
}

UserDefaults& userDefaults() {
    struct Standard : UserDefaults {
        Standard() : UserDefaults(appFolders().support.path() / "settings.json") {}
    };
    return process().part<Standard>();
}

}  // namespace platform
