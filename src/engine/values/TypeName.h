#pragma once

#include <algorithm>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

// The names of types and enumerators, as the compiler knows them.
namespace Engine {

// The name with all namespaces and outer types, joined by dots: "Quenlow.Zimbary.Gameplay.Utils.Timer".
// Unnamed namespaces are left out.
std::string FullTypeName(std::type_index type);

// The name without namespaces and outer types: "Timer", or "List<Timer>".
std::string ShortTypeName(std::type_index type);

template <class T>
const std::string& FullTypeName() {
    static const std::string name = FullTypeName(std::type_index(typeid(T)));
    return name;
}

template <class T>
const std::string& ShortTypeName() {
    static const std::string name = ShortTypeName(std::type_index(typeid(T)));
    return name;
}

namespace Detail {

template <class T>
concept HasRunTimeType = std::is_polymorphic_v<T> && !std::derived_from<T, std::type_info>;

}

// The name of the class of the object itself, not of the reference to it.
template <Detail::HasRunTimeType T>
std::string FullTypeName(const T& object) {
    return FullTypeName(std::type_index(typeid(object)));
}

template <Detail::HasRunTimeType T>
std::string ShortTypeName(const T& object) {
    return ShortTypeName(std::type_index(typeid(object)));
}

// An enumeration with a fixed underlying type, so that any number can be converted to it.
template <class E>
concept Enumeration = std::is_enum_v<E> && requires { E{0}; };

template <Enumeration E>
struct Enumerator {
    E Value;
    std::string_view Name;
};

namespace Detail {

template <class E, E... Values>
constexpr std::string_view SpelledValues() {
    return __PRETTY_FUNCTION__;
}

// Splits the result of SpelledValues into one name for each value. The name is empty if the value has no
// enumerator.
std::vector<std::string_view> NamesIn(std::string_view spelledValues);

template <class E, long long First, std::size_t... Offsets>
void AddEnumerators(std::vector<Enumerator<E>>& found, std::index_sequence<Offsets...>) {
    const auto names =
        NamesIn(SpelledValues<E, static_cast<E>(First + static_cast<long long>(Offsets))...>());
    for (std::size_t i = 0; i < names.size(); i++) {
        if (!names[i].empty())
            found.push_back({static_cast<E>(First + static_cast<long long>(i)), names[i]});
    }
}

template <class E, std::size_t... Bits>
void AddFlags(std::vector<Enumerator<E>>& found, std::index_sequence<Bits...>) {
    (AddEnumerators<E, 256LL << Bits>(found, std::make_index_sequence<1>()), ...);
}

template <class E>
std::vector<Enumerator<E>> FindEnumerators() {
    using Limits = std::numeric_limits<std::underlying_type_t<E>>;
    constexpr int smallest = Limits::is_signed ? -128 : 0;
    constexpr int largest = Limits::digits < 8 ? static_cast<int>(Limits::max()) : 255;

    std::vector<Enumerator<E>> found;
    AddEnumerators<E, smallest>(found, std::make_index_sequence<largest - smallest + 1>());
    if constexpr (Limits::digits > 8)
        AddFlags<E>(found, std::make_index_sequence<std::min(Limits::digits, 32) - 8>());
    return found;
}

}

// All enumerators in ascending order. Values below -128 are not found; above 255 only powers of two are.
template <Enumeration E>
const std::vector<Enumerator<E>>& EnumeratorsOf() {
    static const auto enumerators = Detail::FindEnumerators<E>();
    return enumerators;
}

// The enumerator's name, or the number if the value has none.
template <Enumeration E>
std::string EnumeratorName(E value) {
    const auto& all = EnumeratorsOf<E>();
    const auto found = std::ranges::lower_bound(all, value, {}, &Enumerator<E>::Value);
    if (found != all.end() && found->Value == value)
        return std::string(found->Name);
    return std::to_string(+static_cast<std::underlying_type_t<E>>(value));
}

// The enumerator with exactly this name, or none.
template <Enumeration E>
std::optional<E> FindEnumerator(std::string_view name) {
    for (const Enumerator<E>& enumerator : EnumeratorsOf<E>()) {
        if (enumerator.Name == name)
            return enumerator.Value;
    }
    return {};
}

}
