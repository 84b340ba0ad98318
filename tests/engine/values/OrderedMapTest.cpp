/*
 * Exercises a map that finds its entries by key and is walked in the order in which the keys were
 * added. Equality takes that order into account, so a comparison with a literal map checks
 * contents and order in one step. Maps of numbers cover the basic calls, and one of unique
 * pointers shows that values need not be copyable.
 */
#include "engine/values/OrderedMap.h"

#include <gtest/gtest.h>
#include <memory>

namespace Engine {
namespace {

using Numbers = OrderedMap<std::string, int>;

// A map may hold the very type that it is a part of.
struct Folder {
    OrderedMap<std::string, Folder> Children;
};

TEST(OrderedMapTest, IsIteratedInOrderOfInsertion) {
    Numbers map{{"z", 1}, {"a", 2}, {"m", 3}};
    // Setting a key that is present replaces its value in place, so "z" stays first.
    map.Set("z", 10);
    // The missing key is added at the end with 0, which the increment turns into 1.
    map["b"]++;
    EXPECT_EQ(map.Keys(), (std::vector<std::string>{"z", "a", "m", "b"}));
    EXPECT_EQ(map.Values(), (std::vector<int>{10, 2, 3, 1}));

    // What is removed and added again goes to the end.
    EXPECT_TRUE(map.Remove("a"));
    EXPECT_FALSE(map.Remove("a"));
    map.Add("a", 5);
    EXPECT_EQ(map, (Numbers{{"z", 10}, {"m", 3}, {"b", 1}, {"a", 5}}));
    EXPECT_NE(map, (Numbers{{"m", 3}, {"z", 10}, {"b", 1}, {"a", 5}}));
}

TEST(OrderedMapTest, KeysAreUniqueAndMissingOnesAreReported) {
    Numbers map{{"a", 1}};
    EXPECT_FALSE(map.TryAdd("a", 2));
    EXPECT_THROW(map.Add("a", 2), ArgumentError);
    EXPECT_EQ(map.At("a"), 1);
    EXPECT_EQ(map.Find("b"), nullptr);
    EXPECT_EQ(map.ValueOr("b", 7), 7);
    try {
        map.At("b");
        FAIL();
    } catch (const KeyNotFoundError& error) {
        EXPECT_STREQ(error.what(), "The given key 'b' was not present in the dictionary.");
    }
}

TEST(OrderedMapTest, CopiesAndMovedMapsAreIndependent) {
    Numbers map{{"a", 1}, {"b", 2}};
    Numbers copy = map;
    Numbers moved = std::move(map);
    copy.Remove("a");
    copy.Set("b", 3);
    moved.Set("a", 4);
    EXPECT_EQ(copy, (Numbers{{"b", 3}}));
    EXPECT_EQ(moved, (Numbers{{"a", 4}, {"b", 2}}));
    copy = moved;
    EXPECT_EQ(copy.At("b"), 2);
}

TEST(OrderedMapTest, EntriesAreRemovedByKey) {
    OrderedMap<int, std::unique_ptr<int>> map;
    for (int i = 0; i < 6; i++)
        map.Add(i, std::make_unique<int>(i * i));
    int& held = *map.At(5);
    // The key may refer into the very entry that goes, so Remove must not read it after
    // overwriting that entry.
    map.Remove(map.begin()->first);
    EXPECT_EQ(*map.Take(2).value(), 4);
    EXPECT_EQ(map.Keys(), (std::vector<int>{1, 3, 4, 5}));
    EXPECT_EQ(&held, map.At(5).get());

    Folder root;
    root.Children["a"].Children["b"];
    EXPECT_TRUE(root.Children.At("a").Children.Contains("b"));
}

}
}
