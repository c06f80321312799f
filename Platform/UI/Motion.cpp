#include "Platform/UI/View.hpp"

namespace platform {

void withAnimation(const std::optional<Animation>&, const std::function<void()>& change, Action completion) {
    change();
    if (completion) mainQueue().post(completion);
}

View Modifiers::animating(const std::optional<Animation>&, AnyValue) const {
    return *this;
}
View Modifiers::transition(const Transition&) const {
    return *this;
}

}  // namespace platform
