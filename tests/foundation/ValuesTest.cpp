/*
 * Checks three small value helpers: numbers kept as bytes, a collection with one object per class,
 * and a comparer that hashes and compares by a derived value. The converter writes at an index of
 * a given buffer and reads by moving a view forward. Price and Icon differ only in their class,
 * which is what the collection goes by.
 */
#include "foundation/values/LensEqualityComparer.h"
#include "foundation/values/NonAllocatingBigEndianConverter.h"
#include "foundation/values/TypeIndexedCollection.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <unordered_set>

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils;
using testing::ElementsAre;

TEST(BigEndianConverterTest, NumbersAreWrittenInPlace) {
    Bytes bytes(6, 0xAA);
    EXPECT_TRUE(NonAllocatingBigEndianConverter::TryWriteBytes(1.0f, bytes, 2));
    EXPECT_THAT(bytes, ElementsAre(0xAA, 0xAA, 0x3F, 0x80, 0, 0));
    EXPECT_TRUE(NonAllocatingBigEndianConverter::TryWriteBytes(-2, bytes, 0));
    EXPECT_THAT(bytes, ElementsAre(0xFF, 0xFF, 0xFF, 0xFE, 0, 0));

    const Bytes before = bytes;
    // An int takes 4 of the 6 bytes, so 2 is the last index that fits. A refused write must leave
    // the buffer as it was.
    for (const int index : {3, 6, 7, -1})
        EXPECT_THROW(
            NonAllocatingBigEndianConverter::TryWriteBytes(1, bytes, index), ArgumentOutOfRangeError);
    EXPECT_EQ(bytes, before);
}

TEST(BigEndianConverterTest, NumbersAreReadOneAfterAnother) {
    const Bytes bytes = {0x3F, 0x80, 0, 0, 0, 0, 0, 1, 0, 0, 0x80, 0x3F, 1, 2, 3};
    ByteView stream = bytes;
    EXPECT_EQ(NonAllocatingBigEndianConverter::ReadFloat(stream), 1.0f);
    // Read as little-endian, 0 0 0 1 has its 1 in the highest byte, which makes 2^24 = 16777216.
    EXPECT_EQ(NonAllocatingBigEndianConverter::ReadInt(stream, std::endian::little), 16777216);
    EXPECT_EQ(NonAllocatingBigEndianConverter::ReadFloat(stream, std::endian::little), 1.0f);
    // Only 3 bytes are left. The read throws, but still uses them up.
    EXPECT_THROW(NonAllocatingBigEndianConverter::ReadInt(stream), FormatError);
    EXPECT_TRUE(stream.empty());
}

namespace {

struct Note : Counted {
    explicit Note(int number)
        : Number(number) {}

    int Number;
};

struct Price : Note {
    using Note::Note;
};

struct Icon : Note {
    using Note::Note;
};

}

TEST(TypeIndexedCollectionTest, HoldsTheLatestValueOfEachClass) {
    TypeIndexedCollection<Note> notes;
    notes.AddRange(std::vector<Ref<Note>>{Make<Price>(1), Make<Icon>(2), Make<Price>(3)});
    EXPECT_EQ(notes.Get<Price>()->Number, 3);
    // Price(3) takes the place of Price(1), so it stays ahead of Icon.
    EXPECT_THAT(notes.Values(), ElementsAre(Ref<Note>(notes.Get<Price>()), Ref<Note>(notes.Get<Icon>())));
    // The exact class counts: a stored Price is not found as a Note.
    EXPECT_FALSE(notes.TryGet<Note>());
    EXPECT_THROW(notes.Get<Note>(), KeyNotFoundError);
    notes.Clear();
    EXPECT_FALSE(notes.TryGet<Icon>());
}

TEST(LensEqualityComparerTest, TextsOfTheSameLengthAreEqual) {
    using ByLength = LensEqualityComparer<std::string, std::size_t>;
    const ByLength byLength([](const std::string& text) { return text.size(); });
    std::unordered_set<std::string, ByLength, ByLength> texts(8, byLength, byLength);
    for (const char* text : {"one", "two", "three"})
        texts.insert(text);
    // "one" and "two" both have length 3, so the second is not inserted; "three" has 5.
    EXPECT_EQ(texts.size(), 2u);
}
