/*
 * Lets a real browser see the world's payment pages through plain HTTP on a local port.
 * PageServer::open keeps the path of a world address and swaps its host for the listener's. The
 * listener passes a request for such a path to World::answer and writes the response back. Its
 * io_context has no thread of its own: a repeating turn of the main queue polls it, so the world
 * is touched only from there and needs no locks.
 */
#include "StandIn/PageServer.hpp"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "Platform/Async/MainQueue.hpp"

namespace standin {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::use_awaitable;
using asio::ip::tcp;

// Terms, answers to questions and the like belong to the real service.
static HTTPResponse notWritten() {
    HTTPResponse response = page(
        "<p class=question>Nobody has written this page</p>"
        "<p>The competitions have a stand-in on this machine, and it has only what the game needs. "
        "You can close this page and go back to the game.</p>");
    response.status = 404;
    return response;
}

class PageServer::Listener {
 public:
    // The coroutine advances only while turns polls io, so nothing is accepted unless the main
    // queue runs.
    explicit Listener(World& world) : world(world) { asio::co_spawn(io, accept(), asio::detached); }

    std::string address() const {
        return "http://localhost:" + std::to_string(acceptor.local_endpoint().port());
    }

 private:
    asio::awaitable<void> accept() {
        while (true) {
            auto socket = co_await acceptor.async_accept(use_awaitable);
            asio::co_spawn(io, serve(std::move(socket)), asio::detached);
        }
    }
    asio::awaitable<void> serve(tcp::socket socket) {
        try {
            boost::beast::flat_buffer buffer;
            http::request<http::string_body> request;
            co_await http::async_read(socket, buffer, request, use_awaitable);
            const std::string path(request.target());
            // Any path outside /pay/ keeps this 404 page. For the others only the response is
            // taken from the answer; its delay and cut have no effect here.
            HTTPResponse page = notWritten();
            // The rest of the world isn't for browsers.
            if (path.starts_with("/pay/"))
                page = world
                           .answer({.url = world.backend.address + path,
                                    .method = std::string(request.method_string()),
                                    .body = request.body()})
                           .response;
            http::response<http::string_body> response(static_cast<http::status>(page.status), 11);
            for (const auto& [name, value] : page.headers) response.set(name, value);
            response.body() = std::move(page.body);
            // Each connection carries one request, so the response announces the close.
            // prepare_payload derives the content length from the body and therefore comes after
            // the body is set.
            response.keep_alive(false);
            response.prepare_payload();
            co_await http::async_write(socket, response, use_awaitable);
        } catch (const std::exception&) {
            // The browser has gone.
        }
    }

    World& world;
    asio::io_context io{1};
    // Port 0 lets the system choose a free port, which address() reads back from the acceptor.
    tcp::acceptor acceptor{io, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
    // Declared last and so destroyed first, before the acceptor and the io that its callback
    // polls.
    AnyCancellable turns = mainQueue().repeating(0.02, [this] { io.poll(); });
};

PageServer::PageServer(World& world) : listener(std::make_unique<Listener>(world)) {}
PageServer::~PageServer() = default;

std::string PageServer::addressInBrowser(const URL& url) const {
    return listener->address() + url.path();
}

bool PageServer::open(const URL& url) {
    // Only the world's own host is redirected: its /pay/x becomes /pay/x on localhost with the
    // listener's port.
    if (url.host() != World::host) return DesktopBrowser::open(url);
    const std::string address = addressInBrowser(url);
    const bool isOpen = handOver(address);
    if (isOpen) std::printf("Your browser opens %s\n", address.c_str());
    return isOpen;
}

}  // namespace standin
