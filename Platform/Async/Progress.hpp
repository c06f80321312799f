#pragma once

#include <exception>
#include <functional>
#include <optional>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Async/Published.hpp"

namespace platform {

// What a person waits for: whether it still goes on, and what went wrong.
class Progress {
 public:
    Published<bool> isLoading;
    Published<std::optional<std::string>> errorMessage;

    // Says it in words for people, and may tell the log. Without it they read the error's own text.
    void onFailure(std::function<std::string(const std::exception&)> explain) {
        this->explain = std::move(explain);
    }

 protected:
    Progress(ObservableObject* owner, bool isLoading) : isLoading(owner, isLoading), errorMessage(owner) {}

    void begin();
    void succeed();
    void fail(const std::exception& error);

    ObservableObject* owner() const { return isLoading.object(); }

 private:
    std::function<std::string(const std::exception&)> explain;
};

// Something that a person sends off. Until it has ended, another tap does nothing; what it throws is shown.
//
//     Submission renaming{this};
//
//     void submit() {
//         renaming.start([this]() -> Async<> {
//             co_await api->rename(username());
//             success = true;
//         });
//     }
class Submission : public Progress {
 public:
    explicit Submission(ObservableObject* owner) : Progress(owner, false) {}

    void start(std::function<Async<>()> work);
    // For those who leave: what still comes of it changes nothing here.
    void abandon();

 private:
    Task<> underway;
};

}  // namespace platform
