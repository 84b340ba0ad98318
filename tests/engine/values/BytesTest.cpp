/*
 * Checks Base64 in both directions, including blanks and malformed text.
 */
#include "engine/values/Bytes.h"

#include "engine/core/Error.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Bytes, AreEncodedAndDecodedAsBase64) {
    // One, two and three bytes give the three kinds of padding.
    for (const auto& [plain, encoded] : std::vector<std::pair<std::string, std::string>>{
             {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\xfd", "//79"}}) {
        EXPECT_EQ(ToBase64(BytesOf(plain)), encoded);
        EXPECT_EQ(TextOf(FromBase64(encoded)), plain);
    }
    EXPECT_EQ(TextOf(FromBase64("Zm\r\n9v ")), "foo");
}

TEST(Bytes, AreNotDecodedFromInvalidBase64) {
    // Wrong padding, text behind padding, foreign characters and the URL alphabet are all refused.
    for (const char* text : {"Zg", "Zg=", "Z===", "====", "Z=g=", "Zg==Zg==", "Zm9*", "Zm-_", "Zm9v----"})
        EXPECT_THROW((void)FromBase64(text), FormatError) << text;
}
