#pragma once

#include <cstdint>
#include <string>

namespace Vostra::VXCore::Analytics::Scripts::DefaultEvents::Parameters {

// An amount of an item or currency in a transaction.
class Resource {
public:
    Resource(std::string name, std::int32_t amount)
        : _name(std::move(name))
        , _amount(amount) {}

    const std::string& Name() const { return _name; }

    std::int32_t Amount() const { return _amount; }

private:
    std::string _name;
    std::int32_t _amount;
};

}
