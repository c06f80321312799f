#pragma once

#include <memory>
#include <utility>

namespace platform {

// What subscribes or starts tasks is held by shared pointers, so that handlers and tasks can hold it weakly.
class Object : public std::enable_shared_from_this<Object> {
 public:
    virtual ~Object() = default;
};

// The only way to make such an object. A constructor sets first values; what needs the finished object
// (subscribing, starting tasks) stands in a member init(), which takes the arguments when the constructor
// doesn't.
template <class T, class... Arguments>
std::shared_ptr<T> make(Arguments&&... arguments) {
    if constexpr (requires(T& object) { object.init(std::forward<Arguments>(arguments)...); } &&
                  std::is_default_constructible_v<T>) {
        auto object = std::make_shared<T>();
        object->init(std::forward<Arguments>(arguments)...);
        return object;
    } else {
        auto object = std::make_shared<T>(std::forward<Arguments>(arguments)...);
        if constexpr (requires(T& made) { made.init(); }) object->init();
        return object;
    }
}

// A weak pointer to the object behind `this`, of its own type.
template <class T>
std::weak_ptr<T> weakly(T* object) {
    return std::static_pointer_cast<T>(object->shared_from_this());
}

}  // namespace platform
