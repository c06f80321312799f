#include "Platform/Values/JWT.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/Encoding.hpp"

using namespace platform;

TEST(JWTTest, ReadsClaims) {
    auto token = [](std::string_view claims) { return "e30." + base64URLEncoded(bytesOf(claims)) + ".c2ln"; };
    restartProcess();
    mainQueue().useTestClock(1000);
    auto jwt = JWT::decode(token(R"({"sub":"auth|7","exp":1060,"claims":{"x-user":"é?>"}})"));
    ASSERT_TRUE(jwt);
    EXPECT_EQ(jwt->subject(), "auth|7");
    EXPECT_EQ(jwt->claims["claims"]["x-user"].string(), "é?>");
    EXPECT_FALSE(jwt->isExpired());
    mainQueue().advance(60);
    EXPECT_TRUE(jwt->isExpired());
    EXPECT_FALSE(JWT::decode(token("{}"))->isExpired());
    for (const std::string& bad : {std::string(), std::string("a.b"), std::string("a.!!.c"), token("[]"),
                                   token("{"), token("{}") + ".more"}) {
        EXPECT_FALSE(JWT::decode(bad)) << bad;
    }
    restartProcess();
}
