/*
 * Converts between UTF-8, UTF-16 and UTF-32 and offers case mapping, collation, trimming,
 * splitting and number parsing on UTF-8 text. Decoding goes through TakeCharacter, which shortens
 * a view from the front, and encoding to UTF-8 through Append. Both put U+FFFD in place of what is
 * invalid, so malformed input yields a result and not an error. Number parsing trims with the same
 * white space rules as Trim.
 */
#include "engine/values/Text.h"

#include <array>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <locale.h>
#include <map>
#include <memory>
#include <unicode/ucol.h>
#include <wctype.h>

namespace Engine {

namespace {

constexpr char32_t Replacement = 0xFFFD;

bool IsSurrogate(char32_t character) {
    return character >= 0xD800 && character <= 0xDFFF;
}

// Removes the first character from the text and returns it. Invalid bytes that could be the beginning of one
// character together count as one.
char32_t TakeCharacter(std::string_view& text) {
    // The text must not be empty; the callers test this first. The cast matters because a plain
    // char may be signed, and bytes from 0x80 would then compare as negative.
    const auto byteAt = [&text](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byteAt(0);
    if (first < 0x80) {
        text.remove_prefix(1);
        return first;
    }

    // Bytes 0x80 to 0xC1 and those from 0xF5 cannot begin a character. They get length 1, which
    // ends as Replacement below.
    const std::size_t length = first >= 0xC2 && first < 0xE0   ? 2
                               : first >= 0xE0 && first < 0xF0 ? 3
                               : first >= 0xF0 && first < 0xF5 ? 4
                                                               : 1;
    // Keeps the payload bits of the first byte: five for length 2, four for length 3, three for
    // length 4. E2 82 AC gives 0x2, then 0x82, then 0x20AC.
    char32_t character = first & (0xFF >> (length + 1));
    std::size_t i = 1;
    for (; i < length && i < text.size(); i++) {
        const unsigned char byte = byteAt(i);
        // The limits for the second byte exclude characters that need fewer bytes, surrogates, and numbers
        // beyond U+10FFFF.
        const unsigned char least = i > 1 ? 0x80 : first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
        const unsigned char most = i > 1 ? 0xBF : first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
        if (byte < least || byte > most)
            break;
        character = character << 6 | (byte & 0x3F);
    }
    // Only accepted bytes are removed, and at least one, so loops over a text come to an end. The
    // byte that broke the sequence is read again by the next call: E2 82 41 gives one Replacement,
    // then 'A'.
    text.remove_prefix(i);
    return length > 1 && i == length ? character : Replacement;
}

// Encodes one character at the end of the text. Surrogates have no valid form in UTF-8, so
// unpaired halves that ToUtf8 passes on become Replacement here.
void Append(std::string& text, char32_t character) {
    if (IsSurrogate(character) || character > 0x10FFFF)
        character = Replacement;
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr std::array<char32_t, 4> marks = {0, 0xC0, 0xE0, 0xF0};
    // The first byte carries the length mark and the highest bits, and each following byte six
    // more. For 0x20AC, `following` is 2, and the bytes are E2, 82 and AC.
    text += static_cast<char>(marks[static_cast<std::size_t>(following)] | character >> (6 * following));
    for (int i = following - 1; i >= 0; i--)
        text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

// A locale with Unicode's properties of characters, whatever the system's own locale is.
locale_t Unicode() {
    // Made once, at the first call, and kept until the program ends. Only the character category
    // comes from C.UTF-8; the others are those of the "C" locale, so strtod_l expects a point as
    // the decimal separator.
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return locale;
}

// Maps character by character, so one never becomes two: the German sharp s does not turn into
// "SS". The number of bytes can still change, and the reserved size is only an estimate.
template <class Convert>
std::string Converted(std::string_view text, Convert convert) {
    std::string converted;
    converted.reserve(text.size());
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        // The capital i with a dot and the small i without one stay, because converting them is right in one
        // language only.
        const bool isKept = character == 0x130 || character == 0x131;
        Append(converted,
            isKept ? character : static_cast<char32_t>(convert(static_cast<std::wint_t>(character))));
    }
    return converted;
}

// Decodes from a copy of the view, so that the first character that is not white space stays in
// the result.
std::string_view WithoutStart(std::string_view text) {
    while (!text.empty()) {
        std::string_view rest = text;
        if (!IsWhiteSpace(TakeCharacter(rest)))
            break;
        text = rest;
    }
    return text;
}

// Runs forwards, because characters are decoded from their first byte. `end` is the position after
// the last character that is not white space: for "a b " it becomes 1, then 3. It stays 0 if there
// is only white space.
std::string_view WithoutEnd(std::string_view text) {
    std::size_t end = 0;
    for (std::string_view rest = text; !rest.empty();) {
        if (!IsWhiteSpace(TakeCharacter(rest)))
            end = text.size() - rest.size();
    }
    return text.substr(0, end);
}

template <class Float>
std::optional<Float> ParseFloating(std::string_view text) {
    text = Detail::BareNumber(text);
    const bool isNegative = text.starts_with('-');
    const std::string_view magnitude = text.substr(isNegative ? 1 : 0);
    if (magnitude == "Infinity")
        return isNegative ? -std::numeric_limits<Float>::infinity() : std::numeric_limits<Float>::infinity();
    if (text == "NaN")
        return std::numeric_limits<Float>::quiet_NaN();
    // from_chars also accepts spellings such as "inf" and "nan". This check rejects them, so that
    // only the exact words above count.
    if (magnitude.find_first_not_of("0123456789.eE+-") != std::string_view::npos)
        return {};
    Float value = 0;
    // The whole text must be consumed, so "1.5x" is no number. For a value out of range, `end`
    // still lies behind the digits, and this test passes.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (end != text.data() + text.size())
        return {};
    // A number that is too large is an error; one that is too small becomes zero.
    if (error == std::errc::result_out_of_range &&
        std::abs(strtod_l(std::string(text).c_str(), nullptr, Unicode())) < 1)
        return isNegative ? -Float(0) : Float(0);
    // from_chars reports the same error for both extremes, which the size of the double tells
    // apart: as floats, "1e-50" gives zero and "1e50" none. Empty text also ends here, as an
    // invalid argument.
    return error == std::errc() ? std::optional(value) : std::nullopt;
}

}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        if (character < 0x10000) {
            units += static_cast<char16_t>(character);
        } else {
            // Splits the 20 bits above 0x10000 into two halves of ten. U+1F600 leaves 0xF600,
            // which gives D83D and DE00.
            units += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF));
        }
    }
    return units;
}

