/*
 * Reads property lists into JSON and finds the files that a program brings along. A Bundle loads
 * its Info.plist when it is made, through readPropertyList() and toJSON(), but looks on disk at
 * each call of file(). The main bundle begins as the entry of the resource folder that is named
 * after the executable, and setMainBundle() overwrites that object in place.
 */
#include "Platform/Storage/Bundle.hpp"

#include <plist/plist.h>

#include <cmath>
#include <cstdlib>
#include <memory>
#include <vector>

#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"

namespace platform {

namespace fs = std::filesystem;

namespace {

JSON toJSON(plist_t node) {
    switch (plist_get_node_type(node)) {
        case PLIST_BOOLEAN: {
            uint8_t value = 0;
            plist_get_bool_val(node, &value);
            return value != 0;
        }
        case PLIST_UINT: {
            uint64_t value = 0;
            plist_get_uint_val(node, &value);
            return static_cast<int64_t>(value);  // negative numbers come as their complement
        }
        case PLIST_REAL: {
            double value = 0;
            plist_get_real_val(node, &value);
            // JSON can't express infinity or NaN, so they become null.
            return std::isfinite(value) ? JSON(value) : JSON();
        }
        case PLIST_STRING: {
            uint64_t length = 0;
            const char* text = plist_get_string_ptr(node, &length);
            return std::string_view(text, length);
        }
        case PLIST_ARRAY: {
            std::vector<JSON> elements;
            for (uint32_t i = 0; i < plist_array_get_size(node); i++)
                elements.push_back(toJSON(plist_array_get_item(node, i)));
            return JSON::array(std::move(elements));
        }
        case PLIST_DICT: {
            std::vector<JSON::Field> fields;
            plist_dict_iter place = nullptr;
            plist_dict_new_iter(node, &place);
            char* name = nullptr;
            // A null value marks the end. The library allocates each name for the caller to free,
            // while the values stay part of the list.
            for (plist_t value = nullptr; plist_dict_next_item(node, place, &name, &value), value;
                 value = nullptr) {
                fields.emplace_back(name, toJSON(value));
                std::free(name);
            }
            std::free(place);
            return JSON::object(std::move(fields));
        }
        default:
            return nullptr;  // dates and data: nobody keeps settings in them
    }
}

fs::path program() {
    return fs::read_symlink("/proc/self/exe");
}

struct MainBundle {
    Bundle bundle{resourceFolder() / program().filename()};
};

}  // namespace

JSON readPropertyList(const fs::path& file) {
    try {
        auto content = readFile(file);
        plist_t list = nullptr;
        plist_from_memory(content.data(), content.size(), &list);
        // Frees the whole list on return, also when toJSON() throws; a null list is left alone.
        std::unique_ptr<void, decltype(&plist_free)> owned(list, &plist_free);
        if (list) return toJSON(list);
        logError(file.string() + " is no property list", "Bundle");
    } catch (const FileError& error) {
        if (error.reason != FileError::Reason::missing) logError(error.what(), "Bundle");
    }
    return nullptr;
}

// The dictionary reads from the member, because the parameter has been moved from by then; folder
// must stay declared before dictionary.
Bundle::Bundle(fs::path path)
    : folder(std::move(path)), dictionary(readPropertyList(folder / "Info.plist")) {}

std::optional<fs::path> Bundle::file(std::string_view name) const {
    // Without relative_path() a name with a leading slash would replace the folder instead of
    // extending it.
    auto path = folder / fs::path(name).relative_path();
    for (const auto& part : path)
        if (part == "..") return std::nullopt;
    return fs::is_regular_file(path) ? std::optional(path) : std::nullopt;
}

fs::path resourceFolder() {
    // Goes up from the program's folder and ends at the root, which is its own parent. For
    // /opt/app/bin/game it looks in /opt/app/bin, /opt/app and /opt, then settles for /opt/app/bin
    // itself.
    for (auto folder = program().parent_path(); folder != folder.parent_path(); folder = folder.parent_path())
        if (fs::is_directory(folder / "Resources")) return folder / "Resources";
    return program().parent_path();
}

const Bundle& mainBundle() {
    return process().part<MainBundle>().bundle;
}

void setMainBundle(Bundle bundle) {
    process().part<MainBundle>().bundle = std::move(bundle);
}

}  // namespace platform
