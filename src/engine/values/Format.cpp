/*
 * Writes numbers as text under a format code and fills the placeholders of format texts. Floats
 * and most integer codes go through Decimal, a string of digits with a point position, so rounding
 * and layout work on decimal digits and not on binary values. NumberText then chooses between a
 * standard code such as F2 and a pattern such as 0.0#. FormatReader goes through a format text
 * once, from front to back, and lets the function stored with each argument write its value.
 */
#include "engine/values/Format.h"

#include "engine/core/Error.h"
#include "engine/values/Text.h"

#include <charconv>
#include <fmt/format.h>
#include <optional>

namespace Engine {

namespace {

// Limits both the index and the width of a placeholder. ReadNumber checks it after each digit, so
// its int reaches at most 9,999,999 and cannot overflow.
constexpr int LargestWidth = 1'000'000;

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

[[noreturn]] void ThrowBadFormat() {
    throw FormatError("Input string was not in a correct format.");
}

[[noreturn]] void ThrowBadCode() {
    throw FormatError("Format specifier was invalid.");
}

// A number as its decimal digits: 0.DIGITS times ten to the power of Point. Zero has no digits.
struct Decimal {
    bool IsNegative = false;
    std::string Digits;
    int Point = 0;

    // Restores the form that the other methods expect, without zeros at either end. Trailing zeros
    // do not change the value, but each leading zero that goes moves the point: 0012300 with Point
    // 5 becomes 123 with Point 3.
    void Normalize() {
        Digits.erase(Digits.find_last_not_of('0') + 1);
        const std::size_t zeros = std::min(Digits.find_first_not_of('0'), Digits.size());
        Digits.erase(0, zeros);
        Point -= static_cast<int>(zeros);
        // Zero also loses its sign and its point here, so -0.001 under F2 gives 0.00 without a
        // minus.
        if (Digits.empty())
            *this = {};
    }

    // Rounds to this many digits; a 5 is rounded away from zero.
    void KeepDigits(int count) {
        if (count >= static_cast<int>(Digits.size()))
            return;
        // The count is 0 when the first digit lies just behind the last place to keep: 0.5 without
        // decimals still rounds up to 1. With a negative count, as for 0.05, the number is below
        // half a unit and becomes zero.
        const bool isRoundedUp = count >= 0 && Digits[static_cast<std::size_t>(count)] >= '5';
        Digits.resize(static_cast<std::size_t>(std::max(count, 0)));
        if (isRoundedUp) {
            // Nines at the end would turn into zeros by the carry, so they are dropped and the
            // digit before them is raised. If only nines were left, the number grows by a place:
            // 9.96 with one decimal keeps 99, which becomes the digit 1 with Point 2, that is 10.
            Digits.erase(Digits.find_last_not_of('9') + 1);
            if (Digits.empty()) {
                Digits = "1";
                Point++;
            } else {
                Digits.back()++;
            }
        }
        Normalize();
    }

    // Point is the number of digits before the decimal point, so 123.456 with two decimals keeps 3
    // + 2 digits and becomes 123.46. For numbers below 0.1 Point is negative, and the sum may be,
    // too.
    void KeepDecimals(int count) { KeepDigits(Point + count); }

