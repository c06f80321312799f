/*
 * Puts a Site behind real TLS connections on the loopback address. Listener accepts clients and
 * gives each a Session, whose coroutine serves HTTP requests until one asks for a websocket and
 * talk takes over. No thread is started: a repeating job on the main queue polls the io_context,
 * so the site's methods are called there, one at a time. The site is held by reference and has to
 * outlive the server.
 */
#include "StandIn/LoopbackServer.hpp"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Network/Outbox.hpp"

namespace standin {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

using Secure = asio::ssl::stream<beast::tcp_stream>;
using Request = http::request<http::string_body>;

// Suspends only the coroutine that awaits it, while other sessions go on. The cast is needed
// because a duration in doubles doesn't turn into whole ticks by itself.
asio::awaitable<void> pause(double seconds) {
    asio::steady_timer timer(co_await asio::this_coro::executor);
    timer.expires_after(
        std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::duration<double>(seconds)));
    co_await timer.async_wait(use_awaitable);
}

HTTPHeaders headersOf(const Request& request) {
    HTTPHeaders headers;
    // If a field comes twice, its last value stays.
    for (auto& field : request) headers[std::string(field.name_string())] = std::string(field.value());
    return headers;
}

std::string addressOf(const Request& request, const std::string& scheme) {
    return scheme + "://" + std::string(request[http::field::host]) + std::string(request.target());
}

class Session : public std::enable_shared_from_this<Session> {
 public:
    Session(Site& site, asio::ssl::context& tls, tcp::socket socket)
        : site(site), stream(std::move(socket), tls) {}

    asio::awaitable<void> live() {
        try {
            co_await stream.async_handshake(asio::ssl::stream_base::server, use_awaitable);
            // Lives longer than one request, because a read may already take in the beginning of
            // the next.
            beast::flat_buffer buffer;
            for (bool goesOn = true; goesOn;) {
                http::request_parser<http::string_body> parser;
                // This is 67,108,864 bytes. A longer body makes the read throw, which ends the
                // session.
                parser.body_limit(64 << 20);
                co_await http::async_read(stream, buffer, parser, use_awaitable);
                Request request = parser.release();
                if (websocket::is_upgrade(request)) co_return co_await talk(request);
                goesOn = co_await serve(request);
            }
        } catch (const std::exception&) {
            // The client has gone.
        }
    }

    // Beast allows one write at a time on a websocket, so texts go through the outbox.
    void send(std::string text) { outbox.send(std::move(text), shared_from_this()); }
    void close(const std::string& reason) {
        // The handler does nothing but hold the session until the closing is done.
        socket.async_close({websocket::close_code::normal, reason},
                           [self = shared_from_this()](beast::error_code) {});
    }
    // Ends the TCP connection without a goodbye from TLS or the websocket. A pending read then
    // fails, and talk ends.
    void cut() { beast::get_lowest_layer(stream).close(); }
    void mute() {
        // The cancelled read throws in talk, which sees this flag and holds the connection open
        // instead of returning.
        muted = true;
        beast::get_lowest_layer(stream).cancel();
    }

 private:
    // Handed to the site, which may keep it as long as it likes: the weak pointer doesn't hold the
    // session, and once that is gone the calls do nothing.
    class OpenLine : public Line {
     public:
        explicit OpenLine(std::weak_ptr<Session> session) : session(std::move(session)) {}

        void send(std::string text) override {
            if (auto open = session.lock()) open->send(std::move(text));
        }
        void close(std::string reason) override {
            if (auto open = session.lock()) open->close(reason);
        }
        void cut() override {
            if (auto open = session.lock()) open->cut();
        }
        void mute() override {
            if (auto open = session.lock()) open->mute();
        }

     private:
        std::weak_ptr<Session> session;
    };

    // The site hears of the end also when the whole server goes.
    struct Visit {
        Site& site;
        Line& line;
        ~Visit() { site.left(line); }
    };

