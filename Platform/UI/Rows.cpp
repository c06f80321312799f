/*
 * Builds repeated rows and finds by key which node of the last build belongs to which row. build
 * gathers keys and views, placesBefore matches the keys with those kept at the node, and rearrange
 * moves the child nodes before fit gives them their views. Where a lazy manner is found around the
 * node, one LazyLine stands there for all the rows.
 */
#include "Platform/UI/Rows.hpp"

#include <algorithm>
#include <unordered_map>

#include "Platform/UI/LazyLine.hpp"
#include "Platform/UI/Scene.hpp"

namespace platform {

std::vector<std::size_t> placesBefore(const std::vector<RowKey>& before, const std::vector<RowKey>& keys) {
    std::vector<std::size_t> places(keys.size(), isNew);
    // Mostly a few rows come and go somewhere, and the rest stays as it was.
    std::size_t shorter = std::min(before.size(), keys.size()), head = 0, tail = 0;
    for (; head < shorter && before[head] == keys[head]; ++head) places[head] = head;
    // Stops short of the head, so that no old place is given twice: from A A to A, the head takes
    // the one A and the tail nothing.
    for (; tail < shorter - head && before[before.size() - tail - 1] == keys[keys.size() - tail - 1]; ++tail)
        places[keys.size() - tail - 1] = before.size() - tail - 1;

    std::unordered_multimap<std::size_t, std::size_t> left;
    for (std::size_t i = head; i < before.size() - tail; ++i) left.emplace(before[i].key.hash(), i);
    // From A B C D to A C B D the ends match, and the middle completes the places 0, 2, 1, 3.
    for (std::size_t i = head; i < keys.size() - tail; ++i) {
        auto [first, last] = left.equal_range(keys[i].key.hash());
        auto found = std::find_if(first, last, [&](auto& one) { return before[one.second] == keys[i]; });
        if (found == last) continue;
        places[i] = found->second;
        // A doubled key then finds another old place, or counts as new.
        left.erase(found);
    }
    return places;
}

struct RowsElement::Keys : Last {
    std::vector<RowKey> all;
    Lasts lasts() const override { return Lasts::asTheWay; }
};

void RowsElement::build(Node& node) const {
    auto& before = node.kept<Keys>().all;
    std::vector<RowKey> keys;
    Views views;
    if (auto manner = LazyLine::mannerAround(node)) {
        views.push_back(viewOf<LazyLine>(Views{View(shared_from_this())}, *manner));
        // List 0 can't match a row, as those are in list 1.
        keys.push_back({0, 0});
    } else {
        keys.reserve(rows.count);
        views.reserve(rows.count);
        node.listen([&] {
            for (std::size_t i = 0; i < rows.count; ++i) {
                keys.push_back({1, rows.key(i)});
                views.push_back(rows.row(i));
            }
        });
    }
    // Comes before fit, so that old nodes already stand at their new places. Nodes moved on leave
    // null behind, which dismiss passes over.
    for (auto& left : rearrange(node.children, placesBefore(before, keys)))
        node.scene.dismiss(std::move(left));
    before = std::move(keys);
    node.fit(views);
}

View forEach(Rows rows) {
    return viewOf<RowsElement>(std::move(rows));
}

}  // namespace platform