    // The digit at a power of ten: 0 for the ones, -1 for the tenths.
    char DigitAt(int power) const {
        // For 123.45, with Point 3, the power 0 gives index 2 and the digit 3. Places outside the
        // digits read as 0, which gives the callers their filling zeros.
        const int index = Point - 1 - power;
        return index >= 0 && index < static_cast<int>(Digits.size()) ? Digits[static_cast<std::size_t>(index)]
                                                                     : '0';
    }
};

// The value must be finite, since the text of an infinity or NaN has no exponent to split off.
// FloatingText handles those first.
template <class Float>
Decimal DecimalOf(Float value) {
    // This gives a text such as "-1.2345e+10", with as few digits as possible.
    std::array<char, 64> buffer;
    // Without a precision this writes the shortest text that reads back as the same value. That is
    // at most 24 characters for a double, so the buffer suffices.
    const auto end =
        std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, std::chars_format::scientific);
    const std::string_view text(buffer.data(), end.ptr);
    const std::size_t exponent = text.find('e');
    Decimal decimal;
    decimal.IsNegative = text[0] == '-';
    for (const char c : text.substr(0, exponent)) {
        if (IsDigit(c))
            decimal.Digits += c;
    }
    // The text has one digit before its point and Decimal has none, hence the 1: -1.2345e+10
    // becomes the digits 12345 with Point 11.
    decimal.Point = Parse<int>(text.substr(exponent + 1)) + 1;
    decimal.Normalize();
    return decimal;
}

// Goes from the highest place down to the ones and fills up with zeros in front. A comma follows
// each power that is a multiple of three, except the ones: 1234567 gives 1,234,567.
std::string WholePart(const Decimal& decimal, int minimumDigits, bool isGrouped) {
    std::string text;
    for (int power = std::max(decimal.Point, minimumDigits) - 1; power >= 0; power--) {
        text += decimal.DigitAt(power);
        if (isGrouped && power > 0 && power % 3 == 0)
            text += ',';
    }
    return text;
}

// Does not round: digits beyond the given decimals are just left out, so callers round first.
// Missing decimals are written as zeros.
std::string Fixed(const Decimal& decimal, int decimals, bool isGrouped) {
    std::string text = (decimal.IsNegative ? "-" : "") + WholePart(decimal, 1, isGrouped);
    if (decimals > 0)
        text += '.';
    for (int i = 1; i <= decimals; i++)
        text += decimal.DigitAt(-i);
    return text;
}

// Writes the number plainly, or with an exponent if the number is very small or has more places than
// `maximumPlaces`.
std::string General(const Decimal& decimal, int maximumPlaces) {
    const int count = static_cast<int>(decimal.Digits.size());
    // Digits that reach down to the ones need no filling zeros, so such a number stays plain even
    // above the limit. With a limit of 7, the float 16777216 is written in full, but 10000000 has
    // one digit and Point 8 and becomes 1E+07. Zero has Point 0 and returns here, so there is a
    // first digit below.
    if (decimal.Point >= -3 && decimal.Point <= std::max(maximumPlaces, count))
        return Fixed(decimal, count - decimal.Point, false);

    std::string text = decimal.IsNegative ? "-" : "";
    text += decimal.Digits[0];
    if (count > 1)
        text += "." + decimal.Digits.substr(1);
    const int exponent = decimal.Point - 1;
    const std::string places = std::to_string(std::abs(exponent));
    return text + (exponent < 0 ? "E-" : "E+") + (places.size() < 2 ? "0" : "") + places;
}

// One piece of a pattern such as "#,##0.0#": a character to copy, or a place for a digit.
struct PatternPiece {
    enum class Kind { Literal, Digit, Point };
    Kind What;
    char Character;
};

// What ReadPattern finds in a pattern: the pieces in their order, and the totals that WithPattern
// must know before it writes the first digit.
struct Pattern {
    std::vector<PatternPiece> Pieces;
    int WholePlaces = 0;
    // Counted from the first 0 before the point, and a # after it counts as well: 1 for #,##0 but
    // 3 for 0##.
    int LeastWholeDigits = 0;
    int Decimals = 0;
    // The position of the last 0 after the point: 1 for 0.0# and 2 for 0.#0.
    int LeastDecimals = 0;
    bool IsGrouped = false;
    bool IsPercentage = false;
};

Pattern ReadPattern(std::string_view code) {
    using enum PatternPiece::Kind;
    Pattern pattern;
    bool isAfterPoint = false;
    for (std::size_t i = 0; i < code.size(); i++) {
        const char c = code[i];
        if (c == '0' || c == '#') {
            pattern.Pieces.push_back({Digit, c});
            if (isAfterPoint) {
                pattern.Decimals++;
                if (c == '0')
                    pattern.LeastDecimals = pattern.Decimals;
            } else {
                pattern.WholePlaces++;
                if (c == '0' || pattern.LeastWholeDigits > 0)
                    pattern.LeastWholeDigits++;
            }
        } else if (c == '.') {
            // Further points are dropped.
            if (!isAfterPoint)
                pattern.Pieces.push_back({Point, c});
            isAfterPoint = true;
        } else if (c == ',') {
            // A comma switches on grouping wherever it stands, and takes no place itself.
            pattern.IsGrouped = true;
        } else if (c == ';') {
            ThrowBadCode();
        } else if (c == '\'' || c == '"') {
            const std::size_t end = code.find(c, i + 1);
            if (end == std::string_view::npos)
                ThrowBadCode();
            // The loop ends with the index on the closing quote, which the outer loop then steps
            // over.
            while (++i < end)
                pattern.Pieces.push_back({Literal, code[i]});
        } else {
            // The index moves on to the escaped character while c still holds the backslash. An
            // escaped percent sign is therefore copied without making the number a percentage.
            if (c == '\\' && ++i == code.size())
                ThrowBadCode();
            pattern.IsPercentage |= c == '%';
            pattern.Pieces.push_back({Literal, code[i]});
        }
    }
    return pattern;
}

std::string WithPattern(Decimal decimal, std::string_view code) {
    const Pattern pattern = ReadPattern(code);
    // Moving the point by two places multiplies by 100, and this must precede the rounding. Zero
    // keeps Point 0, as Decimal demands.
    if (pattern.IsPercentage)
        decimal.Point += decimal.Digits.empty() ? 0 : 2;
    decimal.KeepDecimals(pattern.Decimals);

    // The sign stands before any literal at the start of the pattern. It is read after the
    // rounding, which may have made the number zero.
    std::string text = decimal.IsNegative ? "-" : "";
    // The next whole digit to write. For a number below 1 and a pattern without a 0 before the
    // point it starts at -1, so 0.5 under #.0 gives .5.
    int power = std::max(decimal.Point, pattern.LeastWholeDigits) - 1;
    const auto writeWholeDigitsTo = [&](int lowest) {
        for (; power >= lowest; power--) {
            text += decimal.DigitAt(power);
            if (pattern.IsGrouped && power > 0 && power % 3 == 0)
                text += ',';
        }
    };

    // Writes the decimals that a 0 demands, or more if the rounded number has them: 1.5 under
    // 0.0## has one decimal, 1.25 has two.
    const int decimals =
        std::max(pattern.LeastDecimals, static_cast<int>(decimal.Digits.size()) - decimal.Point);
    // The power of the last place passed, counting down over the whole pattern. For 1234.5 under
    // #,##0.0#, the four whole places have the powers 3 to 0 and write 1,234. The place -1 writes
    // the 5, and -2 exceeds the single decimal and writes nothing.
    int place = pattern.WholePlaces;
    for (const PatternPiece& piece : pattern.Pieces) {
        if (piece.What == PatternPiece::Kind::Literal) {
            text += piece.Character;
        } else if (piece.What == PatternPiece::Kind::Point) {
            // Writes whole digits that are still due if the pattern has no place before its point:
            // 12.5 under .0 gives 12.5.
            writeWholeDigitsTo(0);
            if (decimals > 0)
                text += '.';
        } else if (--place >= 0) {
            // The first place also writes the leading digits for which the pattern has no places.
            writeWholeDigitsTo(place);
        } else if (-place <= decimals) {
            text += decimal.DigitAt(place);
        }
    }
    return text;
}

// A code such as "F2", with the letter F and the count 2. Patterns are not standard codes.
struct StandardCode {
    char Letter;
    std::optional<int> Count;
};

// Returns nothing for a code that is to be read as a pattern. An empty code means G, and the limit
// of three characters keeps the count below 100.
std::optional<StandardCode> ReadStandardCode(std::string_view code) {
    const auto isLetter = [](char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); };
    if (code.empty())
        return StandardCode{'G', {}};
    if (!isLetter(code[0]) || code.size() > 3 || !std::ranges::all_of(code.substr(1), IsDigit))
        return {};
    return StandardCode{code[0], TryParse<int>(code.substr(1))};
}

