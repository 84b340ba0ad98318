#pragma once

#include "boot/steps/Initializer.h"
#include "session/location/GeoLocationService.h"
#include "session/purchases/PurchaseService.h"
#include "store/catalogue/DynamicStoreService.h"
#include "ui/screenflow/ScreenManager.h"

// The steps for what is sold in the game.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Ends once the catalogues are there. If one can't be read, the service stays, but nothing can be bought.
class DynamicStoreInitializer final
    : public ServiceInitializer<Store::DynamicStoreService, Location::GeoLocationService> {
public:
    // With {0} in the place of the version.
    std::vector<std::string> _productionStores;
    std::vector<Store::DynamicStoreService::Cell> _storeCellConfigurations;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
    Engine::Ref<Store::DynamicStoreService> MakeService() override;
};

// Also tells the player's profile what is on offer.
class PurchaseServiceInitializer final
    : public ServiceInitializer<PurchaseSystem::PurchaseService, Connection::ConnectionController,
          ProfileSystem::PrivateProfileService, ScreenFlow::ScreenManager, Store::DynamicStoreService,
          ItemSystem::ItemService> {
protected:
    Engine::Ref<PurchaseSystem::PurchaseService> MakeService() override;
};

}
