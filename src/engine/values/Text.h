#pragma once

#include "engine/core/Error.h"
#include "engine/values/Format.h"

#include <charconv>
#include <compare>
#include <concepts>
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Functions for text, which is always UTF-8. Nothing here depends on the country; case and white space are
// those of Unicode.
namespace Engine {

// --- Units and characters ---
// Lengths and positions that players, servers or authored tables use count UTF-16 units: an emoji has two or
// more. Invalid text, including a single surrogate, becomes U+FFFD.

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u32string_view text);

std::size_t LengthInUtf16(std::string_view text);

// The part of the text from a UTF-16 unit to the end. Throws ArgumentOutOfRangeError if `start` lies beyond
// the end.
std::string SubstringInUtf16(std::string_view text, std::size_t start);
// The part of the text that begins at a UTF-16 unit and has this many units. Throws ArgumentOutOfRangeError
// if it does not lie inside the text.
std::string SubstringInUtf16(std::string_view text, std::size_t start, std::size_t length);

// --- Case ---

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// --- Order ---

// Compares two texts for the order of lists that people read: by their letters. Accents, and after them
// capitals, count only between texts that are equal otherwise. The language, given by its two-letter code,
// decides which letters are letters of their own: "ç" comes after "cz" in Turkish.
std::weak_ordering Collate(std::string_view a, std::string_view b, const std::string& language);

// --- Parts ---

inline bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

bool IsWhiteSpace(char32_t character);

// Whether the text is empty or has only white space.
bool IsBlank(std::string_view text);

// The text without the white space at both ends.
std::string Trim(std::string_view text);
// The text without the white space at its beginning.
std::string TrimStart(std::string_view text);
// The text without the white space at its end.
std::string TrimEnd(std::string_view text);

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);

enum class EmptyParts { Keep, Remove };

// The parts between the separators: one more than there are separators.
std::vector<std::string> Split(
    std::string_view text, std::string_view separator, EmptyParts = EmptyParts::Keep);

template <class Range>
std::string Join(std::string_view separator, const Range& parts) {
    std::string joined;
    bool isFirst = true;
    for (const auto& part : parts) {
        if (!isFirst)
            joined += separator;
        joined += ToText(part);
        isFirst = false;
    }
    return joined;
}

// --- Numbers ---

namespace Detail {

// The text without white space around it and without a leading plus.
std::string_view BareNumber(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

}

// Reads the whole text as a number, or as "True" or "False" in any case. White space around it is ignored.
// None if the text is something else, or if the number does not fit into T.
template <class T>
    requires std::is_arithmetic_v<T>
std::optional<T> TryParse(std::string_view text) {
    if constexpr (std::is_same_v<T, bool>) {
        const std::string word = ToLower(Trim(text));
        return word == "true" ? std::optional(true) : word == "false" ? std::optional(false) : std::nullopt;
    } else if constexpr (std::is_same_v<T, float>) {
        return Detail::ParseFloat(text);
    } else if constexpr (std::is_same_v<T, double>) {
        return Detail::ParseDouble(text);
    } else {
        text = Detail::BareNumber(text);
        T value = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        return error == std::errc() && end == text.data() + text.size() ? std::optional(value) : std::nullopt;
    }
}

// Does the same, but throws FormatError instead of returning none.
template <class T>
T Parse(std::string_view text) {
    if (const std::optional<T> value = TryParse<T>(text))
        return *value;
    throw FormatError("Input string was not in a correct format.");
}

// Reads hexadecimal digits as the bits of a number: "FFFFFFFF" is -1 for an int.
template <std::integral T>
std::optional<T> TryParseHex(std::string_view text) {
    std::make_unsigned_t<T> bits = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), bits, 16);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(static_cast<T>(bits))
                                                                    : std::nullopt;
}

}
