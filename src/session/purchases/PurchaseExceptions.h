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
    explicit TryPurchaseException(std::string reason)
        : PurchaseSystemException("Failed to make purchase")
        , Reason(std::move(reason)) {}

    // The server's error message.
    const std::string Reason;
};

}
