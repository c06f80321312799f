#include "Platform/Network/Sockets.hpp"

#include <array>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <cstdlib>
#include <optional>
#include <sstream>
#include <thread>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Network/Outbox.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Values/Encoding.hpp"
#include "Platform/Values/URL.hpp"

namespace platform {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;

class SocketThread {
 public:
    ~SocketThread() {
        io.stop();
        running.join();
        // The context's end would wait for the lookups, and with them the whole program for ten seconds and more when
        // no name server answers.
        if (lookups > 0) context.release();
    }

    MainQueue& queue = mainQueue();
    const TrustedRoots& roots = trustedRoots();

    // Names of servers that are being looked up; touched by the thread alone.
    int lookups = 0;
    struct Lookup {
        explicit Lookup(SocketThread& thread) : thread(thread) { thread.lookups++; }
        ~Lookup() { thread.lookups--; }
        Lookup(const Lookup&) = delete;
        SocketThread& thread;
    };

    std::unique_ptr<asio::io_context> context = std::make_unique<asio::io_context>(1);
    asio::io_context& io = *context;

 private:
    asio::executor_work_guard<asio::io_context::executor_type> work{io.get_executor()};
    std::jthread running{[this] { io.run(); }};
};

namespace {

constexpr std::chrono::seconds farewell{2};  // how long the server may take to answer a close
constexpr std::chrono::seconds silence{2};   // after which its next address is tried

// The address without scheme and host, as the request line wants it.
std::string targetOf(const std::string& url) {
    auto start = url.find_first_of("/?#", url.find("://") + 3);
    if (start == url.npos || url[start] == '#') return "/";
    auto target = url.substr(start, url.find('#', start) - start);
    return target.starts_with('/') ? target : "/" + target;
}

std::string environment(std::initializer_list<const char*> names) {
    for (auto name : names)
        if (auto value = std::getenv(name); value && *value) return value;
    return "";
}

// The proxy through which this machine reaches the host, by the same settings that requests follow.
std::optional<URL> proxyFor(const std::string& host) {
    std::string address = environment({"https_proxy", "HTTPS_PROXY", "all_proxy", "ALL_PROXY"});
    if (address.empty() || host == "localhost") return std::nullopt;
    std::istringstream direct(environment({"no_proxy", "NO_PROXY"}));
    for (std::string name; std::getline(direct, name, ',');) {
        name.erase(0, name.find_first_not_of(" ."));
        if (name == "*" || (!name.empty() && ("." + host).ends_with("." + name))) return std::nullopt;
    }
    auto proxy = URL::parse(address.find("://") == address.npos ? "http://" + address : address);
    bool usable = proxy && proxy->scheme() == "http";
    return usable ? proxy : std::nullopt;  // the direct way may be open
}

// What the proxy's address says of its user, as "name:password".
std::string userOf(const URL& proxy) {
    const std::string& address = proxy.toString();
    const auto start = address.find("://") + 3, end = address.rfind('@');
    if (end == address.npos) return "";
    const auto user = address.substr(start, end - start);
    return percentDecoded(user).value_or("") + (user.find(':') == user.npos ? ":" : "");
}

// Lives on the sockets' thread, for as long as it reads. Whoever follows it is held weakly.
class Connection : public std::enable_shared_from_this<Connection> {
    using Stream = websocket::stream<asio::ssl::stream<beast::tcp_stream>>;

 public:
    Connection(SocketThread& thread, WebSocketRequest request, std::weak_ptr<WebSocket::Events> events)
        : thread(thread),
          io(thread.io),
          request(std::move(request)),
          events(std::move(events)),
          stream(io, tls) {}

    void start() {
        asio::co_spawn(io, [self = shared_from_this()] { return self->live(); }, asio::detached);
    }

    void send(std::string message) {
        asio::post(io, [self = shared_from_this(), message = std::move(message)]() mutable {
            if (self->state == State::open) self->outbox.send(std::move(message), self);
        });
    }

