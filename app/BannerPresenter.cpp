/*
 * Keeps one banner on show and a stack of those that had no timer when another took their place;
 * one whose timer was still running is dropped instead.
 */
#include "app/BannerPresenter.hpp"

#include "Platform/Async/MainQueue.hpp"

namespace diamondel {

using namespace platform;

void BannerPresenter::show(Banner next, std::optional<double> duration) {
    if (banner() && !dismissTimer) waiting.push_back(*banner());
    dismissTimer.cancel();
    banner = std::move(next);
    if (duration && *duration > 0) dismissTimer = mainQueue().timer(*duration, [this] { dismiss(); });
}

void BannerPresenter::withdraw(const std::string& message) {
    // Waiting copies go first, or dismiss() could bring the same message straight back.
    std::erase_if(waiting, [&](const Banner& other) { return other.message == message; });
    if (banner() && banner()->message == message) dismiss();
}

void BannerPresenter::dismiss() {
    dismissTimer.cancel();
    if (!banner()) return;
    std::optional<Banner> next;
    if (!waiting.empty()) {
        next = waiting.back();
        waiting.pop_back();
    }
    banner = next;
}

void BannerPresenter::dismissAll() {
    // Emptied first, since dismiss() would otherwise show the last one waiting.
    waiting.clear();
    dismiss();
}

}  // namespace diamondel