std::string ToUtf8(std::u16string_view text) {
    std::string bytes;
    bytes.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); i++) {
        const char32_t unit = text[i];
        // The 0 after the last unit is no low surrogate, so a high one at the end counts as
        // unpaired.
        const char32_t next = i + 1 < text.size() ? text[i + 1] : 0;
        if (unit >= 0xD800 && unit < 0xDC00 && next >= 0xDC00 && next < 0xE000) {
            Append(bytes, 0x10000 + ((unit - 0xD800) << 10) + (next - 0xDC00));
            i++;
        } else {
            Append(bytes, unit);
        }
    }
    return bytes;
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty())
        characters += TakeCharacter(text);
    return characters;
}

std::string ToUtf8(std::u32string_view text) {
    std::string bytes;
    bytes.reserve(text.size());
    for (const char32_t character : text)
        Append(bytes, character);
    return bytes;
}

std::size_t LengthInUtf16(std::string_view text) {
    std::size_t length = 0;
    while (!text.empty())
        length += TakeCharacter(text) < 0x10000 ? 1 : 2;
    return length;
}

// Positions count UTF-16 units, not bytes or characters. A cut within a surrogate pair leaves half
// of it, which comes back as U+FFFD. A start equal to the length gives an empty text.
std::string SubstringInUtf16(std::string_view text, std::size_t start) {
    const std::u16string units = ToUtf16(text);
    if (start > units.size())
        throw ArgumentOutOfRangeError("startIndex");
    return ToUtf8(std::u16string_view(units).substr(start));
}

