#pragma once

#include "engine/core/Error.h"

#include <exception>

namespace Quenlow::Zimbary::Gameplay::PurchaseSystem {

// A purchase has failed. Must be constructed in the handler that has caught the cause, and nests it.
class PurchaseSystemException : public Engine::Error, public std::nested_exception {
public:
    using Error::Error;
};

// The server has refused the purchase.
class TryPurchaseException final : public PurchaseSystemException {
public:
    TryPurchaseException()
        : PurchaseSystemException("Failed to make purchase") {}
};

}
