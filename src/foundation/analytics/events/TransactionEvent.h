#pragma once

#include "foundation/analytics/events/DefaultEvent.h"

namespace Vostra::VXCore::Analytics::DefaultEvents::NewTransactionEvents {

// A purchase or a reward.
class TransactionEvent final : public DefaultEvent<DefaultEventsTypes::TransactionEvent> {
public:
    TransactionEvent(std::string transactionSource, std::string transactionItems, std::string checkoutId,
        std::string offersViewId, std::string offerId, std::string iapCompletedId, std::string currentWallet,
        std::string totalValue) {
        Parameters.Set("transactionSource", std::move(transactionSource));
        Parameters.Set("transactionItems", std::move(transactionItems));
        Parameters.Set("checkoutId", std::move(checkoutId));
        Parameters.Set("offersViewId", std::move(offersViewId));
        Parameters.Set("offerId", std::move(offerId));
        Parameters.Set("iapCompletedId", std::move(iapCompletedId));
        Parameters.Set("currentWallet", std::move(currentWallet));
        Parameters.Set("totalValue", std::move(totalValue));
    }

    std::string Name() const override { return "transaction_event"; }
};

}