std::string NumberText(Decimal decimal, std::string_view code, int generalPlaces) {
    const auto standard = ReadStandardCode(code);
    if (!standard)
        return WithPattern(std::move(decimal), code);
    const int decimals = standard->Count.value_or(2);
    switch (standard->Letter) {
    case 'G':
    case 'g':
        // Without a count, or with 0, G does not round; the places then only decide when an
        // exponent is used. G3 turns 1234.5 into 1.23E+03.
        if (standard->Count.value_or(0) > 0) {
            generalPlaces = *standard->Count;
            decimal.KeepDigits(generalPlaces);
        }
        return General(decimal, generalPlaces);
    case 'F':
    case 'f':
        decimal.KeepDecimals(decimals);
        return Fixed(decimal, decimals, false);
    case 'N':
    case 'n':
        decimal.KeepDecimals(decimals);
        return Fixed(decimal, decimals, true);
    case 'P':
    case 'p':
        decimal.Point += decimal.Digits.empty() ? 0 : 2;
        decimal.KeepDecimals(decimals);
        return Fixed(decimal, decimals, true) + " %";
    default:
        ThrowBadCode();
    }
}

// Takes the number in two forms: the magnitude for decimal digits, and the bits in the integer's
// own size for hexadecimal ones. A single byte of -1 has the magnitude 1 and the bits FF.
std::string IntegerText(bool isNegative, std::uint64_t magnitude, std::uint64_t bits, std::string_view code) {
    std::string digits = std::to_string(magnitude);
    const auto standard = ReadStandardCode(code);
    const char letter = standard ? standard->Letter : ' ';
    const auto filledUp = [&standard](const std::string& text) {
        // The minimum keeps the unsigned subtraction from wrapping when the text is longer than
        // the count: D4 writes 42 as 0042, D1 leaves it as it is.
        const auto count = static_cast<std::size_t>(standard->Count.value_or(0));
        return std::string(count - std::min(count, text.size()), '0') + text;
    };
    if (code.empty() || letter == 'D' || letter == 'd')
        return (isNegative ? "-" : "") + filledUp(digits);
    if (letter == 'X')
        return filledUp(fmt::format("{:X}", bits));
    if (letter == 'x')
        return filledUp(fmt::format("{:x}", bits));

    Decimal decimal{isNegative, digits, static_cast<int>(digits.size())};
    decimal.Normalize();
    // The largest 64-bit integer has 20 digits, so G without a count never needs an exponent.
    return NumberText(std::move(decimal), code, 20);
}

