#pragma once

#include "engine/core/Error.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::PurchaseSystem {

// A purchase failed. It is made where the cause is being handled, and nests it.
class PurchaseSystemException : public Engine::Error, public std::nested_exception {
public:
    using Error::Error;
};

// The server refused it.
class TryPurchaseException final : public PurchaseSystemException {
public:
    TryPurchaseException()
        : PurchaseSystemException("Failed to make purchase") {}
};

}
