/*
 * Checks how an address is split into its parts, which texts are refused and how a new path is put
 * on the same server. Scheme and host are given in lower case, while the address as a whole keeps
 * its spelling apart from surrounding blanks.
 */
#include "engine/values/Uri.h"

#include "engine/core/Error.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Uri, IsSplitIntoItsParts) {
    const Uri full(" HTTPS://user@Example.org:8443/A/b?c=d?&e=%20#f ");
    EXPECT_EQ(full.Scheme(), "https");
    EXPECT_EQ(full.Host(), "example.org");
    EXPECT_EQ(full.Port(), 8443);
    EXPECT_EQ(full.Path(), "/A/b");
    // The query ends at the #, so a second question mark belongs to it, and %20 is not decoded.
    EXPECT_EQ(full.Query(), "?c=d?&e=%20");
    EXPECT_EQ(full.Fragment(), "#f");
    EXPECT_EQ(full.ToString(), "HTTPS://user@Example.org:8443/A/b?c=d?&e=%20#f");

    const Uri bare("own-scheme://host?x");
    EXPECT_EQ(bare.Scheme(), "own-scheme");
    EXPECT_EQ(bare.Port(), std::nullopt);
    // An absolute address without a path has the root as its path.
    EXPECT_EQ(bare.Path(), "/");

    const Uri numeric("http://[::1]:80");
    EXPECT_EQ(numeric.Host(), "[::1]");
    EXPECT_EQ(numeric.Port(), 80);

    // The colon comes after a slash, so it does not end a scheme and the address is relative.
    const Uri relative("v1/a:b?c");
    EXPECT_FALSE(relative.IsAbsolute());
    EXPECT_EQ(relative.Path(), "v1/a:b");
    EXPECT_EQ(relative.Query(), "?c");
}

TEST(Uri, RefusesInvalidAddresses) {
    for (const char* text : {"http://", "https:", "://host", "no scheme: at all", "http://host:port",
             "http://host:99999", "http://[::1", "http://a b/", "line\nbreak"})
        EXPECT_THROW((void)Uri(text), FormatError) << text;
}

TEST(Uri, LeadsToAnotherPathOnTheSameServer) {
    // The result is built from the lower-case scheme and host. The port stays, but query and
    // fragment are dropped.
    EXPECT_EQ(Uri("HTTPS://Example.org:8443/a/b?c#d").WithPath("/lobby").ToString(),
        "https://example.org:8443/lobby");
    EXPECT_EQ(Uri("http://[::1]").WithPath("/lobby").ToString(), "http://[::1]/lobby");
}
