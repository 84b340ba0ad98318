#pragma once

#include "engine/core/Error.h"

#include <cstdint>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Reads and writes records as JSON objects. A record lists its fields once, and their names are the keys:
//
//     struct Reply {
//         std::string name;
//         int port = 0;
//         using Fields = Engine::JsonFields<&Reply::name, &Reply::port>;
//     };
//
// Fields are texts, numbers, truth values, other records, and lists (std::vector) and optional values of
// these.
namespace Engine {

template <auto... Members>
struct JsonFields {
    // For a derived record: using Fields = Base::Fields::And<&Derived::more>.
    template <auto... More>
    using And = JsonFields<Members..., More...>;
};

template <class T>
concept JsonRecord = requires { typename T::Fields; };

namespace Detail {

template <auto Member>
constexpr std::string_view SpelledMember() {
    return __PRETTY_FUNCTION__;
}

// "... [Member = &Reply::name]"
template <auto Member>
constexpr std::string_view MemberName() {
    constexpr std::string_view spelled = SpelledMember<Member>();
    constexpr std::size_t start = spelled.rfind(':') + 1;
    return spelled.substr(start, spelled.size() - start - 1);
}

[[noreturn]] void ThrowWrongJsonType();

// Throws FormatError with the position of the error, but without the text, which may contain secrets.
nlohmann::json ParseJson(std::string_view text);

std::string JsonText(const nlohmann::ordered_json& json);

template <class T>
struct JsonValue {
    static nlohmann::ordered_json Write(const T& value) { return value; }

    static void Read(const nlohmann::json& json, T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            if (!json.is_boolean())
                ThrowWrongJsonType();
        } else if constexpr (std::is_integral_v<T>) {
            if (!json.is_number_integer())
                ThrowWrongJsonType();
            const bool fits = json.is_number_unsigned() ? std::in_range<T>(json.get<std::uint64_t>())
                                                        : std::in_range<T>(json.get<std::int64_t>());
            if (!fits)
                ThrowWrongJsonType();
        } else if constexpr (std::is_floating_point_v<T>) {
            if (!json.is_number())
                ThrowWrongJsonType();
        } else {
            static_assert(std::is_same_v<T, std::string>, "No type for a field of a JSON record.");
            if (!json.is_string())
                ThrowWrongJsonType();
        }
        value = json.get<T>();
    }
};

template <class T>
struct JsonValue<std::optional<T>> {
    static nlohmann::ordered_json Write(const std::optional<T>& value) {
        if (value)
            return JsonValue<T>::Write(*value);
        if constexpr (std::is_same_v<T, std::string>)
            return "";
        else
            return nullptr;
    }

    static void Read(const nlohmann::json& json, std::optional<T>& value) {
        JsonValue<T>::Read(json, value.emplace());
    }
};

template <class T>
struct JsonValue<std::vector<T>> {
    static nlohmann::ordered_json Write(const std::vector<T>& list) {
        auto json = nlohmann::ordered_json::array();
        for (const T& value : list)
            json.push_back(JsonValue<T>::Write(value));
        return json;
    }

    static void Read(const nlohmann::json& json, std::vector<T>& list) {
        if (!json.is_array())
            ThrowWrongJsonType();
        list.clear();
        for (const nlohmann::json& item : json) {
            T value{};
            if (!item.is_null())
                JsonValue<T>::Read(item, value);
            list.push_back(std::move(value));
        }
    }
};

template <JsonRecord T>
struct JsonValue<T> {
    static nlohmann::ordered_json Write(const T& record) { return WriteFields(record, typename T::Fields()); }

    static void Read(const nlohmann::json& json, T& record) {
        if (!json.is_object())
            ThrowWrongJsonType();
        ReadFields(json, record, typename T::Fields());
    }

private:
    template <auto... Members>
    static nlohmann::ordered_json WriteFields(const T& record, JsonFields<Members...>) {
        auto json = nlohmann::ordered_json::object();
        (json.emplace(MemberName<Members>(),
             JsonValue<std::remove_cvref_t<decltype(record.*Members)>>::Write(record.*Members)),
            ...);
        return json;
    }

    template <auto... Members>
    static void ReadFields(const nlohmann::json& json, T& record, JsonFields<Members...>) {
        (ReadField(json, MemberName<Members>(), record.*Members), ...);
    }

    template <class Field>
    static void ReadField(const nlohmann::json& json, std::string_view name, Field& field) {
        if (const auto found = json.find(name); found != json.end() && !found->is_null())
            JsonValue<Field>::Read(*found, field);
    }
};

}

// The record as compact JSON, with all fields in the order of JsonFields. An optional text without a value is
// written as "".
template <JsonRecord T>
std::string ToJson(const T& record) {
    return Detail::JsonText(Detail::JsonValue<T>::Write(record));
}

// Reads a record, or none from an empty text. Unknown keys are ignored; a field whose key is missing or null
// keeps its default. Throws FormatError if the text is no JSON object, or if a value does not fit its field.
template <JsonRecord T>
std::optional<T> FromJson(std::string_view text) {
    if (text.empty())
        return {};
    std::optional<T> record(std::in_place);
    Detail::JsonValue<T>::Read(Detail::ParseJson(text), *record);
    return record;
}

}
