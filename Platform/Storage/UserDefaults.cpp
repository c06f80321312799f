#include "Platform/Storage/UserDefaults.hpp"

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

UserDefaults::UserDefaults(std::filesystem::path path) : file(std::move(path)) {
    try {
        read();
    } catch (const std::exception& error) {
        auto aside = file;
        aside += ".unreadable";
        std::error_code failed;
        std::filesystem::rename(file, aside, failed);
        std::string kept =
            failed ? ", and the file can't be put aside" : "; the file is kept as " + aside.string();
        logError("The settings start empty" + kept + ". " + error.what(), "Settings");
    }
}

UserDefaults::~UserDefaults() {
    if (writeAfterThisTurn) write();
}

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
    if (!writeAfterThisTurn) writeAfterThisTurn = mainQueue().timer(0, [this] { write(); });
    values[key].send(std::move(value));
}

void UserDefaults::read() {
    if (!std::filesystem::exists(file)) return;
    auto stored = JSON::parse(readFile(file));
    if (stored.kind() != JSON::Kind::object)
        throw FileError(FileError::Reason::unreadable, file, "not an object");
    for (const auto& [name, value] : stored.members()) values[std::string(name.text())].send(value);
}

void UserDefaults::write() {
    writeAfterThisTurn.cancel();
    std::vector<JSON::Field> fields;
    for (const auto& [key, subject] : values)
        if (!subject.value().isNull()) fields.emplace_back(key, subject.value());
    writes.post([file = file, content = JSON::object(std::move(fields)).toPrettyString()] {
        try {
            replaceFile(file, content);
        } catch (const FileError& error) {
            logError(std::string("The settings were not saved. ") + error.what(), "Settings");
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
