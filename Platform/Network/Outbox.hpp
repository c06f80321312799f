#pragma once

#include <boost/asio/buffer.hpp>
#include <boost/beast/core/error.hpp>
#include <deque>
#include <memory>
#include <string>

namespace platform {

// A websocket takes one write at a time; what comes meanwhile waits here. Lives on the socket's thread, and
// brings in heavy headers: for source files that talk to sockets only.
template <class Stream>
class Outbox {
 public:
    explicit Outbox(Stream& stream) : stream(stream) {}

    // The owner holds stream and outbox, and stays alive until the message has left.
    void send(std::string text, std::shared_ptr<void> owner) {
        unsent.push_back(std::move(text));
        if (unsent.size() == 1) write(std::move(owner));
    }

 private:
    void write(std::shared_ptr<void> owner) {
        stream.async_write(boost::asio::buffer(unsent.front()),
                           [this, owner](boost::beast::error_code error, std::size_t) {
                               unsent.pop_front();
                               if (error) unsent.clear();  // reading ends too, and tells why
                               if (!unsent.empty()) write(owner);
                           });
    }

    Stream& stream;
    std::deque<std::string> unsent;  // the first one is on its way
};

}  // namespace platform
