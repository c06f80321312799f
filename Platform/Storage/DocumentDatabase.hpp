#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Platform/Async/SerialWork.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

struct DatabaseError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Which documents of a collection to read: those whose field holds the text, the greatest `descendingBy`
// first.
struct DocumentQuery {
    std::string collection;
    std::string field;
    std::string equals;
    std::string descendingBy;
    int limit;
};

// JSON objects on this device, by collection and id. Operations run in the background, in the order in which
// they began, and throw DatabaseError. A write has ended when it is on disk.
class DocumentDatabase {
 public:
    explicit DocumentDatabase(std::filesystem::path file);

    // The given fields replace the stored ones of the same name; other stored fields stay.
    Async<> merge(std::string collection, std::string id, JSON fields);

    Async<std::optional<JSON>> read(std::string collection, std::string id);
    Async<std::vector<JSON>> find(DocumentQuery query);

 private:
    class Connection;
    std::shared_ptr<Connection> connection;
    SerialWork work;
};

}  // namespace platform
