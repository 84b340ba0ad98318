/*
 * Checks that records become JSON and come back. Each record lists its members in Fields, and this
 * list alone decides the names and their order in the text. Reading starts from a default record
 * and replaces what the text names, while errors are thrown as FormatError.
 */
#include "engine/values/Json.h"

#include "engine/values/Text.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct Item {
    int itemId = 0;
    std::vector<std::string> tags;

    bool operator==(const Item&) const = default;

    using Fields = JsonFields<&Item::itemId, &Item::tags>;
};

struct Request {
    std::string userToken;

    bool operator==(const Request&) const = default;

    using Fields = JsonFields<&Request::userToken>;
};

// The fields of the base come first in the list and the own ones are appended, so userToken leads
// the text.
struct Offer : Request {
    bool isPrivate = true;
    std::optional<std::string> roomId;
    std::vector<Item> items;
    std::optional<Item> previous;
    double price = 2.5;

    bool operator==(const Offer&) const = default;

    using Fields = Request::Fields::And<&Offer::isPrivate, &Offer::roomId, &Offer::items, &Offer::previous,
        &Offer::price>;
};

struct Nothing {
    using Fields = JsonFields<>;
};

TEST(JsonTest, RecordsAreWrittenInTheOrderOfTheirFields) {
    Offer offer;
    // The last byte is no valid UTF-8 and comes out as the replacement character.
    offer.userToken = "a \"ü\"\n\xFF";
    offer.items = {{7, {"x", "y"}}, {}};
    // An empty optional string is written as "", but an empty optional record as null.
    EXPECT_EQ(ToJson(offer), R"({"userToken":"a \"ü\"\n�","isPrivate":true,"roomId":"",)"
                             R"("items":[{"itemId":7,"tags":["x","y"]},{"itemId":0,"tags":[]}],)"
                             R"("previous":null,"price":2.5})");
    EXPECT_EQ(ToJson(Nothing()), "{}");
}

TEST(JsonTest, ReadingKeepsWhatTheTextDoesNotName) {
    // Empty text means no record, while a single blank is refused below.
    EXPECT_EQ(FromJson<Offer>(""), std::nullopt);
    EXPECT_EQ(FromJson<Offer>("{}"), Offer());
    // null keeps the default, even for a list, and an unknown name is skipped with all it
    // contains: the inner price does not reach the offer.
    EXPECT_EQ(FromJson<Offer>(R"({"isPrivate": null, "items": null, "unknown": {"price": 1}})"), Offer());

    Offer offer;
    offer.userToken = "ü";
    offer.isPrivate = false;
    // Set on purpose: an empty optional would be written as "" and could not come back as nullopt.
    offer.roomId = "";
    offer.items = {{7, {"x"}}, {}};
    offer.previous = {{-2147483648, {}}};
    offer.price = 3;
    EXPECT_EQ(FromJson<Offer>(ToJson(offer)), offer);
}

TEST(JsonTest, WhatIsNoRecordOrDoesNotFitIsRefused) {
    // 2147483648 is one more than an int can hold.
    for (const char* text : {"<html>", " ", "{", "{} {}", "[]", "null", "7", R"({"isPrivate": 1})",
             R"({"userToken": 5})", R"({"items": {}})", R"({"items": [{"itemId": 2147483648}]})",
             R"({"items": [{"itemId": 1.5}]})", R"({"price": 1e999})", R"({"previous": []})"})
        EXPECT_THROW((void)FromJson<Offer>(text), FormatError) << text;

    // The text breaks off inside a string. The message must not quote it, as it may hold private
    // data.
    try {
        (void)FromJson<Offer>(R"({"userToken": "secret)");
        FAIL();
    } catch (const FormatError& error) {
        EXPECT_FALSE(Contains(error.what(), "secret"));
    }
}

}
}
