/*
 * Checks the functions for UTF-8 text: conversion, case, trimming and splitting, reading of
 * numbers and sorting. Positions and lengths are counted in UTF-16 units, although the strings
 * hold UTF-8 bytes. Bad positions throw, whereas malformed bytes are replaced and unreadable
 * numbers give an empty optional.
 */
#include "engine/values/Text.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(TextTest, LengthsCountUtf16Units) {
    // The units are 1 for a, 1 for é, 2 for the emoji and 1 for b, so 5 in all, though UTF-8 needs
    // 8 bytes.
    const std::string text = "aé😂b";
    EXPECT_EQ(LengthInUtf16(text), 5u);
    EXPECT_EQ(SubstringInUtf16(text, 1, 3), "é😂");
    EXPECT_EQ(SubstringInUtf16(text, 5), "");
    // Unit 3 is the second half of the emoji. Half a pair has no UTF-8 form, so it becomes U+FFFD.
    EXPECT_EQ(SubstringInUtf16(text, 3), "\uFFFDb");
    EXPECT_THROW(SubstringInUtf16(text, 6), ArgumentOutOfRangeError);
    // The count is not clipped: 4 + 2 goes beyond 5.
    EXPECT_THROW(SubstringInUtf16(text, 4, 2), ArgumentOutOfRangeError);
    EXPECT_EQ(ToUtf16(text), u"aé😂b");
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    EXPECT_EQ(ToUtf8(ToUtf32(text)), text);
}

TEST(TextTest, InvalidBytesAreReplaced) {
    struct Case {
        std::string_view Bytes;
        std::u32string_view Characters;
    };

    // A sequence that began correctly and was cut off gives one replacement in total. Where the
    // second byte already rules out a character, each byte is replaced by itself, so ED A0 80
    // gives three.
    const Case cases[] = {
        {"a\x80z", U"a\uFFFDz"},
        {"\xC0\xAF", U"\uFFFD\uFFFD"},                     // longer than necessary
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},           // half a surrogate pair
        {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"}, // beyond the last character
        {"\xF0\x9F\x98", U"\uFFFD"},                       // cut off
        {"\xF0\x9Fz", U"\uFFFDz"},
        {"\xFF", U"\uFFFD"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(ToUtf32(c.Bytes), c.Characters);
}

TEST(TextTest, CaseFollowsUnicodeAndNoCountry) {
    EXPECT_EQ(ToLower("ÀÉ ПРИВЕТ Iİ 1"), "àé привет iİ 1");
    EXPECT_EQ(ToUpper("àé straße ıi"), "ÀÉ STRAßE ıI");
    EXPECT_TRUE(EqualsIgnoringCase("Éa", "éA"));
    EXPECT_FALSE(EqualsIgnoringCase("a", "ab"));
}

TEST(TextTest, TextIsTrimmedSplitAndJoined) {
    EXPECT_EQ(Trim(" \t\u00A0a b\u3000\n"), "a b");
    EXPECT_EQ(TrimStart(" a "), "a ");
    EXPECT_EQ(TrimEnd(" a "), " a");
    EXPECT_TRUE(IsBlank(" \u2003 "));
    // Inserted text is not searched again, or replacing X by XX would not end.
    EXPECT_EQ(ReplaceAll("aXaXX", "X", "XX"), "aXXaXXXX");

    using Parts = std::vector<std::string>;
    EXPECT_EQ(Split("a,,b,", ","), (Parts{"a", "", "b", ""}));
    EXPECT_EQ(Split("a,,b,", ",", EmptyParts::Remove), (Parts{"a", "b"}));
    EXPECT_EQ(Split("", ","), (Parts{""}));
    EXPECT_EQ(Split("a<br>b", "<br>"), (Parts{"a", "b"}));
    EXPECT_EQ(Join(", ", std::vector{1, 2, 3}), "1, 2, 3");
}

TEST(TextTest, NumbersAreReadWhole) {
    EXPECT_EQ(TryParse<int>(" +42 "), 42);
    EXPECT_EQ(TryParse<int>("-42"), -42);
    for (const char* text : {"", " ", "+", "+-4", "4 2", "42a", "4.0", "2147483648"})
        EXPECT_EQ(TryParse<int>(text), std::nullopt) << text;

    EXPECT_EQ(TryParse<float>("-1.5e3"), -1500);
    EXPECT_EQ(TryParse<float>(".5"), 0.5f);
    // The first value rounds to the smallest float above zero. The next is too small and gives 0,
    // but one that is too large is refused.
    EXPECT_EQ(TryParse<float>("1E-45"), std::numeric_limits<float>::denorm_min());
    EXPECT_EQ(TryParse<float>("1e-50"), 0);
    EXPECT_EQ(TryParse<float>("1e50"), std::nullopt);
    EXPECT_EQ(TryParse<double>("-Infinity"), -std::numeric_limits<double>::infinity());
    for (const char* text : {"", "1,5", "inf", "0x10", "1.5f", "1e", "--1"})
        EXPECT_EQ(TryParse<double>(text), std::nullopt) << text;

    EXPECT_EQ(TryParse<bool>("TRUE"), true);
    // Hexadecimal digits give the bits of the number, so eight of them may set the sign. Nine do
    // not fit.
    EXPECT_EQ(TryParseHex<int>("FFFFFFFF"), -1);
    EXPECT_EQ(TryParseHex<int>("1FFFFFFFF"), std::nullopt);
    EXPECT_THROW(Parse<int>("x"), FormatError);
}

TEST(TextTest, AccentsAndCapitalsCountLastWhenNamesAreSorted) {
    const std::vector<std::string> ordered = {
        "", "2 eggs", "Ana", "Ändern", "anders", "coté", "côte", "Cote d", "élan", "Zoe"};
    // Sorting starts from the reverse order, so that it has to move the texts.
    std::vector<std::string> texts(ordered.rbegin(), ordered.rend());
    std::ranges::sort(texts, [](const auto& a, const auto& b) { return Collate(a, b, "en") < 0; });
    EXPECT_EQ(texts, ordered);
    EXPECT_TRUE(Collate("ana", "Ana", "en") < 0);
    EXPECT_TRUE(Collate("Ana", "Ana", "en") == 0);
    EXPECT_TRUE(Collate("Çağla", "Cem", "en") < 0);
    // Turkish has ç as a letter of its own after c. In English the accent counts last, and a comes
    // before e.
    EXPECT_TRUE(Collate("Çağla", "Cem", "tr") > 0);
}

}
}
