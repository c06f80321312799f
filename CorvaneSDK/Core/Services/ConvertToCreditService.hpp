/*
 * Holds one shared provider, published so that its observers hear when it is replaced.
 */
#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/ConvertToCreditProvider.hpp"
#include "Platform/Async/Published.hpp"

namespace corvane {

struct ConvertToCreditService : ObservableObject {
    Published<std::shared_ptr<ConvertToCreditProvider>> provider{this};
};

}  // namespace corvane
