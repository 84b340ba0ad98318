/*
 * Creates the store's catalogue and the purchases that build on it. The catalogue depends on the
 * player's location, and the purchase step links the catalogue to the player's profile.
 */
#include "boot/steps/StoreInitializers.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using PurchaseSystem::PurchaseService;
using Store::DynamicStoreService;

Task<AStep::RunResult> DynamicStoreInitializer::Run(CancellationToken) {
    const Ref<DynamicStoreService> service = MakeService();
    ServiceLocator::Add(service);
    // The service is already registered here, but steps that require it wait until this call has
    // ended.
    co_await service->Initialize(_productionStores);
    co_return Done();
}

Ref<DynamicStoreService> DynamicStoreInitializer::MakeService() {
    return Make<DynamicStoreService>(
        _storeCellConfigurations, ServiceLocator::Get<Location::GeoLocationService>()->GeoLocation());
}

Ref<PurchaseService> PurchaseServiceInitializer::MakeService() {
    const auto profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>();
    const auto catalogue = ServiceLocator::Get<DynamicStoreService>();
    // The profile gets a function instead of the catalogue itself. An item counts as offered if an
    // offer id is found for it.
    profile->SetOfferLookup([catalogue](int item) { return catalogue->GetOfferIdForItem(item) != nullptr; });
    return Make<PurchaseService>(ServiceLocator::Get<Connection::ConnectionController>(), profile);
}

}
