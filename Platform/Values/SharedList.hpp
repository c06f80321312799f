#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <utility>
#include <vector>

namespace platform {

// A list that never changes once it is made, so that its copies are one and cost nothing. Models hold long ones like
// this, for all who show them:
//
//     Published<SharedList<Player>> players{this};      players = std::move(answer.players);
template <class T>
class SharedList {
 public:
    using value_type = T;

    SharedList() = default;
    SharedList(std::vector<T> elements)
        : elements(std::make_shared<const std::vector<T>>(std::move(elements))) {}

    const T* begin() const { return elements ? elements->data() : nullptr; }
    const T* end() const { return begin() + size(); }
    std::size_t size() const { return elements ? elements->size() : 0; }
    bool empty() const { return size() == 0; }
    const T& operator[](std::size_t index) const { return (*elements)[index]; }

    friend bool operator==(const SharedList& a, const SharedList& b)
        requires std::equality_comparable<T>
    {
        return a.elements == b.elements || std::equal(a.begin(), a.end(), b.begin(), b.end());
    }

 private:
    std::shared_ptr<const std::vector<T>> elements;
};

}  // namespace platform
