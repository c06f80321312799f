#pragma once

#include <utility>
#include <vector>

#include "Platform/UI/Node.hpp"
#include "Platform/UI/Stacks.hpp"
#include "Platform/UI/Views.hpp"

namespace platform {

// Several lists may stand in one column, with single views between them, and their keys must not meet.
struct RowKey {
    std::size_t list;
    Identifier key;
    bool operator==(const RowKey&) const = default;
};

// For each of the keys the place that it had among those before.
inline constexpr std::size_t isNew = std::size_t(-1);
std::vector<std::size_t> placesBefore(const std::vector<RowKey>& before, const std::vector<RowKey>& keys);

// Brings what belongs to the rows into their new order. What belongs to none any more is left in the result.
template <class T>
std::vector<T> rearrange(std::vector<T>& all, const std::vector<std::size_t>& placesBefore) {
    auto before = std::exchange(all, std::vector<T>(placesBefore.size()));
    for (std::size_t i = 0; i < all.size(); ++i)
        if (placesBefore[i] != isNew) all[i] = std::move(before[placesBefore[i]]);
    return before;
}

// Repeated views that keep their state by key, wherever they move.
class RowsElement : public Group {
 public:
    explicit RowsElement(Rows rows) : Group({}), rows(std::move(rows)) {}

    void build(Node& node) const override;
    void describe(const Node&, Description& description) const override { description.kind = "rows"; }

    const Rows rows;

 private:
    struct Keys;
};

}  // namespace platform
