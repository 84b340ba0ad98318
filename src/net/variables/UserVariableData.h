/*
 * Holds the values of variables as immutable shared objects behind one base class. Each content
 * type gets its own instance of a single template, so code that has only the base can find the
 * type with dynamic_cast.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures::Model {

// The value of a user's variable.
class IUserVariableData {
public:
    // Besides proper destruction, this makes the class polymorphic, without which dynamic_cast
    // from the base would not compile.
    virtual ~IUserVariableData() = default;
};

// Immutable, because several threads share it.
using UserVariableValue = std::shared_ptr<const IUserVariableData>;

template <class T>
class VariableOf final : public IUserVariableData {
public:
    explicit VariableOf(T value)
        : Value(std::move(value)) {}

    // Not const itself; it is protected by the pointer to const in UserVariableValue.
    T Value;
};

using StringVariable = VariableOf<std::string>;
using IntVariable = VariableOf<int>;
using ByteVariable = VariableOf<std::uint8_t>;
using BoolVariable = VariableOf<bool>;
using ByteListVariable = VariableOf<std::vector<std::uint8_t>>;
using IntListVariable = VariableOf<std::vector<int>>;
using StringListVariable = VariableOf<std::vector<std::string>>;

// The types that variables can hold.
template <class T>
concept VariableContent =
    std::same_as<T, std::string> || std::same_as<T, int> || std::same_as<T, std::uint8_t> ||
    std::same_as<T, bool> || std::same_as<T, std::vector<std::uint8_t>> ||
    std::same_as<T, std::vector<int>> || std::same_as<T, std::vector<std::string>>;

}
