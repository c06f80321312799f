#include "Platform/Values/URL.hpp"

#include <gtest/gtest.h>

using namespace platform;

TEST(URLTest, TakesAddressesApart) {
    URL url = *URL::parse("HTTPS://Example.com/a%20b/c/?code=1+1%20x&code=2&bare&empty=&%C3%A9=%26#top");
    EXPECT_EQ(url.scheme(), "https");
    EXPECT_EQ(url.host(), "example.com");
    EXPECT_EQ(url.port(), 443);
    EXPECT_EQ(url.path(), "/a b/c");
    EXPECT_EQ(url.pathComponents(), (std::vector<std::string>{"a b", "c"}));
    EXPECT_EQ(url.query("code"), "1+1 x");
    EXPECT_EQ(url.query("bare"), std::nullopt);
    EXPECT_EQ(url.query("empty"), "");
    EXPECT_EQ(url.query("é"), "&");
    EXPECT_EQ(url.query("missing"), std::nullopt);
    for (const char* text : {"", "no address", "/path", "https://a b/", "https://host:port/",
                             "https://host:99999/", "https://host:0/", "https://x/%zz", "https://x/%4",
                             "https://a%2Eexample/", "https://[::1/", "1a:b", ":b", "https://x/é"}) {
        EXPECT_FALSE(URL::parse(text)) << text;
    }
}

TEST(URLTest, ReadsWhatSeldomStandsInAnAddress) {
    struct Case {
        const char *text, *host;
        int port;
        const char* path;
        size_t queryItems;
    };
    for (auto& each : std::vector<Case>{{"https://a.example?#", "a.example", 443, "", 0},
                                        {"https://a.example/?#x=1", "a.example", 443, "/", 0},
                                        {"wss://[::1]:8443//b//?&&=&=1&x[]=2", "[::1]", 8443, "//b/", 3},
                                        {"http://u:p@a.example:?x=a=b", "a.example", 80, "", 1},
                                        {"app:?code=1", "", 0, "", 1},
                                        {"app:", "", 0, "", 0},
                                        {"mailto:ann@a.example", "", 0, "ann@a.example", 0}}) {
        auto url = URL::parse(each.text);
        ASSERT_TRUE(url) << each.text;
        EXPECT_EQ(url->host(), each.host) << each.text;
        EXPECT_EQ(url->port(), each.port) << each.text;
        EXPECT_EQ(url->path(), each.path) << each.text;
        EXPECT_EQ(url->query().size(), each.queryItems) << each.text;
        EXPECT_EQ(url->withQuery({{"x", "1"}}).query("x"), "1") << each.text;
    }
}

TEST(URLTest, BuildsWhatItReads) {
    URL url = URL::https("example.com", "/refer a friend", {{"code", "a+b&c=d é"}, {"empty", ""}});
    EXPECT_EQ(url.toString(), "https://example.com/refer%20a%20friend?code=a%2Bb%26c%3Dd%20%C3%A9&empty=");
    EXPECT_EQ(url.query("code"), "a+b&c=d é");
    EXPECT_EQ(URL::parse(url.toString()), url);
    EXPECT_EQ(url.withQuery({{"x", "1"}}).toString(), "https://example.com/refer%20a%20friend?x=1");
}

TEST(URLTest, KnowsWhatIsSafe) {
    EXPECT_TRUE(URL::parse("https://example.com/page?x=1")->isSafeToOpen());
    for (const char* text : {"http://example.com", "file:///etc/passwd", "javascript:alert(1)", "https:/path",
                             "https://example.com@evil.example", "https://"}) {
        auto url = URL::parse(text);
        EXPECT_FALSE(url && url->isSafeToOpen()) << text;
    }
    URL url = *URL::parse("https://example.com/done");
    EXPECT_TRUE(url.hasSameOrigin(*URL::parse("https://EXAMPLE.com:443/")));
    EXPECT_FALSE(url.hasSameOrigin(*URL::parse("https://example.com:8443/done")));
    EXPECT_FALSE(url.hasSameOrigin(*URL::parse("https://example.com.evil.example/done")));
    EXPECT_EQ(URL::parse("https://u:secret@host:1/path?token=1#x")->toLogString(), "https://host:1/path");
    EXPECT_EQ(URL::parse("mailto:ann@example.com")->toLogString(), "mailto:");
}
