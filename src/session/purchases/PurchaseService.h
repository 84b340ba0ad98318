#pragma once

#include "session/connection/ConnectionController.h"
#include "session/features/PurchaseFeature.h"
#include "world/offers/OfferData.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::PurchaseSystem {

using Server::Features::PurchaseResponse;

// Buys offers of the store with the game's own currencies. A service.
class PurchaseService final : public Engine::Counted {
public:
    PurchaseService(Engine::Ref<Connection::ConnectionController> connectionController,
        Engine::Ref<ProfileSystem::PrivateProfileService> privateProfileService);

    // The feature of the current connection, or none.
    Engine::Ref<Server::Features::PurchaseFeature> PurchaseFeature() const;

    // Buys an offer, and updates the player's inventory and wallet. Fails without a connection or if the
    // server refuses; then nothing has changed.
    Engine::Task<PurchaseResponse> TryPurchase(Store::OfferData offer);

    // Completed when the current connection has received the player's inventory; cancelled when the
    // connection ends. None without a connection.
    std::optional<Engine::TaskSource<>> InitializationCompletionSource;

private:
    void OnServerChanged(const Connection::ConnectionController::ConnectionRef& connection);

    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<ProfileSystem::PrivateProfileService> _privateProfileService;
};

}
