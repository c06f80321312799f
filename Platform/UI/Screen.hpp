#pragma once

#include "Platform/Async/Observable.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

// The device's screen in portrait. Layouts ask it for the whole size, whatever room they have themselves.
class Screen : public Observable {
 public:
    Size size() const { return wasRead(), size_; }
    Insets safeArea() const { return wasRead(), safeArea_; }
    double scale() const { return wasRead(), scale_; }

    void become(Size size, Insets safeArea, double scale) {
        willChange();
        size_ = size, safeArea_ = safeArea, scale_ = scale;
    }

 private:
    Size size_{390, 844};
    Insets safeArea_{47, 0, 34, 0};
    double scale_ = 2;
};

Screen& screen();

}  // namespace platform
