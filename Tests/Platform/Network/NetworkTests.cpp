/*
 * Drives the network layer against a scripted site and checks what a caller gets to see. The first
 * group of tests runs twice, once over real loopback sockets with TLS and once against an
 * in-memory network, from the same fixture and with the same expectations. The second group needs
 * sockets, since it deals with certificates, a proxy, redirects, stalled lines and connections
 * that fall silent. A test usually scripts the site, starts requests or WebSockets, and then runs
 * the main queue until a result or an exact log text has come. Both fixtures call restartProcess
 * before they set up trust, clock or network, which are reached through global functions.
 */
#include "Platform/Network/Network.hpp"

#include <fcntl.h>
#include <linux/filter.h>
#include <sys/stat.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <set>
#include <thread>

#include "Platform/Device/Devices.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Storage/Files.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "StandIn/InMemoryNetwork.hpp"
#include "StandIn/LoopbackServer.hpp"
#include "StandIn/ScriptedSite.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace standin;
using Kind = NetworkError::Kind;

namespace {

// The same site behind real sockets and behind none: what a caller sees must not differ.
struct NetworkTest : testing::TestWithParam<bool> {
    // With sockets, the test's own authority has to be trusted before the first handshake, and the
    // host is the server's. In memory, the site is entered under the preset host and the queue
    // gets the test clock.
    NetworkTest() {
        restartProcess();
        if (GetParam()) {
            trustedRoots().add(authority.rootCertificate());
            server.emplace(site, authority.identityFor("localhost"));
            host = server->host();
        } else {
            mainQueue().useTestClock();
            world->add(host, site);
            useNetwork(world);
        }
    }
    // The server is ended by hand because members are destroyed only after this body, which would
    // be too late for it to be gone before restartProcess.
    ~NetworkTest() override {
        server.reset();
        restartProcess();
    }

    // Gives nullopt when the request was answered. Only a NetworkError becomes a kind; another
    // exception passes through and fails the test.
    std::optional<Kind> failureOf(HTTPRequest request) {
        try {
            finished(network().send(std::move(request)));
            return std::nullopt;
        } catch (const NetworkError& error) {
            return error.kind;
        }
    }
    // Every event becomes one word in the log, so that a test can check kind and order at once.
    // The callbacks hold this, so the socket must be released before the fixture goes.
    std::unique_ptr<WebSocket> open() {
        return network().open(
            {.url = "wss://" + host + "/live", .protocol = "graphql-ws", .headers = {{"X-A", "1"}}},
            {.opened = [this](auto& protocol) { note("open:" + protocol); },
             .text = [this](auto& text) { note(text); },
             .pong = [this] { note("pong"); },
             .ended = [this](auto&) { note("ended"); }});
    }
    void note(const std::string& what) { log += what + " "; }
    // Compares the whole log, which only grows: a surplus or misplaced entry keeps it from ever
    // being equal, and the wait ends with false.
    bool comesTo(const std::string& expected) {
        return mainQueue().runUntil([&] { return log == expected; });
    }
    // The condition never holds, so the queue runs for the full time and anything late has its
    // chance to arrive.
    void pass(double seconds) {
        mainQueue().runUntil([] { return false; }, seconds);
    }

