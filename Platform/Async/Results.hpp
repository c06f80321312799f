#pragma once

#include "Platform/Async/Publisher.hpp"
#include "Platform/Values/Result.hpp"

namespace platform {

// For streams of results: what the function makes of each success, be it a member's name; errors pass as they are.
//
//     mapResultSuccess(users, &User::name).sink([](const Result<std::string, APIError>& name) {...});
template <class T, class E, class Function>
auto mapResultSuccess(const Publisher<Result<T, E>>& results, Function function) {
    using Mapped = Result<std::decay_t<std::invoke_result_t<Function&, const T&>>, E>;
    return results.map([function = std::move(function)](const Result<T, E>& result) {
        return result ? Mapped(std::invoke(function, result.value())) : Mapped(result.error());
    });
}

}  // namespace platform