    void ping() {
        asio::post(io, [self = shared_from_this()] {
            if (self->state != State::open) return;
            self->awaitsPong = true;
            // The library takes one at a time, and on a line that is stuck a second one would say nothing new.
            if (std::exchange(self->pinging, true)) return;
            self->stream.async_ping({}, [self](beast::error_code) { self->pinging = false; });
        });
    }

    void close() {
        asio::post(io, [self = shared_from_this()] {
            if (std::exchange(self->state, State::closed) != State::open)
                return beast::get_lowest_layer(self->stream).close();
            self->stream.async_close(websocket::close_code::normal, [self](beast::error_code) {});
            // What is still to be sent may be stuck, and then the farewell isn't even begun.
            self->patience.expires_after(farewell);
            self->patience.async_wait(
                [self](beast::error_code) { beast::get_lowest_layer(self->stream).close(); });
        });
    }

 private:
    asio::awaitable<void> live() {
        std::string reason;
        try {
            co_await connect();
            while (true) {
                beast::flat_buffer message;
                do {
                    co_await stream.async_read_some(message, 0, use_awaitable);
                    hear();
                } while (!stream.is_message_done());
                tell(stream.got_text() ? &WebSocket::Events::text : &WebSocket::Events::data,
                     beast::buffers_to_string(message.data()));
            }
        } catch (const beast::system_error& error) {
            // what() would add the place in the library's sources.
            reason = stream.reason().reason.empty() ? error.code().message() : stream.reason().reason.c_str();
        } catch (const std::exception& error) {
            reason = error.what();
        }
        state = State::closed;
        beast::get_lowest_layer(stream).close();
        tell(&WebSocket::Events::ended, std::move(reason));
    }

    // The answer to a ping may stand behind a message that takes long to arrive. Each piece of that one says as much.
    void hear() {
        if (std::exchange(awaitsPong, false)) tell(&WebSocket::Events::pong);
    }

    asio::awaitable<void> connect() {
        auto url = URL::parse(request.url);
        if (!url || url->scheme() != "wss" || url->host().empty())
            throw NetworkError(NetworkError::Kind::badAddress, "Not a wss address");
        auto host = url->host();
        auto port = std::to_string(url->port());
        auto limit = std::chrono::duration_cast<std::chrono::milliseconds>(
            std::chrono::duration<double>(request.timeLimit));

        prepareTLS(host);
        auto& connection = beast::get_lowest_layer(stream);
        auto proxy = proxyFor(host);
        auto addresses =
            co_await (proxy ? lookUp(proxy->host(), std::to_string(proxy->port())) : lookUp(host, port));
        co_await reachOneOf(addresses, limit);
        connection.expires_after(limit);
        connection.socket().set_option(asio::ip::tcp::no_delay(true));
        if (proxy) co_await passProxy(host + ":" + port, userOf(*proxy));
        co_await stream.next_layer().async_handshake(asio::ssl::stream_base::client, use_awaitable);

        // From here on the websocket layer watches the time.
        connection.expires_never();
        stream.set_option(websocket::stream_base::timeout{limit, websocket::stream_base::none(), false});
        stream.set_option(websocket::stream_base::decorator([this](websocket::request_type& handshake) {
            for (auto& [name, value] : request.headers) handshake.set(name, value);
            if (!request.protocol.empty())
                handshake.set(beast::http::field::sec_websocket_protocol, request.protocol);
        }));
        stream.control_callback([this](websocket::frame_type, beast::string_view) { hear(); });
        websocket::response_type answer;
        co_await stream.async_handshake(answer, host + ":" + port, targetOf(request.url), use_awaitable);
        state = State::open;
        tell(&WebSocket::Events::opened, std::string(answer[beast::http::field::sec_websocket_protocol]));
    }

    asio::awaitable<asio::ip::tcp::resolver::results_type> lookUp(std::string host, std::string port) {
        SocketThread::Lookup lookup(thread);
        asio::ip::tcp::resolver resolver(io);
        co_return co_await resolver.async_resolve(host, port, use_awaitable);
    }

