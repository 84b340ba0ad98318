/*
 * Checks that a URI stored as text is parsed only when it is converted, and how a query string is
 * split into names and values.
 */
#include "foundation/values/SerializedValues.h"
#include "foundation/values/UriExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using namespace Quenlow::Zimbary::Gameplay::Utils;
using testing::ElementsAre;
using testing::Pair;

std::optional<Engine::Uri> Convert(const char* text) {
    // The conversion to an optional URI happens in this return, so malformed text throws here.
    return SerializedUri{text};
}

TEST(SerializedUri, IsReadWhenItIsUsed) {
    EXPECT_EQ(Convert(" \t"), std::nullopt);
    EXPECT_EQ(Convert("https://host/path")->Host(), "host");
    EXPECT_THROW((void)Convert("http://"), Engine::FormatError);
    EXPECT_TRUE(SerializedUri::ValidateUri(""));
    EXPECT_TRUE(SerializedUri::ValidateUri("https://host/path"));
    EXPECT_FALSE(SerializedUri::ValidateUri("http://"));
}

TEST(ParseQueryString, DecodesNothingAndLetsTheLastValueCount) {
    const auto parse = [](const char* uri) {
        return Extensions::UriExtensions::ParseQueryString(Engine::Uri(uri));
    };
    // Each part is split at its first "=", so b keeps "x=y". The fragment after "#" is dropped.
    EXPECT_THAT(parse("game://host/path?a=1&b=x=y&a=3&c&d=%20E#f"),
        ElementsAre(Pair("a", "3"), Pair("b", "x=y"), Pair("c", ""), Pair("d", "%20E")));
    // An absent query still yields one entry, with an empty name and value.
    EXPECT_THAT(parse("game://host/path"), ElementsAre(Pair("", "")));
    EXPECT_THAT(parse("game://host?a=1&?b=2"), ElementsAre(Pair("a", "1"), Pair("?b", "2")));
}

}
