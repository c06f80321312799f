/*
 * Checks that JWT::decode reads the claims from the middle of three parts. The lifetime is exp
 * minus iat, 1060 - 1000 = 60, and is empty without iat.
 */
#include "Platform/Values/JWT.hpp"

#include <gtest/gtest.h>

#include "Platform/Values/Encoding.hpp"

using namespace platform;

TEST(JWTTest, ReadsClaims) {
    auto token = [](std::string_view claims) { return "e30." + base64URLEncoded(bytesOf(claims)) + ".c2ln"; };
    auto jwt = JWT::decode(token(R"({"sub":"auth|7","iat":1000,"exp":1060,"claims":{"x-user":"é?>"}})"));
    ASSERT_TRUE(jwt);
    EXPECT_EQ(jwt->subject(), "auth|7");
    EXPECT_EQ(jwt->claims["claims"]["x-user"].string(), "é?>");
    EXPECT_EQ(jwt->expiresAt(), Date::since1970(1060));
    EXPECT_EQ(jwt->lifetime(), 60);
    EXPECT_EQ(JWT::decode(token(R"({"exp":1060})"))->lifetime(), std::nullopt);
    // Wrong numbers of parts, bad base64url and claims that aren't a whole object are refused.
    for (const std::string& bad : {std::string(), std::string("a.b"), std::string("a.!!.c"), token("[]"),
                                   token("{"), token("{}") + ".more"}) {
        EXPECT_FALSE(JWT::decode(bad)) << bad;
    }
}
