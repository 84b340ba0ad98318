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

// Work with text, which is UTF-8 everywhere. Nothing here depends on the country; case and white space are
// those of Unicode.
namespace Engine {

// --- Units and characters ---
// Lengths and positions that players, servers or authored tables know count UTF-16 units: an emoji has two or
// more. What is no valid text becomes U+FFFD, also half a pair of units.

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u32string_view text);

std::size_t LengthInUtf16(std::string_view text);

// The part that begins at a unit, to the end or with so many units. It must lie inside the text.
std::string SubstringInUtf16(std::string_view text, std::size_t start);
std::string SubstringInUtf16(std::string_view text, std::size_t start, std::size_t length);

// --- Case ---

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// --- Order ---

// How two texts follow each other in a list that people read: by their letters. Accents, and after them
// capitals, count only between texts that are equal otherwise.
std::weak_ordering Collate(std::string_view a, std::string_view b);

// --- Parts ---

inline bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}

bool IsWhiteSpace(char32_t character);

// Whether there is nothing in the text but white space.
bool IsBlank(std::string_view text);

// Without the white space at both ends, or at one.
std::string Trim(std::string_view text);
std::string TrimStart(std::string_view text);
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

// Without white space around it and a leading plus.
std::string_view BareNumber(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

}

// Reads a number that fills the whole text, white space around it aside, or "True" and "False" in any case.
// None if it is something else or does not fit.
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

// The same, but throws FormatError instead.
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