template <class Float>
std::string FloatingText(Float value, std::string_view code, int generalPlaces) {
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value < 0 ? "-Infinity" : "Infinity";
    return NumberText(DecimalOf(value), code, generalPlaces);
}

// Replaces the placeholders of a format text.
class FormatReader {
public:
    FormatReader(std::string_view format, std::span<const Detail::FormatArgument> arguments)
        : _format(format)
        , _arguments(arguments) {}

    // A brace followed by its like is copied once. Otherwise an opening brace starts a
    // placeholder, and a closing one throws.
    std::string Read() {
        while (_at < _format.size()) {
            const char c = _format[_at++];
            if (c != '{' && c != '}')
                _text += c;
            else if (Skip(c))
                _text += c;
            else if (c == '{')
                ReadPlaceholder();
            else
                ThrowBadFormat();
        }
        // The text is moved out, so a reader serves for one call.
        return std::move(_text);
    }

private:
    // Takes index, width and code in this order. Spaces may follow the index and surround the
    // width, but may not stand before the index or after the minus sign.
    void ReadPlaceholder() {
        const int index = ReadNumber();
        int width = 0;
        bool isLeftAligned = false;
        SkipSpaces();
        if (Skip(',')) {
            SkipSpaces();
            isLeftAligned = Skip('-');
            width = ReadNumber();
            SkipSpaces();
        }
        std::string_view code;
        if (Skip(':')) {
            // The code ends at the next brace of either kind, and an opening one then fails the
            // check below. A code can thus contain no braces.
            const std::size_t end = _format.find_first_of("{}", _at);
            if (end == std::string_view::npos)
                ThrowBadFormat();
            code = _format.substr(_at, end - _at);
            _at = end;
        }
        if (!Skip('}'))
            ThrowBadFormat();
        if (static_cast<std::size_t>(index) >= _arguments.size())
            throw FormatError(
                "Index (zero based) must be greater than or equal to zero and less than the size of "
                "the argument list.");

        const Detail::FormatArgument& argument = _arguments[static_cast<std::size_t>(index)];
        const std::string value = argument.ToText(argument.Value, code);
        const std::size_t length = width == 0 ? 0 : LengthInUtf16(value);
        // A value longer than the width is neither cut nor filled; the minimum keeps the
        // subtraction from wrapping.
        const std::string filling(
            static_cast<std::size_t>(width) - std::min<std::size_t>(width, length), ' ');
        _text += isLeftAligned ? value + filling : filling + value;
    }

