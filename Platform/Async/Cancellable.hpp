#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace platform {

// Keeps something going: a subscription, a timer, a task. It ends when cancel() is called or the last copy
// goes, and nothing arrives afterwards.
class AnyCancellable {
 public:
    AnyCancellable() = default;
    explicit AnyCancellable(std::function<void()> cancel);

    void cancel();

    void store(std::vector<AnyCancellable>& in) && { in.push_back(std::move(*this)); }

    explicit operator bool() const { return ending && *ending; }

 private:
    std::shared_ptr<std::function<void()>> ending;
};

using Cancellables = std::vector<AnyCancellable>;

}  // namespace platform