    // Where IPv6 leads nowhere, only the silence tells: each address but the last has little time.
    asio::awaitable<void> reachOneOf(asio::ip::tcp::resolver::results_type addresses,
                                     std::chrono::milliseconds limit) {
        auto& connection = beast::get_lowest_layer(stream);
        beast::error_code failure = asio::error::host_not_found;
        for (auto next = addresses.begin(); failure && next != addresses.end();) {
            if (state == State::closed) throw std::runtime_error("Given up");
            const std::array address{(next++)->endpoint()};
            connection.expires_after(next == addresses.end() ? limit : silence);
            co_await connection.async_connect(address, asio::redirect_error(use_awaitable, failure));
        }
        if (failure) throw beast::system_error(failure);
    }

    // From then on the proxy hands everything to the server, and can't read it.
    asio::awaitable<void> passProxy(std::string server, std::string user) {
        auto& connection = beast::get_lowest_layer(stream);
        http::request<http::empty_body> request(http::verb::connect, server, 11);
        request.set(http::field::host, server);
        if (!user.empty())
            request.set(http::field::proxy_authorization, "Basic " + base64Encoded(bytesOf(user)));
        co_await http::async_write(connection, request, use_awaitable);
        http::response_parser<http::empty_body> answer;
        answer.skip(true);
        beast::flat_buffer buffer;
        co_await http::async_read_header(connection, buffer, answer, use_awaitable);
        if (auto status = answer.get().result_int(); status != 200)
            throw std::runtime_error("The proxy refused with status " + std::to_string(status));
    }

    void prepareTLS(const std::string& host) {
        auto* session = stream.next_layer().native_handle();
        SSL_set_tlsext_host_name(session, host.c_str());
        stream.next_layer().set_verify_callback(asio::ssl::host_name_verification(host));
    }

    template <class... Value>
    void tell(std::function<void(const Value&...)> WebSocket::Events::* event, Value... value) {
        thread.queue.post([events = events, event, ... value = std::move(value)] {
            auto following = events.lock();
            if (following && (*following).*event) ((*following).*event)(value...);
        });
    }

    static asio::ssl::context makeTLS(const TrustedRoots& roots) {
        asio::ssl::context tls(asio::ssl::context::tls_client);
        SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_2_VERSION);
        tls.set_verify_mode(asio::ssl::verify_peer);
        roots.prepare(tls.native_handle());
        return tls;
    }

    SocketThread& thread;
    asio::io_context& io;  // the thread's; outlives it while a name is being looked up
    const WebSocketRequest request;
    const std::weak_ptr<WebSocket::Events> events;
    asio::ssl::context tls = makeTLS(thread.roots);
    Stream stream;
    Outbox<Stream> outbox{stream};
    asio::steady_timer patience{io};
    enum class State { connecting, open, closed } state = State::connecting;
    bool pinging = false;
    bool awaitsPong = false;
};

// What the program holds. Its events live here, on the main queue.
class Handle : public WebSocket {
 public:
    Handle(SocketThread& thread, WebSocketRequest request, Events asked)
        : events(std::make_shared<Events>(std::move(asked))) {
        auto started = std::make_shared<Connection>(thread, std::move(request), events);
        started->start();
        connection = started;
    }
    ~Handle() override { onConnection(&Connection::close); }

    void send(std::string text) override { onConnection(&Connection::send, std::move(text)); }
    void ping() override { onConnection(&Connection::ping); }

 private:
    template <class Verb, class... Arguments>
    void onConnection(Verb verb, Arguments&&... arguments) {
        if (auto living = connection.lock())
            std::invoke(verb, *living, std::forward<Arguments>(arguments)...);
    }

    std::shared_ptr<Events> events;
    std::weak_ptr<Connection> connection;
};

}  // namespace

Sockets::Sockets() : thread(std::make_unique<SocketThread>()) {}
Sockets::~Sockets() = default;

std::unique_ptr<WebSocket> Sockets::open(WebSocketRequest request, WebSocket::Events events) {
    return std::make_unique<Handle>(*thread, std::move(request), std::move(events));
}

}  // namespace platform
