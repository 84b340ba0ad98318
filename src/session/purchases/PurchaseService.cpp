#include "session/purchases/PurchaseService.h"

#include "foundation/analytics/events/TransactionEvent.h"
#include "session/features/PrivateProfileFeature.h"

namespace Quenlow::Zimbary::Gameplay::PurchaseSystem {

using namespace Engine;
using Connection::ConnectionController;

PurchaseService::PurchaseService(Ref<ConnectionController> connectionController,
    Ref<ProfileSystem::PrivateProfileService> privateProfileService)
    : _connectionController(std::move(connectionController))
    , _privateProfileService(std::move(privateProfileService)) {
    _connectionController->ServerChanged().Subscribe(this, &PurchaseService::OnServerChanged);
    OnServerChanged(_connectionController->Connection());
}

Ref<Server::Features::PurchaseFeature> PurchaseService::PurchaseFeature() const {
    const auto& connection = _connectionController->Connection();
    return connection ? connection->Purchase : nullptr;
}

Task<PurchaseResponse> PurchaseService::TryPurchase(Store::OfferData offer) {
    const Ref<Server::Features::PurchaseFeature> feature = PurchaseFeature();
    if (!feature)
        throw InvalidOperationError("There is no connection to buy through.");
    const PurchaseResponse response = co_await feature->SendTryToPurchase(offer.Id, offer.Revision);
    const Ref<ProfileSystem::PrivateProfile> profile = _privateProfileService->Profile();
    profile->SetInventory(profile->Inventory() + *response.Items);
    profile->SetWallet(response.Wallet);
    Make<Vostra::VXCore::Analytics::DefaultEvents::NewTransactionEvents::TransactionEvent>("InAppStore", "",
        "", "", offer.Id, "", Server::Features::TextOf(response.Wallet),
        Server::Features::TextOf(response.Received))
        ->Send();
    co_return response;
}

void PurchaseService::OnServerChanged(const ConnectionController::ConnectionRef& connection) {
    if (const auto former = std::exchange(InitializationCompletionSource, std::nullopt))
        former->TrySetCancelled();
    if (!connection)
        return;
    const TaskSource<> ready;
    InitializationCompletionSource = ready;
    connection->PrivateProfile->InventorySetCompletionSource.Task().Then([ready] { ready.TrySetResult(); });
}

}