    CertificateAuthority authority;
    ScriptedSite site;
    // Stays empty in the in-memory runs. It stands below the site that it is given, so that it
    // could not outlive it.
    std::optional<LoopbackServer> server;
    std::shared_ptr<InMemoryNetwork> world = std::make_shared<InMemoryNetwork>();
    std::string host = "api.example.org";
    std::string log;
};

// The generated names end the test names, as in EachFailureHasItsKind/InMemory.
INSTANTIATE_TEST_SUITE_P(, NetworkTest, testing::Bool(),
                         [](auto& info) { return info.param ? "OverSockets" : "InMemory"; });

TEST_P(NetworkTest, ARequestArrivesWholeAndSoDoesItsAnswer) {
    site.answers = [](auto& request) {
        return Answer{
            .response = {.status = 404, .headers = {{"X-Kind", "echo"}}, .body = request.body + "!"}};
    };
    // Large enough that it will not travel in one piece. The site puts a mark behind what it
    // received, so the answer is right only if both directions were complete.
    std::string body(300'000, 'x');
    auto response = finished(network().send({.url = "https://" + host + "/a?b=c",
                                             .method = "PUT",
                                             .headers = {{"X-Empty", ""}, {"X-Full", "a: b"}},
                                             .body = body}));
    EXPECT_EQ(response.status, 404);
    // The site wrote X-Kind, so finding it in small letters shows that the case of a header name
    // does not matter.
    EXPECT_EQ(response.headers["x-kind"], "echo");
    EXPECT_EQ(response.body, body + "!");
    // Stops the test here on failure, since the lines below index the first request.
    ASSERT_EQ(site.requests.size(), 1u);
    EXPECT_EQ(site.requests[0].url, "https://" + host + "/a?b=c");
    EXPECT_EQ(site.requests[0].method, "PUT");
    EXPECT_EQ(site.requests[0].headers["X-Full"], "a: b");
    // Counted instead of read, because an empty value would look the same as a missing header.
    EXPECT_EQ(site.requests[0].headers.count("X-Empty"), 1u);
}

TEST_P(NetworkTest, EachFailureHasItsKind) {
    // The end of the address chooses the trouble: a delay of 5 against a limit of 0.2, a
    // connection cut instead of an answer, or else a body of exactly 2000 bytes.
    site.answers = [](auto& request) {
        if (request.url.ends_with("slow")) return Answer{.delay = 5};
        if (request.url.ends_with("cut")) return Answer{.cut = true};
        return Answer{.response = {.body = std::string(2000, 'x')}};
    };
    std::string base = "https://" + host;
    EXPECT_EQ(failureOf({.url = base + "/slow", .timeLimit = 0.2}), Kind::timedOut);
    EXPECT_EQ(failureOf({.url = base + "/cut"}), Kind::connectionLost);
    // The limit itself is still allowed: 2000 bytes fail against 1999 and pass against 2000.
    EXPECT_EQ(failureOf({.url = base + "/large", .answerLimit = 1999}), Kind::answerTooLarge);
    EXPECT_EQ(failureOf({.url = base + "/large", .answerLimit = 2000}), std::nullopt);
    EXPECT_EQ(failureOf({.url = "http://" + host}), Kind::badAddress);
    // The ending .invalid is reserved and never resolves, so this fails wherever the test runs.
    EXPECT_EQ(failureOf({.url = "https://nobody.invalid"}), Kind::unreachable);
}

// A kept connection that dies without a word is where requests are doubled.
TEST_P(NetworkTest, WhatChangesSomethingArrivesOnceAlsoWhenEveryTenthConnectionDies) {
    int count = 0;
    // Counts arrivals, not calls, so a request that was quietly sent again would take a number of
    // its own and show up below.
    site.answers = [&](auto&) { return Answer{.cut = ++count % 10 == 0}; };
    int answered = 0, failed = 0;
    // The captures live in this lambda and not in the coroutine's frame, so it has to stay alive
    // until the last request has ended. The number is a parameter and is copied into the frame.
    auto change = [&](int number) -> Async<> {
        HTTPRequest request{.url = "https://" + host, .method = "POST", .body = std::to_string(number)};
        try {
            co_await network().send(request);
            answered++;
        } catch (const NetworkError&) {
            failed++;
        }
    };
    // The index is copied, as the loop has moved on by the time a task continues after its wait.
    for (int i = 0; i < 1000; i++) Task([&, i] { return change(i); });
    EXPECT_TRUE(mainQueue().runUntil([&] { return answered + failed == 1000; }, 240));
    // Arrivals 10, 20 and so on up to 1000 are cut, which makes 100. Fewer failures would mean
    // that a cut request had been repeated behind the caller's back.
    EXPECT_EQ(failed, 100);
    std::set<std::string> bodies;
    for (auto& request : site.requests) bodies.insert(request.body);
    // A thousand arrivals with a thousand different bodies: none was lost and none came twice.
    EXPECT_EQ(site.requests.size(), 1000u);
    EXPECT_EQ(bodies.size(), 1000u);
}

TEST_P(NetworkTest, AWebSocketKeepsTheOrderAndTellsOfItsEnd) {
    // The answer to the last text is sent before the line is closed, so the client must hear it
    // before it hears of the end.
    site.replies = [](Line& line, auto& text) {
        line.send("<" + text);
        if (text == "bye") line.close("done");
    };
    auto socket = open();
    ASSERT_TRUE(comesTo("open:graphql-ws "));
    EXPECT_EQ(site.handshakes.at(0).headers["X-A"], "1");
    for (auto text : {"1", "2", "3"}) socket->send(text);
    ASSERT_TRUE(comesTo("open:graphql-ws <1 <2 <3 "));
    // The pong is awaited before the next text is sent, which gives it a fixed place in the log.
    socket->ping();
    ASSERT_TRUE(comesTo("open:graphql-ws <1 <2 <3 pong "));
    socket->send("bye");
    EXPECT_TRUE(comesTo("open:graphql-ws <1 <2 <3 pong <bye ended "));
}

TEST_P(NetworkTest, AReleasedWebSocketHearsNothingMore) {
    auto socket = open();
    ASSERT_TRUE(comesTo("open:graphql-ws "));
    // The queue does not run between this and the release, so the text is on its way but not yet
    // told when the socket goes.
    site.lines.at(0)->send("late");
    socket.reset();
    // The site has to notice the departure too, not just the client fall silent.
    EXPECT_TRUE(mainQueue().runUntil([&] { return site.linesLeft == 1; }));
    pass(0.05);
    // Neither the late text nor an end is reported: whoever released the socket has no use for its
    // callbacks.
    EXPECT_EQ(log, "open:graphql-ws ");
}

TEST_P(NetworkTest, AMutedLineStaysOpenButAnswersNoPing) {
    auto socket = open();
    ASSERT_TRUE(comesTo("open:graphql-ws "));
    site.lines.at(0)->mute();
    // Twenty texts of 1,048,576 bytes each. Sending must return although the other side takes
    // nothing, or the test would hang here.
    for (int i = 0; i < 20; i++) socket->send(std::string(1 << 20, 'x'));  // more than fits on the way
    for (int i = 0; i < 3; i++) socket->ping();
    pass(0.1);
    // No pong, but no end either: silence alone does not close the socket within this time.
    EXPECT_EQ(log, "open:graphql-ws ");
}

// Adds no root by itself, so that a test decides when the authority begins to be trusted.
struct TrustTest : FreshProgram {
    TrustTest() { restartProcess(); }  // sockets need real time

    std::optional<Kind> requestRefused(const LoopbackServer& server) {
        try {
            finished(network().send({.url = "https://" + server.host()}));
            return std::nullopt;
        } catch (const NetworkError& error) {
            return error.kind;
        }
    }
    // The optional stays empty until either callback has decided. The socket is declared after it
    // and so goes first, which keeps the callbacks from writing to a variable that is gone.
    bool socketOpens(const std::string& host) {
        std::optional<bool> open;
        auto socket = network().open({.url = "wss://" + host}, {.opened = [&](auto&) { open = true; },
                                                                .ended = [&](auto&) { open = false; }});
        EXPECT_TRUE(mainQueue().runUntil([&] { return open.has_value(); }));
        return open.value_or(false);
    }

    ScriptedSite site;
    CertificateAuthority authority;
};

TEST_F(TrustTest, OnlyACertificateOfATrustedRootForThisHostCounts) {
    // Starts a new server for each name, with a certificate for that name.
    auto refuses = [&](const std::string& host) {
        LoopbackServer server(site, authority.identityFor(host));
        auto kind = requestRefused(server);
        // Requests and WebSockets must judge alike: a refused request has a kind while the socket
        // does not open, and an answered one has none while it does. Equal values mean that they
        // disagree.
        EXPECT_NE(kind.has_value(), socketOpens(server.host()));
        return kind == Kind::untrustedServer;
    };
    EXPECT_TRUE(refuses("localhost"));
    trustedRoots().add(authority.rootCertificate());
    // The root is known by now, so it is the name in the certificate that does not fit.
    EXPECT_TRUE(refuses("example.org"));
    // The refusals came before anything was said: the site has seen neither a request nor a
    // handshake.
    EXPECT_TRUE(site.requests.empty() && site.handshakes.empty());
    EXPECT_FALSE(refuses("localhost"));
    EXPECT_THROW(trustedRoots().add("no certificate"), std::invalid_argument);
}

TEST_F(TrustTest, OnlyALowerEnvironmentTakesARootFromItsSettings) {
    replaceFile(folder / "root.pem", authority.rootCertificate());
    userDefaults().set("trustedRoot", (folder / "root.pem").string());
    LoopbackServer server(site, authority.identityFor("localhost"));
    // The file and the setting stay the same for both requests; only the argument of
    // registerDevices changes, and with it whether the root is taken.
    registerDevices(false);
    EXPECT_EQ(requestRefused(server), Kind::untrustedServer);
    registerDevices(true);
    EXPECT_EQ(requestRefused(server), std::nullopt);
}

// Hands everything on to the server that it is asked for, one visitor at a time, if they know the password.
class Proxy {
 public:
    // Port 0 lets the system choose a free one. The acceptor must be bound before setAddress asks
    // for that port.
    Proxy() : acceptor(io, {boost::asio::ip::address_v4::loopback(), 0}) { setAddress("127.0.0.1"); }
    ~Proxy() {
        unsetenv("https_proxy");
        // Wakes the thread from its blocking accept with an error, which ends serve through its
        // catch. Without it the join of the thread could wait forever.
        shutdown(acceptor.native_handle(), SHUT_RDWR);
    }

    void setAddress(const std::string& host) {
        setenv("https_proxy", ("http://ann:secret%21@" + host + ":" + std::to_string(port())).c_str(), true);
    }
    unsigned short port() const { return acceptor.local_endpoint().port(); }

    // Counted by the serving thread and read by the test, hence atomic. A visitor with the wrong
    // password counts as well.
    std::atomic<int> visitors = 0;
    std::atomic<bool> isSlow = false;  // towards the visitor

 private:
    using Socket = boost::asio::ip::tcp::socket;

    void serve() try {
        while (true) {
            Socket visitor = acceptor.accept(), server(io);
            visitors++;
            std::string asked;
            // A client waits for the answer to CONNECT before it goes on, so nothing of the
            // tunnel's content is swallowed with the head.
            boost::asio::read_until(visitor, boost::asio::dynamic_buffer(asked), "\r\n\r\n");
            if (asked.find("\r\nProxy-Authorization: Basic YW5uOnNlY3JldCE=\r\n") == asked.npos) {
                write(visitor, boost::asio::buffer(std::string("HTTP/1.1 407 Who are you?\r\n\r\n")));
                continue;
            }
            auto port = std::stoi(asked.substr(asked.find(':') + 1));
            server.connect({boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)});
            write(visitor, boost::asio::buffer(std::string("HTTP/1.1 200 Connected\r\n\r\n")));
            // Declared after both sockets, so it is joined before they are closed. It gets the
            // flag by reference, so a test can change the speed in the middle of a transfer.
            std::jthread back([&] { pass(server, visitor, isSlow); });
            pass(visitor, server, false);
        }
    } catch (const std::exception&) {
        // The test is over.
    }
    // Copies until the read yields nothing, then shuts down the receiving socket both ways. That
    // also ends the opposite pump, which reads from it. When slow, each piece of at most 4096
    // bytes costs 100 milliseconds, about 40 kB a second.
    static void pass(Socket& from, Socket& to, const std::atomic<bool>& isSlow) {
        boost::system::error_code end;
        char data[4096];
        while (auto size = from.read_some(boost::asio::buffer(data), end)) {
            if (isSlow) std::this_thread::sleep_for(std::chrono::milliseconds(100));
            write(to, boost::asio::buffer(data, size), end);
        }
        to.shutdown(Socket::shutdown_both, end);
    }

    boost::asio::io_context io;
    boost::asio::ip::tcp::acceptor acceptor;
    // Must stay the last member: it starts when the acceptor is ready and is joined before the
    // acceptor and the context are destroyed.
    std::jthread serving{[this] { serve(); }};
};

TEST_F(TrustTest, RequestsAndWebSocketsTakeTheProxyOfTheEnvironment) {
    trustedRoots().add(authority.rootCertificate());
    Proxy proxy;  // outlives the server, whose end sends the last visitor home
    LoopbackServer server(site, authority.identityFor("127.0.0.1"));
    std::string host = "127.0.0.1:" + std::to_string(server.port());
    EXPECT_TRUE(socketOpens(host));
    EXPECT_EQ(proxy.visitors, 1);
    // Gets through only because socketOpens released its socket on return; the proxy serves nobody
    // else before that.
    EXPECT_EQ(finished(network().send({.url = "https://" + host, .method = "POST"})).status, 200);
    EXPECT_EQ(proxy.visitors, 2);
    setenv("no_proxy", "example.org, 0.0.1", true);
    EXPECT_TRUE(socketOpens(host));
    EXPECT_EQ(proxy.visitors, 2);
    unsetenv("no_proxy");
}

TEST_F(TrustTest, WhatArrivesOnASlowLineAnswersAPingBeforeItIsWhole) {
    trustedRoots().add(authority.rootCertificate());
    Proxy proxy;
    LoopbackServer server(site, authority.identityFor("127.0.0.1"));
    std::string log;
    const auto comesTo = [&](const std::string& expected) {
        return mainQueue().runUntil([&] { return log == expected; });
    };
    auto socket = network().open({.url = "wss://127.0.0.1:" + std::to_string(server.port())},
                                 {.opened = [&](auto&) { log += "open "; },
                                  .text = [&](auto& text) { log += std::to_string(text.size()) + " "; },
                                  .pong = [&] { log += "pong "; }});
    ASSERT_TRUE(comesTo("open "));
    // Set only after the opening, so that the handshakes run at full speed.
    proxy.isSlow = true;
    site.lines.at(0)->send(std::string(200'000, 'x'));
    mainQueue().runUntil([] { return false; }, 0.1);  // until the server has nothing left to send
    // The server's own pong has to queue behind the 200,000 bytes, which take about five seconds
    // in 49 or more pieces. A pong noted before the text therefore comes from the arriving pieces,
    // which prove that the line is alive.
    socket->ping();
    EXPECT_TRUE(comesTo("open pong ")) << log;
    proxy.isSlow = false;
    EXPECT_TRUE(comesTo("open pong 200000 ")) << log;
}

TEST_F(TrustTest, AWebSocketCanOutliveTheNetworkThatStillLooksForItsServer) {
    // Whoever looks up a name without a dot reads this first, and nothing comes.
    const std::string aliases = folder / "aliases";
    mkfifo(aliases.c_str(), 0600);
    // Opened for reading and writing, the pipe does not block here and has a writer, so a reader
    // waits instead of finding the end. Closing it at the end of the test lets go a lookup that
    // still reads.
    const int silent = ::open(aliases.c_str(), O_RDWR);
    setenv("HOSTALIASES", aliases.c_str(), true);
    auto socket = network().open({.url = "wss://somewhere"}, {});
    mainQueue().runUntil([] { return false; }, 0.1);
    // Takes the network away while the lookup hangs. The socket is released only afterwards and
    // must cope with that.
    restartProcess();
    socket.reset();
    unsetenv("HOSTALIASES");
    ::close(silent);
}

// Whatever is sent to the socket is lost on the way, and nobody is told.
void cutOff(int socket) {
    // The filter returns the number of bytes to keep of a packet. With 0 the kernel drops each one
    // before the socket sees it, so the sender gets no refusal, just silence.
    sock_filter nothing = BPF_STMT(BPF_RET | BPF_K, 0);
    const sock_fprog passes{.len = 1, .filter = &nothing};
    EXPECT_EQ(setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &passes, sizeof passes), 0);
}

// As after a change of network.
void loseConnectionsTo(const LoopbackServer& server) {
    // Tries the low descriptors, as nobody hands out the server's sockets. Having a peer rules out
    // the listener, which must go on accepting; having the server's port as its own picks the
    // server's end of a connection.
    for (int file = 0; file < 1000; file++) {
        sockaddr_in here{}, there{};
        socklen_t size = sizeof here, otherSize = sizeof there;
        const bool isOpen = getsockname(file, reinterpret_cast<sockaddr*>(&here), &size) == 0 &&
                            getpeername(file, reinterpret_cast<sockaddr*>(&there), &otherSize) == 0;
        if (isOpen && here.sin_family == AF_INET && ntohs(here.sin_port) == server.port()) cutOff(file);
    }
}

TEST_F(TrustTest, AQuestionFindsItsWayAfterAChangeOfNetwork) {
    trustedRoots().add(authority.rootCertificate());
    LoopbackServer server(site, authority.identityFor("localhost"));
    const HTTPRequest question{.url = "https://" + server.host(), .timeLimit = 6};
    EXPECT_EQ(finished(network().send(question)).status, 200);
    loseConnectionsTo(server);
    // The connection kept from the first question still looks open but swallows everything. The
    // answer must come by a new one within the limit of 6.
    EXPECT_EQ(finished(network().send(question)).status, 200);
}

// An address without a name is this machine: by IPv6, where nobody answers here, and by IPv4.
TEST_F(TrustTest, AWebSocketOpensAlsoWhereIPv6LeadsNowhere) {
    trustedRoots().add(authority.rootCertificate());
    Proxy proxy;
    proxy.setAddress("");
    boost::asio::io_context io;
    boost::asio::ip::tcp::acceptor silent(io);
    try {
        // Takes the proxy's port on the IPv6 side as well, so both addresses of this machine seem
        // to offer it.
        silent = {io, {boost::asio::ip::address_v6::loopback(), proxy.port()}};
    } catch (const boost::system::system_error&) {
        GTEST_SKIP() << "This machine has no IPv6";
    }
    // A closed port would refuse at once and make it easy. Here the attempts to connect vanish, so
    // the client has to turn to IPv4 without having been refused.
    cutOff(silent.native_handle());
    LoopbackServer server(site, authority.identityFor("127.0.0.1"));
    EXPECT_TRUE(socketOpens("127.0.0.1:" + std::to_string(server.port())));
}

TEST_F(TrustTest, RedirectsLeadOnlyToHttps) {
    trustedRoots().add(authority.rootCertificate());
    LoopbackServer server(site, authority.identityFor("localhost"));
    std::string base = "https://" + server.host();
    site.answers = [&](auto& request) {
        // The page at the end is the same for both ways, so only the scheme of the redirect can
        // make the difference.
        if (request.url.ends_with("end")) return Answer{.response = {.body = "there"}};
        std::string to = request.url.ends_with("good") ? base + "/end" : "http://" + server.host() + "/end";
        return Answer{.response = {.status = 302, .headers = {{"Location", to}}}};
    };
    EXPECT_EQ(finished(network().send({.url = base + "/good"})).body, "there");
    EXPECT_THROW(finished(network().send({.url = base + "/bad"})), NetworkError);
}

}  // namespace
