#pragma once

#include "Platform/Async/Publisher.hpp"

namespace platform {

// Follows the machine's network links and routes. Asks only the kernel; nothing is sent.
class Links {
 public:
    Links();
    ~Links();

    Publisher<bool> connected();

 private:
    void look();

    int changes = -1;  // a netlink socket that speaks up when links, addresses or routes change
    AnyCancellable looking;
    PassthroughSubject<bool> verdicts;
};

}  // namespace platform