    // Whether the connection may be used again.
    asio::awaitable<bool> serve(const Request& request) {
        HTTPRequest asked{.url = addressOf(request, "https"),
                          .method = std::string(request.method_string()),
                          .headers = headersOf(request),
                          .body = request.body()};
        // The site works before the delay and the cut, so its work is done even if no answer gets
        // through.
        Answer answer = site.answer(asked);
        if (answer.delay > 0) co_await pause(answer.delay);
        if (answer.cut) {
            cut();
            co_return false;
        }
        http::response<http::string_body> response(static_cast<http::status>(answer.response.status), 11);
        for (auto& [name, value] : answer.response.headers) response.set(name, value);
        response.body() = std::move(answer.response.body);
        response.keep_alive(request.keep_alive());
        // Sets the length from the body, so it has to come after the body is in place.
        response.prepare_payload();
        co_await http::async_write(stream, response, use_awaitable);
        // The response announced the same, so the client and the loop in live agree on whether the
        // connection goes on.
        co_return request.keep_alive();
    }

    asio::awaitable<void> talk(const Request& handshake) {
        WebSocketRequest asked{.url = addressOf(handshake, "wss"),
                               .protocol = std::string(handshake[http::field::sec_websocket_protocol]),
                               .headers = headersOf(handshake)};
        std::shared_ptr<Line> line = std::make_shared<OpenLine>(weak_from_this());
        if (!asked.protocol.empty())
            socket.set_option(websocket::stream_base::decorator([&](websocket::response_type& response) {
                response.set(http::field::sec_websocket_protocol, asked.protocol);
            }));
        co_await socket.async_accept(handshake, use_awaitable);
        // The handshake is over by now, so a refused client sees its websocket open and then die.
        if (!site.welcome(line, asked)) co_return cut();
        // Made after the welcome, so left is called just for lines that were welcomed, on
        // whichever way talk ends.
        Visit visit{site, *line};
        try {
            while (true) {
                // New for each message, because async_read appends to what a buffer already holds.
                beast::flat_buffer message;
                co_await socket.async_read(message, use_awaitable);
                site.receive(*line, beast::buffers_to_string(message.data()));
            }
        } catch (const std::exception&) {
            // The client has gone, or is to hear nothing more.
        }
        while (muted) co_await pause(3600);
    }

    Site& site;
    Secure stream;
    // This refers to stream, and outbox to this, so the three have to be declared in this order.
    websocket::stream<Secure&> socket{stream};
    Outbox<websocket::stream<Secure&>> outbox{socket};
    bool muted = false;
};

}  // namespace

class LoopbackServer::Listener {
 public:
    Listener(Site& site, const Identity& identity, unsigned short port)
        : site(site), acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), port)) {
        tls.use_certificate_chain(asio::buffer(identity.certificate));
        tls.use_private_key(asio::buffer(identity.key), asio::ssl::context::pem);
        // Doesn't run until turns polls, when the certificate and the key are in place.
        asio::co_spawn(io, accept(), asio::detached);
    }

    // With port 0 the system picks a free port, and this tells which.
    unsigned short port() const { return acceptor.local_endpoint().port(); }

 private:
    asio::awaitable<void> accept() {
        while (true) {
            auto socket = co_await acceptor.async_accept(use_awaitable);
            socket.set_option(tcp::no_delay(true));
            auto session = std::make_shared<Session>(site, tls, std::move(socket));
            // The lambda holds the session while live runs. Nobody waits for it here, so the next
            // client can be accepted meanwhile.
            asio::co_spawn(io, [session] { return session->live(); }, asio::detached);
        }
    }

    Site& site;
    // Members are destroyed from the last up: turns first, so that nothing polls a dying io, then
    // io with its waiting coroutines, whose Visit still tells the site. tls stands above io to
    // outlast their streams.
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::io_context io{1};
    tcp::acceptor acceptor;
    // poll runs what is ready and returns without waiting, so the main queue isn't held up.
    AnyCancellable turns = mainQueue().repeating(0.001, [this] { io.poll(); });
};

LoopbackServer::LoopbackServer(Site& site, const Identity& identity, unsigned short port)
    : listener(std::make_unique<Listener>(site, identity, port)) {}
// Stands here because unique_ptr can delete a Listener only where its definition is known.
LoopbackServer::~LoopbackServer() = default;

unsigned short LoopbackServer::port() const {
    return listener->port();
}

}  // namespace standin
