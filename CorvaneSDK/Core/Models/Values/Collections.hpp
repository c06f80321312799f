#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

namespace corvane {

// A copy of something that a model holds, or nothing. The model may be replaced at any time, by a live update
// under a finger for one. Like std::optional, but the compiler tells who refers to what is gone at once:
// for (auto& one : matchup.currentUserGroup()->participants).
template <class T>
class Found : public std::optional<T> {
 public:
    using std::optional<T>::optional;
    explicit Found(const T* original) {
        if (original) this->emplace(*original);
    }

    const T* operator->() const [[clang::lifetimebound]] { return std::optional<T>::operator->(); }
    const T& operator*() const [[clang::lifetimebound]] { return std::optional<T>::operator*(); }
};

// Nothing when the index is out of range.
template <class T>
Found<T> at(const std::vector<T>& elements, std::ptrdiff_t index) {
    return Found<T>(index >= 0 && std::size_t(index) < elements.size() ? &elements[std::size_t(index)]
                                                                       : nullptr);
}

// For those who own the elements: the first that fits itself, or null.
template <class T, class Fits>
const T* pointerToFirst(const std::vector<T>& elements, Fits fits) {
    const auto found = std::ranges::find_if(elements, fits);
    return found == elements.end() ? nullptr : &*found;
}

template <class T, class Fits>
Found<T> firstWhere(const std::vector<T>& elements, Fits fits) {
    return Found<T>(pointerToFirst(elements, fits));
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
