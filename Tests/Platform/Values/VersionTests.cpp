#include "Platform/Values/Version.hpp"

#include <gtest/gtest.h>

#include <vector>

using namespace platform;

TEST(VersionTest, SemanticVersionsHavePrecedence) {
    const std::vector<const char*> ascending = {
        "0.9",         "1.0.0-alpha",  "1.0.0-alpha.1", "1.0.0-alpha.beta",
        "1.0.0-beta",  "1.0.0-beta.2", "1.0.0-beta.11", "1",
        "1.0.1",       "1.9",          "1.10",          "2-rc",
        "2.0.0+build7"};
    for (size_t i = 0; i < ascending.size(); ++i) {
        for (size_t j = 0; j < ascending.size(); ++j) {
            EXPECT_EQ(*SemanticVersion::parse(ascending[i]) <=> *SemanticVersion::parse(ascending[j]),
                      i <=> j)
                << ascending[i] << " " << ascending[j];
        }
    }
    EXPECT_EQ(SemanticVersion::parse("2"), SemanticVersion::parse("2.0.0+other"));
    EXPECT_EQ(SemanticVersion::parse("2.1-rc.1+7")->toString(), "2.1.0-rc.1+7");
    for (const char* text :
         {"", "x", "1.x", "1.2.3.4", "1..2", "1.", "-1", "1-", "1+", "1.0 ", "99999999999999999999"}) {
        EXPECT_FALSE(SemanticVersion::parse(text)) << text;
    }
}

TEST(VersionTest, DottedNumbersSkipWhatIsNoNumber) {
    struct {
        const char *installed, *minimum;
        bool isLess;
    } cases[] = {
        {"1.2", "1.2.1", true},   {"1.2.0", "1.2", false}, {"1.10", "1.9", false},
        {"2.0.5", "2.x.1", true}, {"1..2", "1.2", false},  {"1.0", "", false},
        {"1.0", "+1.0.1", true},  {"1.0", "+-1.0", false}, {"1.0", "99999999999999999999.1", false},
        {"1.-1", "1", true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(isVersion(c.installed, c.minimum), c.isLess) << c.installed << " " << c.minimum;
}
