/*
 * Checks how values become text, alone through ToText and inside a pattern through Format. A
 * placeholder names an argument by index, optionally with a width and a code, and the code then
 * decides as it does for ToText. Many cases fix edge values: signs, rounding, exponents and the
 * limits of the number types.
 */
#include "engine/values/Format.h"

#include "engine/core/Error.h"

#include <gtest/gtest.h>
#include <limits>
#include <memory>
#include <optional>

namespace Sample {

enum class Mood { Calm, Angry };

// The virtual destructor makes the type polymorphic, so a pointer to it can be asked for the real
// type of its object.
struct Step {
    virtual ~Step() = default;
};

struct LoadStep : Step {};

// A type with its own ToString is formatted by it and receives the code from the placeholder.
struct Clock {
    std::string ToString(std::string_view code) const { return "12:00" + std::string(code); }
};

}

namespace Engine {
namespace {

TEST(FormatTest, PlaceholdersTakeTheirValues) {
    EXPECT_EQ(Format("Hello {0}, {1} {{x}} {0}!", "you", 5), "Hello you, 5 {x} you!");
    // A positive width aligns to the right and a negative one to the left. A width that is too
    // small does not cut the text.
    EXPECT_EQ(Format("[{0,5:F1}|{1,-4}|{1, 2}]", 2.25f, "abc"), "[  2.3|abc |abc]");
    // Width counts as players see it, not in bytes.
    EXPECT_EQ(Format("{0,4}", "äö"), "  äö");
    EXPECT_EQ(Format("{{{0}}}", 1), "{1}");
    EXPECT_EQ(Format("{0:D2}:{1:D2} {2:X4}", 1, 30, 0xab), "01:30 00AB");
}

TEST(FormatTest, BadFormatsAreRefused) {
    // The last pattern is refused only because the argument is a double: D is for integers. The
    // long numbers exceed the range of an index and of a width.
    for (const char* format : {"{", "}", "{}", "{a}", "{0", "{0,}", "{0:F2", "{1}", "{-1}", "a } b", "{0:{}",
             "{99999999999}", "{0,99999999999}", "{0:Q}", "{0:D2}"})
        EXPECT_THROW(Format(format, 1.5), FormatError) << format;
}

TEST(FormatTest, NumbersFollowTheirCodes) {
    struct Case {
        double Value;
        const char* Code;
        const char* Text;
    };

    // Without a code, the shortest digits that read back as the same double are written. Rounding
    // works on those digits too and takes halves away from zero: 1.005 is stored slightly lower
    // but becomes 1.01. A result of zero loses its minus sign.
    const Case cases[] = {
        {0, "", "0"},
        {-0.0, "", "0"},
        {1.5, "", "1.5"},
        {0.1 + 0.2, "", "0.30000000000000004"},
        {0.0001, "", "0.0001"},
        {0.00001, "", "1E-05"},
        {1e14, "", "100000000000000"},
        {1.25e15, "", "1.25E+15"},
        {-1234567.891, "G3", "-1.23E+06"},
        {std::numeric_limits<double>::infinity(), "F2", "Infinity"},
        {1.005, "F2", "1.01"},
        {2.5, "F0", "3"},
        {0.999, "F2", "1.00"},
        {-0.001, "F2", "0.00"},
        {0.0004, "F2", "0.00"},
        {1e20, "F0", "100000000000000000000"},
        {1234567.5, "N0", "1,234,568"},
        {-999.999, "N2", "-1,000.00"},
        {0.125, "P1", "12.5 %"},
        {7, "00", "07"},
        {1234.5, "0.00", "1234.50"},
        {1234.567, "#,##0.#", "1,234.6"},
        {12, "#.##", "12"},
        {0.5, "#.##", ".5"},
        {0, "#", ""},
        {0.256, "0%", "26%"},
        {5, "0' kg'", "5 kg"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(ToText(c.Value, c.Code), c.Text) << c.Value << " " << c.Code;

    // A float uses its own shortest digits. Widened to double first, it would show 0.10000000149.
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(1e7f), "1E+07");
    EXPECT_EQ(ToText(std::numeric_limits<float>::denorm_min()), "1E-45");
}

TEST(FormatTest, IntegersFollowTheirCodes) {
    EXPECT_EQ(ToText(-5, "D2"), "-05");
    // Negative numbers are written in hexadecimal with the bits of their own type: eight digits
    // for an int, but FF for one byte, which is then filled up with zeros.
    EXPECT_EQ(ToText(-1, "x"), "ffffffff");
    EXPECT_EQ(ToText(std::int8_t(-1), "X4"), "00FF");
    // This value has no positive counterpart in its type, so its digits cannot be found by simply
    // negating it.
    EXPECT_EQ(ToText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808");
    EXPECT_EQ(ToText(std::numeric_limits<std::uint64_t>::max(), "N0"), "18,446,744,073,709,551,615");
    EXPECT_EQ(ToText(1000, "G"), "1000");
    EXPECT_EQ(ToText(7, "F1"), "7.0");
    EXPECT_EQ(ToText(7, "000"), "007");
}

TEST(FormatTest, EveryValueHasItsText) {
    EXPECT_EQ(ToText(true), "True");
    EXPECT_EQ(ToText(static_cast<const char*>(nullptr)), "");
    EXPECT_EQ(ToText(Sample::Mood::Angry), "Angry");
    EXPECT_EQ(ToText(Sample::Mood::Angry, "D"), "1");
    EXPECT_EQ(ToText(std::optional<int>()), "");
    EXPECT_EQ(ToText(Vector3(1, 2.5f, -3)), "(1.00, 2.50, -3.00)");
    EXPECT_EQ(Format("{0:T}", Sample::Clock()), "12:00T");
    const std::unique_ptr<Sample::Step> step = std::make_unique<Sample::LoadStep>();
    // The text names the object's real type, not the Step that the pointer is declared with.
    EXPECT_EQ(Format("Failed executing {0}", step), "Failed executing Sample.LoadStep");
    EXPECT_EQ(FormatList("{1}, {0}", std::vector<int>{1, 2}), "2, 1");
    EXPECT_EQ(ToText(FormatError("Bad.")), "Engine.FormatError: Bad.");
}

}
}
