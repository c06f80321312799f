#include "StandIn/PageServer.hpp"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <thread>

#include "Tests/Platform/FreshProgram.hpp"

namespace standin {

namespace {

namespace http = boost::beast::http;
using boost::asio::ip::tcp;

// As any browser does it, without certificates.
std::string browse(const std::string& address, http::verb method, const std::string& form) {
    const std::string host = address.substr(7, address.find('/', 7) - 7);
    boost::asio::io_context io;
    tcp::socket socket(io);
    // Whatever name the host has, the connection goes to this machine, and only the port is taken
    // from the address. The name itself is sent in the header below.
    boost::asio::connect(socket, tcp::resolver(io).resolve("127.0.0.1", host.substr(host.find(':') + 1)));
    http::request<http::string_body> request(method, address.substr(7 + host.size()), 11, form);
    request.set(http::field::host, host);
    // Sets the length of the form in the header, so it comes after the body is in place.
    request.prepare_payload();
    http::write(socket, request);
    boost::beast::flat_buffer buffer;
    http::response<http::string_body> page;
    http::read(socket, buffer, page);
    return page.body();
}

struct PageServerTest : FreshProgram {
    std::string see(const std::string& address, http::verb method = http::verb::get,
                    const std::string& form = "") {
        std::string page;
        std::atomic<bool> isSeen = false;
        // The request blocks its thread until the answer is there, and the answer needs the main
        // queue. Both on one thread would wait for each other forever. The flag is set after the
        // page, so the loop ends only when the page is complete.
        std::thread browser([&] {
            page = browse(address, method, form);
            isSeen = true;
        });
        while (!isSeen) mainQueue().advance(0.02);
        browser.join();
        return page;
    }
};

TEST_F(PageServerTest, APersonAnswersOnceInTheirOwnBrowser) {
    World world;
    PageServer server(world);
    std::vector<PaymentPages::Choice> answers;
    const std::string path = world.backend.pages.open(
        {.company = "PayPal", .question = "Pay $5 <now>?", .answered = [&](auto choice) {
             answers.push_back(choice);
         }});
    const std::string address = server.addressInBrowser(*URL::parse(world.backend.address + path));
    // The "<" of the question is escaped, so a browser shows it as text instead of reading a tag.
    EXPECT_NE(see(address).find("Pay $5 &lt;now>?"), std::string::npos);
    // The same form is sent twice, as after a second click, and the answer must be reported once.
    for (int i = 0; i < 2; ++i) see(address, http::verb::post, "choice=agree");
    EXPECT_EQ(answers, std::vector{PaymentPages::Choice::agree});
    // The server shows payment pages only. Another address of the backend gets a page that says
    // so.
    const std::string backend = server.addressInBrowser(*URL::parse(world.backend.address + "/v1/graphql"));
    EXPECT_NE(see(backend).find("Nobody has written this page"), std::string::npos);
}

// Whoever waits for an answer hears at once that none will come.
TEST_F(PageServerTest, WhereNothingOpensPagesNobodyIsToldThatOneIsOpen) {
    World world;
    PageServer server(world);
    // Copied into a string, because setenv may make the pointer from getenv invalid.
    const std::string programs = std::getenv("PATH");
    // No program can be found now, so nothing can open a browser. The old value is put back before
    // the result is checked.
    setenv("PATH", "/nowhere", true);
    const bool isOpen = server.open(*URL::parse(world.backend.address + "/pay/5"));
    setenv("PATH", programs.c_str(), true);
    EXPECT_FALSE(isOpen);
}

}  // namespace

}  // namespace standin
