/*
 * Provides one shared step for things that players own, and uses it for houses and vehicles. Such
 * a service is registered twice, under its class and as the spawner of its items, and the spawner
 * entry is taken back first.
 */
#pragma once

#include "boot/steps/Initializer.h"
#include "player/players/PlayerService.h"
#include "things/houses/HouseService.h"
#include "things/vehicles/VehicleService.h"

// Start-up steps for houses and vehicles.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Also registers the service as the spawner of its items.
template <class TService, class TItem>
class PropertyInitializer : public ServiceInitializer<TService, Player::PlayerService,
                                Connection::ConnectionController, Entities::EntitySystem> {
public:
    Engine::Task<> DisposeAsync() override {
        // Removed without disposal, as the inherited call disposes of the same object.
        ServiceLocator::Remove<Entities::IItemSpawner<TItem>>(Utils::AutoDispose::No);
        return ServiceInitializer<TService, Player::PlayerService, Connection::ConnectionController,
            Entities::EntitySystem>::DisposeAsync();
    }

protected:
    Engine::Ref<TService> MakeService() override {
        const auto service = Engine::Make<TService>();
        // For houses this adds the HouseService as IItemSpawner of HouseItem. The inherited Run
        // then adds it as HouseService.
        ServiceLocator::Add<Entities::IItemSpawner<TItem>>(service);
        return service;
    }
};

// Both arguments must fit together, as TService is registered as the spawner of TItem.
class HouseInitialization final
    : public PropertyInitializer<House::HouseService, ItemSystem::Houses::HouseItem> {};

class VehicleInitialization final
    : public PropertyInitializer<Vehicle::VehicleService, ItemSystem::Vehicles::VehicleItem> {};

}
