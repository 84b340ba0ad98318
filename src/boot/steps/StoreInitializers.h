#pragma once

#include "boot/steps/Initializer.h"
#include "session/location/GeoLocationService.h"
#include "session/purchases/PurchaseService.h"
#include "store/catalogue/DynamicStoreService.h"
#include "ui/screenflow/ScreenManager.h"

// Start-up steps for the store.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Ends once the catalogues are loaded. If one can't be read, the service stays registered, but nothing can be
// bought.
class DynamicStoreInitializer final
    : public ServiceInitializer<Store::DynamicStoreService, Location::GeoLocationService> {
public:
    // Addresses of the catalogues, with {0} as a placeholder for the version.
    std::vector<std::string> _productionStores;
    std::vector<Store::DynamicStoreService::Cell> _storeCellConfigurations;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
    Engine::Ref<Store::DynamicStoreService> MakeService() override;
};

// Also lets the player's profile look up offers.
class PurchaseServiceInitializer final
    : public ServiceInitializer<PurchaseSystem::PurchaseService, Connection::ConnectionController,
          ProfileSystem::PrivateProfileService, ScreenFlow::ScreenManager, Store::DynamicStoreService,
          ItemSystem::ItemService> {
protected:
    Engine::Ref<PurchaseSystem::PurchaseService> MakeService() override;
};

}
