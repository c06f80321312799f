/*
 * Keeps a list of all living previews, which each one enters when constructed and leaves when
 * destroyed.
 */
#include "Platform/UI/Preview.hpp"

#include <algorithm>

namespace platform {
namespace {

// Created on first use, so previews that are globals in other sources can register in whatever
// order they are initialized.
std::vector<const Preview*>& registered() {
    static std::vector<const Preview*> previews;
    return previews;
}

}  // namespace

Preview::Preview(std::string name, std::optional<Size> size, std::function<View()> view,
                 std::source_location where)
    : name(std::move(name)), size(size), view(std::move(view)), file(where.file_name()) {
    registered().push_back(this);
}

Preview::~Preview() {
    std::erase(registered(), this);
}

std::vector<const Preview*> Preview::all() {
    std::vector<const Preview*> previews = registered();
    std::ranges::sort(previews, {}, &Preview::name);
    return previews;
}

}  // namespace platform
