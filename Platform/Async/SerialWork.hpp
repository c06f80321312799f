#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <mutex>

#include "Platform/Async/Background.hpp"

namespace platform {

// Background work that must keep its order, such as writes to one file: one step after another, and what is
// left when this object goes is done before it has gone.
class SerialWork {
 public:
    ~SerialWork() { steps->perform(); }

    void post(std::function<void()> step);

    // Like inBackground().
    template <class Function>
    Async<std::invoke_result_t<Function&>> run(Function function) {
        return resultOf(std::move(function), [this](std::function<void()> step) { post(std::move(step)); });
    }

 private:
    struct Steps {
        std::mutex performing;  // held while a step runs
        std::mutex mutex;       // guards what follows
        std::deque<std::function<void()>> waiting;
        bool scheduled = false;

        void perform();
    };
    std::shared_ptr<Steps> steps = std::make_shared<Steps>();
};

}  // namespace platform
