/*
 * Runs an ending function at most once: cancel() empties the slot that all copies share, so
 * neither they nor the deleter run it again.
 */
#include "Platform/Async/Cancellable.hpp"

namespace platform {

AnyCancellable::AnyCancellable(std::function<void()> cancel)
    : ending(new std::function<void()>(std::move(cancel)), [](std::function<void()>* end) {
          std::unique_ptr<std::function<void()>> owned(end);
          if (*owned) (*owned)();
      }) {}

void AnyCancellable::cancel() {
    if (!ending) return;
    auto end = std::exchange(*ending, nullptr);
    ending.reset();
    if (end) end();
}

}  // namespace platform
