#pragma once

#include "engine/tasks/Task.h"
#include "session/features/Feature.h"
#include "world/profile/Inventory.h"
#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// The result of a purchase: what the player has got and paid. Comparing two results compares the pointers to
// the lists, not their contents.
struct PurchaseResponse {
    using Quantities = ProfileSystem::Inventory::Contents;

    WalletSystem::Money Received;
    WalletSystem::Money Spent;
    // The money that the player has after the purchase.
    WalletSystem::Money Wallet;
    std::shared_ptr<const Quantities> Items;
    std::shared_ptr<const std::vector<int>> Consume;

    std::string ToString() const;

    friend bool operator==(const PurchaseResponse&, const PurchaseResponse&) = default;
};

// The amounts as text for the analytics, as in "[5 HardCurrency]".
std::string TextOf(const WalletSystem::Money& money);

// Buys offers with the game's own currencies.
class PurchaseFeature final : public Feature {
public:
    explicit PurchaseFeature(Engine::Ref<IServer> server);

    // Fails with TryPurchaseException if the server refuses.
    Engine::Task<PurchaseResponse> SendTryToPurchase(std::string offerId, int revision) const;
};

}
