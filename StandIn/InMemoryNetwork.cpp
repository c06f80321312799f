/*
 * Carries requests and websocket messages to Site objects through delayed calls on the main queue.
 * A request travels to deliver, where the site answers at once, and the answer travels back, where
 * it may still prove late, cut or too large. Each websocket is a Wire between the program's Socket
 * and the site, with an order of arrival for each direction. The network holds its wires weakly,
 * just to cut or abandon them.
 */
#include "StandIn/InMemoryNetwork.hpp"

#include <algorithm>

#include "Platform/Async/Random.hpp"
#include "Platform/Values/URL.hpp"

namespace standin {

using Kind = NetworkError::Kind;

// With a latency of 0.02 and a draw of 0.5 this gives 0.015 seconds.
double InMemoryNetwork::travelTime() const {
    return latency * (1 - randomSource().unit() / 2);
}

// Null means that nobody is there: a bad address, another scheme, an unknown or removed host, or
// no network. Callers ask on arrival, so what changed during the trip counts.
Site* InMemoryNetwork::siteAt(const std::string& url, std::string_view scheme) const {
    auto parsed = URL::parse(url);
    if (!parsed || parsed->scheme() != scheme) return nullptr;
    auto site = sites.find(parsed->host());
    return online.value() && site != sites.end() ? site->second : nullptr;
}

// --- Requests ---

Async<HTTPResponse> InMemoryNetwork::send(HTTPRequest request) {
    auto url = URL::parse(request.url);
    if (!url || url->scheme() != "https") throw NetworkError(Kind::badAddress, "Not an https address");
    auto start = [&](const Continuation<HTTPResponse>& answer) {
        mainQueue().after(travelTime(), [self = shared_from_this(), request = std::move(request), answer] {
            self->deliver(request, answer);
        });
    };
    co_return co_await withContinuation<HTTPResponse>(start);
}

// The site does its work here, whatever becomes of the answer. With a delay of 30 and a time limit
// of 10 the program gets timedOut after 10 seconds and the way back. The address is remembered to
// notice a change on that way.
void InMemoryNetwork::deliver(const HTTPRequest& request, const Continuation<HTTPResponse>& answer) {
    Site* site = siteAt(request.url, "https");
    if (!site) return answer.fail(NetworkError(Kind::unreachable, "Nobody answers there"));
    Answer given = site->answer(request);
    bool tooLate = given.delay > request.timeLimit;
    mainQueue().after(std::min(given.delay, request.timeLimit) + travelTime(),
                      [self = shared_from_this(), given = std::move(given), tooLate, answer,
                       limit = request.answerLimit, address = address] {
                          if (tooLate)
                              answer.fail(NetworkError(Kind::timedOut, "No answer in time"));
                          else if (given.cut || !self->online.value() || self->address != address)
                              answer.fail(NetworkError(Kind::connectionLost, "The connection died"));
                          else if (given.response.body.size() > limit)
                              answer.fail(NetworkError(Kind::answerTooLarge, "The answer is too large"));
                          else
                              answer.resume(given.response);
                      });
}

// --- Websockets ---

// One connection. The site holds it as its line, the program through its socket.
class InMemoryNetwork::Wire : public Line, public std::enable_shared_from_this<Wire> {
 public:
    Wire(InMemoryNetwork& network, WebSocketRequest request, WebSocket::Events events)
        : network(network.shared_from_this()), request(std::move(request)), events(std::move(events)) {}

    // Apart from the constructor, because shared_from_this doesn't work there yet.
    void connect() {
        toSite([this] {
            site = network->siteAt(request.url, "wss");
            if (!site) return end("Nobody answers there");
            // Sets out before welcome, so that whatever the site sends from within welcome arrives
            // later. A refused program hears opened, then ended.
            toProgram([this] { tell(&WebSocket::Events::opened, request.protocol); });
            open = site->welcome(shared_from_this(), request);
            if (!open) end("Refused");
        });
    }

    void send(std::string text) override {
        toProgram([this, text = std::move(text)] { tell(&WebSocket::Events::text, text); });
    }
    void close(std::string reason) override { end(reason); }
    void cut() override { end("The connection died"); }
    void mute() override { muted = true; }

