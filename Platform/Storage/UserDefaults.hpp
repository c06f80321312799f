#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Platform/Async/Publisher.hpp"
#include "Platform/Async/SerialWork.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

// Settings that outlive the program, in one file that only its owner may read. No place for secrets.
// Whoever writes a key, all who read or follow it see the new value at once.
class UserDefaults {
 public:
    // A file that can't be read is put aside and reported, and the settings start empty.
    explicit UserDefaults(std::filesystem::path file);
    ~UserDefaults();  // what was set is on disk

    const JSON& value(const std::string& key) const;  // null when it was never set
    bool boolean(const std::string& key, bool otherwise = false) const;
    std::optional<std::string> string(const std::string& key) const;

    void set(const std::string& key, JSON value);
    void remove(const std::string& key) { set(key, nullptr); }
    Async<> saved();  // what was set before is on disk. Throws FileError when it can't be written now

    const std::filesystem::path& path() const { return file; }

    // The current value at once, then each new one; null when there is none.
    Publisher<JSON> publisher(const std::string& key) { return values[key]; }

 private:
    void read();
    void write(bool isKnownToFail = false);

    std::filesystem::path file;
    std::map<std::string, CurrentValueSubject<JSON>> values;
    SerialWork writes;
    AnyCancellable nextWrite;
    std::shared_ptr<std::function<void()>> writeFailed;  // goes with the settings
    const std::shared_ptr<std::exception_ptr> problem =
        std::make_shared<std::exception_ptr>();  // of the last write; for writes only
};

// The settings of this program.
UserDefaults& userDefaults();

}  // namespace platform
