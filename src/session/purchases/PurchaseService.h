#pragma once

#include "session/connection/ConnectionController.h"
#include "session/features/PurchaseFeature.h"
#include "world/offers/OfferData.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::PurchaseSystem {

using Server::Features::PurchaseResponse;

// Buys what the store offers for the game's own money. A service.
class PurchaseService final : public Engine::Counted {
public:
    PurchaseService(Engine::Ref<Connection::ConnectionController> connectionController,
        Engine::Ref<ProfileSystem::PrivateProfileService> privateProfileService);

    // Of the present connection, or none.
    Engine::Ref<Server::Features::PurchaseFeature> PurchaseFeature() const;

    // Fails if the server refuses, or without a connection; then nothing has changed.
    Engine::Task<PurchaseResponse> TryPurchase(Store::OfferData offer);

    // Ends when the present connection has told what the player has; cancelled when it goes. None without a
    // connection.
    std::optional<Engine::TaskSource<>> InitializationCompletionSource;

private:
    void OnServerChanged(const Connection::ConnectionController::ConnectionRef& connection);

    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<ProfileSystem::PrivateProfileService> _privateProfileService;
};

}
