#pragma once

#include "engine/values/Math.h"
#include "engine/values/TypeName.h"

#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Formats values as text. The result does not depend on the country: a point before decimals, a comma between
// thousands.
namespace Engine {

namespace Detail {

std::string IntegerText(std::int64_t value, int bytes, std::string_view code);
std::string IntegerText(std::uint64_t value, int bytes, std::string_view code);
std::string FloatText(float value, std::string_view code);
std::string FloatText(double value, std::string_view code);
std::string VectorText(std::span<const float> parts, std::string_view code);

template <class T>
concept IsText = std::is_convertible_v<const T&, std::string_view>;

template <class T>
concept HasCodedToString = requires(const T& value, std::string_view code) {
    { value.ToString(code) } -> std::convertible_to<std::string>;
};

template <class T>
concept HasToString = requires(const T& value) {
    { value.ToString() } -> std::convertible_to<std::string>;
};

// Pointers, handles and optional values.
template <class T>
concept MayBeNone = requires(const T& value) {
    *value;
    static_cast<bool>(value);
};

template <class T>
concept IsVector = std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Vector4>;

}

// The types that ToText and Format can write.
template <class T>
concept HasText = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_null_pointer_v<T> ||
                  Detail::IsText<T> || Detail::HasCodedToString<T> || Detail::HasToString<T> ||
                  Detail::MayBeNone<T> || Detail::IsVector<T> || std::is_polymorphic_v<T>;

// A value as text. Floats have as few digits as are needed to read them back exactly. An enumerator is
// written by its name. Objects with a ToString(), with or without a format code, use that; other objects give
// the full name of their class. A null pointer or an empty value gives an empty text. The format codes are
// for numbers: D4, X2, F2, N0, P1, G, or a pattern such as 00.0#. A code that does not fit the value throws
// FormatError.
template <HasText T>
std::string ToText(const T& value, std::string_view code = {}) {
    if constexpr (std::is_same_v<T, bool>) {
        return value ? "True" : "False";
    } else if constexpr (std::is_same_v<T, char>) {
        return std::string(1, value);
    } else if constexpr (std::is_null_pointer_v<T>) {
        return {};
    } else if constexpr (Detail::IsText<T>) {
        if constexpr (std::is_pointer_v<T>) {
            if (!value)
                return {};
        }
        return std::string(std::string_view(value));
    } else if constexpr (std::is_integral_v<T>) {
        using Widest = std::conditional_t<std::is_signed_v<T>, std::int64_t, std::uint64_t>;
        return Detail::IntegerText(static_cast<Widest>(value), sizeof value, code);
    } else if constexpr (std::is_floating_point_v<T>) {
        return Detail::FloatText(value, code);
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (Enumeration<T>) {
            if (code.empty() || code == "G")
                return EnumeratorName(value);
        }
        return ToText(static_cast<std::underlying_type_t<T>>(value), code);
    } else if constexpr (Detail::HasCodedToString<T>) {
        return value.ToString(code);
    } else if constexpr (Detail::HasToString<T>) {
        return value.ToString();
    } else if constexpr (Detail::MayBeNone<T>) {
        return value ? ToText(*value, code) : std::string();
    } else if constexpr (Detail::IsVector<T>) {
        return Detail::VectorText({&value.x, static_cast<std::size_t>(T::length())}, code);
    } else if constexpr (std::is_base_of_v<std::exception, T>) {
        return FullTypeName(value) + ": " + value.what();
    } else {
        return FullTypeName(value);
    }
}

namespace Detail {

// One value for a placeholder, which must outlive the call that formats it.
struct FormatArgument {
    const void* Value;
    std::string (*ToText)(const void* value, std::string_view code);

    template <class T>
    static FormatArgument Of(const T& value) {
        return {&value, [](const void* erased, std::string_view code) {
                    return Engine::ToText(*static_cast<const T*>(erased), code);
                }};
    }
};

std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments);

}

// Replaces the placeholders of a text by values. {0} stands for the first value. {0,5} adds spaces in front,
// up to at least five characters; {0,-5} adds them behind. {0:F2} uses a format code. A doubled brace stands
// for a single one. A single brace, or a number without a value, throws FormatError.
template <HasText... Values>
std::string Format(std::string_view format, const Values&... values) {
    const std::array<Detail::FormatArgument, sizeof...(Values)> arguments = {
        Detail::FormatArgument::Of(values)...};
    return Detail::FormatAll(format, arguments);
}

// Does the same with a list of values.
template <HasText Value>
std::string FormatList(std::string_view format, const std::vector<Value>& values) {
    std::vector<Detail::FormatArgument> arguments;
    for (const Value& value : values)
        arguments.push_back(Detail::FormatArgument::Of(value));
    return Detail::FormatAll(format, arguments);
}

}
