#pragma once

#include <memory>
#include <optional>
#include <utility>

namespace platform {

// Like std::optional, but T may still be incomplete where a field is declared: for records that contain each
// other. Copies are deep.
template <class T>
class Indirect {
 public:
    using value_type = T;

    Indirect() noexcept {}
    Indirect(std::nullopt_t) noexcept {}
    Indirect(T value) : content(std::make_unique<T>(std::move(value))) {}
    Indirect(const Indirect& other) : content(other ? std::make_unique<T>(*other) : nullptr) {}
    Indirect(Indirect&& other) noexcept : content(std::move(other.content)) {}
    Indirect& operator=(Indirect other) noexcept {
        content.swap(other.content);
        return *this;
    }
    ~Indirect() {}

    bool has_value() const { return content != nullptr; }
    explicit operator bool() const { return has_value(); }
    T& operator*() { return *content; }
    const T& operator*() const { return *content; }
    T* operator->() { return content.get(); }
    const T* operator->() const { return content.get(); }

    friend bool operator==(const Indirect& a, const Indirect& b) {
        return a && b ? *a == *b : a.has_value() == b.has_value();
    }

 private:
    std::unique_ptr<T> content;
};

}  // namespace platform
