/*
 * Declares the steps for the services of the world and for those around the player, such as
 * cameras, gestures, the hot bar, news and chat. Nearly all of them consist of a MakeService, and
 * the inherited Run registers what it returns. Entities, items, cameras and news require nothing,
 * while the others wait for the items, the connection or the location.
 */
#pragma once

#include "boot/steps/Initializer.h"
#include "player/cameras/CameraService.h"
#include "player/hand/GestureService.h"
#include "player/hand/HotBarModelService.h"
#include "session/chat/ChatService.h"
#include "session/location/GeoLocationService.h"
#include "social/news/InfluencerNewsService.h"
#include "world/entities/EntitySystem.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfileService.h"

// Start-up steps for entities, items, cameras, gestures and chat.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Provides the EntitySystem that the house and vehicle steps name as required.
class EntitySystemInitializer final : public ServiceInitializer<Entities::EntitySystem> {
protected:
    Engine::Ref<Entities::EntitySystem> MakeService() override {
        return Engine::Make<Entities::EntitySystem>();
    }
};

// Joins the separate lists into one service. A new list needs a field here and also an entry in
// the loop of MakeService, otherwise its items are left out.
class ItemServiceInitializer final : public ServiceInitializer<ItemSystem::ItemService> {
    using Items = Engine::Handle<ItemSystem::ListOfItems>;

public:
    // Each list may be none.
    Items _avatarItems;
    Items _holdableItems;
    Items _gestureItems;
    Items _houseItems;
    Items _vehicleItems;
    Items _audioItems;
    Items _contentPassItems;
    Items _privateServerThemesItems;
    Items _customWalkItems;
    Items _outfitItems;

protected:
    Engine::Ref<ItemSystem::ItemService> MakeService() override;
};

// Waits for the ItemService although it isn't passed to the constructor, so the items are
// registered before a profile exists.
class PrivateProfileInitializer final
    : public ServiceInitializer<ProfileSystem::PrivateProfileService, ItemSystem::ItemService> {
protected:
    Engine::Ref<ProfileSystem::PrivateProfileService> MakeService() override {
        return Engine::Make<ProfileSystem::PrivateProfileService>();
    }
};

class CameraServiceInitializer final : public ServiceInitializer<CameraSystem::CameraService> {
protected:
    Engine::Ref<CameraSystem::CameraService> MakeService() override {
        return Engine::Make<CameraSystem::CameraService>();
    }
};

// The required ConnectionController makes sure that the lookup in MakeService finds a controller.
class GestureServiceInitializer final
    : public ServiceInitializer<Gestures::GestureService, Connection::ConnectionController> {
protected:
    Engine::Ref<Gestures::GestureService> MakeService() override {
        return Engine::Make<Gestures::GestureService>(
            ServiceLocator::Get<Connection::ConnectionController>());
    }
};

// Dereferences the controller to pass it on, so here the order of the steps is essential: without
// a registered controller there would be nothing to refer to.
class HotBarServiceInitializer final
    : public ServiceInitializer<HotBar::HotBarModelService, Connection::ConnectionController> {
protected:
    Engine::Ref<HotBar::HotBarModelService> MakeService() override {
        return Engine::Make<HotBar::HotBarModelService>(
            *ServiceLocator::Get<Connection::ConnectionController>());
    }
};

// The service requests the news as soon as it is created.
class InfluencerNewsInitializer final : public ServiceInitializer<News::InfluencerNewsService> {
protected:
    // Adds a wait in front of the inherited Run, which still does the creation and the
    // registration.
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;

    Engine::Ref<News::InfluencerNewsService> MakeService() override {
        return Engine::Make<News::InfluencerNewsService>();
    }
};

// Whether chat is restricted is read once, when the service is made. The location step must have
// ended by then, as it registers its service before the location has been looked up, and an
// earlier read could come too soon.
class ChatServiceInitializer final : public ServiceInitializer<ChatSystem::ChatService,
                                         Connection::ConnectionController, Location::GeoLocationService> {
protected:
    Engine::Ref<ChatSystem::ChatService> MakeService() override {
        return Engine::Make<ChatSystem::ChatService>(ServiceLocator::Get<Connection::ConnectionController>(),
            ServiceLocator::Get<Location::GeoLocationService>()->IsChatRestricted());
    }
};

}
