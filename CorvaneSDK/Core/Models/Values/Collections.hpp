#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

namespace corvane {

// The element, or null when the index is out of range.
template <class T>
const T* at(const std::vector<T>& elements, std::ptrdiff_t index) {
    return index >= 0 && std::size_t(index) < elements.size() ? &elements[std::size_t(index)] : nullptr;
}

// The first element that fits, or null.
template <class T, class Fits>
const T* firstWhere(const std::vector<T>& elements, Fits fits) {
    const auto found = std::ranges::find_if(elements, fits);
    return found == elements.end() ? nullptr : &*found;
}

template <class Collection>
bool isEmptyOrNil(const std::optional<Collection>& collection) {
    return !collection || collection->empty();
}

template <class T>
bool containsAnyOf(const std::vector<T>& elements, const std::vector<T>& wanted) {
    return std::ranges::find_first_of(elements, wanted) != elements.end();
}

// The first of each kind, in their order: deduped(players, &Player::id)
template <class T, class Key = std::identity>
std::vector<T> deduped(const std::vector<T>& elements, Key key = {}) {
    std::vector<T> kept;
    for (const T& element : elements)
        if (std::ranges::find(kept, std::invoke(key, element), key) == kept.end()) kept.push_back(element);
    return kept;
}

}  // namespace corvane
