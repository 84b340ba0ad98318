#pragma once

#include "engine/tasks/Task.h"
#include "session/features/Feature.h"
#include "world/profile/Inventory.h"
#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// What a purchase has given and taken. The lists are the same only if they are one object.
struct PurchaseResponse {
    using Quantities = ProfileSystem::Inventory::Contents;

    WalletSystem::Money Received;
    WalletSystem::Money Spent;
    // All that is left.
    WalletSystem::Money Wallet;
    std::shared_ptr<const Quantities> Items;
    std::shared_ptr<const std::vector<int>> Consume;

    std::string ToString() const;

    friend bool operator==(const PurchaseResponse&, const PurchaseResponse&) = default;
};

// The amounts as analytics get them, as in "[5 HardCurrency]".
std::string TextOf(const WalletSystem::Money& money);

// Buys with the game's own money.
class PurchaseFeature final : public Feature {
public:
    explicit PurchaseFeature(Engine::Ref<IServer> server);

    // Fails with TryPurchaseException if the server refuses.
    Engine::Task<PurchaseResponse> SendTryToPurchase(std::string offerId, int revision) const;
};

}
