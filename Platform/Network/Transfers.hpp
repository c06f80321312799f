#pragma once

#include <memory>

#include "Platform/Async/Continuation.hpp"
#include "Platform/Network/HTTP.hpp"

namespace platform {

// HTTP requests on their way, at most 100 at once, on one thread of their own.
class Transfers {
 public:
    Transfers();
    ~Transfers();  // what is still on its way is abandoned

    void start(HTTPRequest request, Continuation<HTTPResponse> answer);

 private:
    class Thread;
    std::unique_ptr<Thread> thread;
};

}  // namespace platform