    int ReadNumber() {
        if (_at == _format.size() || !IsDigit(_format[_at]))
            ThrowBadFormat();
        int number = 0;
        while (_at < _format.size() && IsDigit(_format[_at])) {
            number = number * 10 + (_format[_at++] - '0');
            if (number >= LargestWidth)
                ThrowBadFormat();
        }
        return number;
    }

    // Consumes the next character only if it is this one. At the end of the text it returns false.
    bool Skip(char c) {
        if (_at == _format.size() || _format[_at] != c)
            return false;
        _at++;
        return true;
    }

    void SkipSpaces() {
        while (Skip(' ')) {
        }
    }

    // Both views refer to the caller's data, which must outlive the reader.
    std::string_view _format;
    std::span<const Detail::FormatArgument> _arguments;
    std::size_t _at = 0;
    std::string _text;
};

}

std::string Detail::IntegerText(std::int64_t value, int bytes, std::string_view code) {
    const auto bits = static_cast<std::uint64_t>(value);
    // Widening a negative value has filled the upper bits with ones, so they are cut to the
    // original size. Eight bytes are left out because a shift by 64 bits is undefined.
    const std::uint64_t ownBits = bytes == 8 ? bits : bits & ((1ull << (bytes * 8)) - 1);
    // The unsigned subtraction also works for the smallest 64-bit value, whose magnitude does not
    // fit into a signed integer.
    return Engine::IntegerText(value < 0, value < 0 ? 0 - bits : bits, ownBits, code);
}

std::string Detail::IntegerText(std::uint64_t value, int, std::string_view code) {
    return Engine::IntegerText(false, value, value, code);
}

std::string Detail::FloatText(float value, std::string_view code) {
    return FloatingText(value, code, 7);
}

std::string Detail::FloatText(double value, std::string_view code) {
    return FloatingText(value, code, 15);
}

// Without a code the parts have two decimals, unlike single floats: (1.00, 2.50). A text longer
// than its opening bracket shows that a comma is due.
std::string Detail::VectorText(std::span<const float> parts, std::string_view code) {
    std::string text = "(";
    for (const float part : parts)
        text += (text.size() > 1 ? ", " : "") + FloatText(part, code.empty() ? "F2" : code);
    return text + ")";
}

std::string Detail::FormatAll(std::string_view format, std::span<const FormatArgument> arguments) {
    return FormatReader(format, arguments).Read();
}

}