    void receive(std::string text) {
        toSite([this, text = std::move(text)] {
            // Decided on arrival: what was under way when the connection ended is dropped.
            if (open && !muted) site->receive(*this, text);
        });
    }
    void ping() {
        toSite([this] {
            if (open) toProgram([this] { tell(&WebSocket::Events::pong); });
        });
    }
    // The handlers go at once, so the program hears nothing more; the site learns of the end one
    // trip later.
    void release() {
        events = {};
        toSite([this] { end(""); });
    }
    void abandon() {
        events = {};
        end("");
    }

    Site* site = nullptr;

 private:
    // Messages of one direction never overtake each other.
    void travel(double& lastArrival, std::function<void()> arrive) {
        double now = mainQueue().now();
        // If one message arrives at 0.020 and the next would at 0.015, the next is held until
        // 0.020.
        lastArrival = std::max(lastArrival, now + network->travelTime());
        mainQueue().after(lastArrival - now,
                          [self = shared_from_this(), arrive = std::move(arrive)] { arrive(); });
    }
    void toSite(std::function<void()> arrive) { travel(lastAtSite, std::move(arrive)); }
    void toProgram(std::function<void()> arrive) {
        if (!muted) travel(lastAtProgram, std::move(arrive));
    }

    // May run more than once. The exchange lets left be called once at most, and only after a
    // welcome; clearing the handlers keeps ended from being told twice. On a muted wire only the
    // site hears of the end.
    void end(const std::string& reason) {
        bool wasOpen = std::exchange(open, false);
        toProgram([this, reason] {
            tell(&WebSocket::Events::ended, reason);
            events = {};
        });
        if (wasOpen) site->left(*this);
    }

    // A handler may release the socket and with it all handlers, so a copy runs.
    template <class Event, class... Value>
    void tell(Event WebSocket::Events::* event, const Value&... value) {
        if (auto handler = events.*event) handler(value...);
    }

    std::shared_ptr<InMemoryNetwork> network;
    WebSocketRequest request;
    WebSocket::Events events;
    bool open = false;
    bool muted = false;
    double lastAtSite = 0;
    double lastAtProgram = 0;
};

class InMemoryNetwork::Socket : public WebSocket {
 public:
    explicit Socket(std::shared_ptr<Wire> wire) : wire(std::move(wire)) {}
    ~Socket() override { wire->release(); }

    void send(std::string text) override { wire->receive(std::move(text)); }
    void ping() override { wire->ping(); }

 private:
    std::shared_ptr<Wire> wire;
};

std::unique_ptr<WebSocket> InMemoryNetwork::open(WebSocketRequest request, WebSocket::Events events) {
    auto wire = std::make_shared<Wire>(*this, std::move(request), std::move(events));
    // Drops the wires that nobody holds any more, or the list would grow with each reconnection.
    std::erase_if(wires, [](auto& old) { return old.expired(); });
    wires.push_back(wire);
    wire->connect();
    return std::make_unique<Socket>(wire);
}

void InMemoryNetwork::cutWires(const std::function<bool(const Wire&)>& which) {
    // A copy, since cut calls into the site, and what that sets off may change the list.
    for (auto& weak : std::vector(wires)) {
        auto wire = weak.lock();
        if (wire && which(*wire)) wire->cut();
    }
}

void InMemoryNetwork::remove(const std::string& host) {
    // The host leads nowhere before its wires are cut, so a reconnection finds nobody until add is
    // called again.
    Site* gone = std::exchange(sites[host], nullptr);
    cutWires([gone](const Wire& wire) { return wire.site == gone; });
}

void InMemoryNetwork::goOffline() {
    // Comes before the cut, so that an attempt to reconnect already meets a dead network.
    online.send(false);
    cutWires([](const Wire&) { return true; });
}

void InMemoryNetwork::changeAddress() {
    // Answers on their way back compare this number and fail with connectionLost.
    address++;
    cutWires([](const Wire&) { return true; });
}

void InMemoryNetwork::abandonProgram() {
    for (auto& weak : std::exchange(wires, {}))
        if (auto wire = weak.lock()) wire->abandon();
    // The new subject starts with the old one's value: a network that was offline stays so for the
    // next program.
    online = CurrentValueSubject(online.value());
}

}  // namespace standin
