#include "app/BannerPresenter.hpp"

#include "Platform/Async/MainQueue.hpp"

namespace diamondel {

using namespace platform;

void BannerPresenter::show(Banner next, std::optional<double> duration) {
    dismissTimer.cancel();
    banner = std::move(next);
    if (duration && *duration > 0) dismissTimer = mainQueue().timer(*duration, [this] { dismiss(); });
}

void BannerPresenter::withdraw(const std::string& message) {
    if (banner() && banner()->message == message) dismiss();
}

void BannerPresenter::dismiss() {
    dismissTimer.cancel();
    if (banner()) banner = std::nullopt;
}

}  // namespace diamondel