std::string SubstringInUtf16(std::string_view text, std::size_t start, std::size_t length) {
    const std::u16string units = ToUtf16(text);
    if (start > units.size())
        throw ArgumentOutOfRangeError("startIndex");
    // Subtracting cannot wrap round, since `start` was checked before; `start + length` could.
    if (length > units.size() - start)
        throw ArgumentOutOfRangeError("length");
    return ToUtf8(std::u16string_view(units).substr(start, length));
}

std::string ToLower(std::string_view text) {
    return Converted(text, [](std::wint_t character) { return towlower_l(character, Unicode()); });
}

std::string ToUpper(std::string_view text) {
    return Converted(text, [](std::wint_t character) { return towupper_l(character, Unicode()); });
}

// Compares one-to-one upper-case forms, independent of the system's language. Different invalid
// bytes can count as equal, since both become U+FFFD.
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return ToUpper(a) == ToUpper(b);
}

std::weak_ordering Collate(std::string_view a, std::string_view b, const std::string& language) {
    using Collator = std::unique_ptr<UCollator, decltype(&ucol_close)>;
    // Each thread opens the collator of a language once and closes its own when it ends, so no
    // locking is needed.
    static thread_local std::map<std::string, Collator> collators;
    UErrorCode status = U_ZERO_ERROR;
    auto found = collators.find(language);
    if (found == collators.end())
        found =
            collators.emplace(language, Collator(ucol_open(language.c_str(), &status), &ucol_close)).first;
    return ucol_strcollUTF8(found->second.get(), a.data(), static_cast<std::int32_t>(a.size()), b.data(),
               static_cast<std::int32_t>(b.size()), &status) <=> 0;
}

// A fixed list, independent of any locale. It includes the no-break spaces 0xA0 and 0x202F, so
// trimming removes these too.
bool IsWhiteSpace(char32_t character) {
    return character == ' ' || (character >= 0x09 && character <= 0x0D) || character == 0x85 ||
           character == 0xA0 || character == 0x1680 || (character >= 0x2000 && character <= 0x200A) ||
           character == 0x2028 || character == 0x2029 || character == 0x202F || character == 0x205F ||
           character == 0x3000;
}

bool IsBlank(std::string_view text) {
    return WithoutStart(text).empty();
}

std::string Trim(std::string_view text) {
    return std::string(WithoutEnd(WithoutStart(text)));
}

std::string TrimStart(std::string_view text) {
    return std::string(WithoutStart(text));
}

std::string TrimEnd(std::string_view text) {
    return std::string(WithoutEnd(text));
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
    if (from.empty())
        throw ArgumentError("from", "There is nothing to look for.");
    std::string replaced;
    std::size_t at = 0;
    // The search goes on behind each match and never looks at inserted text, so `to` may contain
    // `from`. Replacing "aa" by "b" in "aaa" gives "ba".
    for (std::size_t found; (found = text.find(from, at)) != std::string_view::npos;
        at = found + from.size()) {
        replaced += text.substr(at, found - at);
        replaced += to;
    }
    replaced += text.substr(at);
    return replaced;
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts emptyParts) {
    if (separator.empty())
        throw ArgumentError("separator", "There is nothing to split at.");
    std::vector<std::string> parts;
    // `<=` allows one more round at the end of the text. With Keep, "a," therefore gives "a" and
    // an empty part, and an empty text gives one empty part.
    for (std::size_t at = 0; at <= text.size();) {
        const std::size_t end = std::min(text.find(separator, at), text.size());
        if (end > at || emptyParts == EmptyParts::Keep)
            parts.emplace_back(text.substr(at, end - at));
        at = end == text.size() ? end + 1 : end + separator.size();
    }
    return parts;
}

std::string_view Detail::BareNumber(std::string_view text) {
    text = WithoutEnd(WithoutStart(text));
    // from_chars accepts no leading plus, so it is dropped here. In "+-5" it stays and makes the
    // parsing fail; without it, the text would pass as -5.
    const bool hasPlus = text.size() > 1 && text[0] == '+' && text[1] != '-';
    return text.substr(hasPlus ? 1 : 0);
}

std::optional<float> Detail::ParseFloat(std::string_view text) {
    return ParseFloating<float>(text);
}

std::optional<double> Detail::ParseDouble(std::string_view text) {
    return ParseFloating<double>(text);
}

}
