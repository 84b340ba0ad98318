#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "things/houses/HouseConstruction.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/SlotComponent.h"
#include "world/items/HouseItem.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A piece of land for one house. While it is free, it shows its sign and its vegetation.
class LandPlot final : public Engine::Component {
public:
    using TerrainType = ItemSystem::Houses::TerrainType;

    TerrainType _type = TerrainType::Grass;
    Engine::Handle<HouseConstruction> _construction;
    // Shows the whole plot.
    Engine::Handle<Engine::VirtualCamera> _camera;
    // Key in ScreenRegistry of the screen for choosing a house.
    std::string _triggeredScreenKey;
    // The plot's slot, an entity with a SimpleSlot. The house takes its position and front from it.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _slot;
    // Where players arrive who teleport to the plot.
    Engine::Handle<Engine::Transform> _teleportPivot;
    // Visible only while the plot is free.
    Engine::Handle<Engine::SceneNode> _terrainObject;

    // The slot's entity, by which requests for a house name the plot. An empty id once the player is leaving
    // the room, which removes its entities first.
    Entities::EntityId SlotId() const { return _slot ? _slot->Id() : Entities::EntityId(); }

    TerrainType Type() const { return _type; }

    const Engine::Handle<Engine::VirtualCamera>& Camera() const { return _camera; }

    const Engine::Handle<Engine::Transform>& TeleportPivot() const { return _teleportPivot; }

    void OnCreated() override;
    void OnStarted() override;

private:
    using OptionalId = Entities::Components::SlotComponent::Optional;

    Engine::Task<> FollowSlot();
    void OnOccupantChanged(const OptionalId& house);
    Engine::Task<> HideTerrainFor(Entities::EntityId house);

    void HideTerrain() { _terrainObject->SetActive(false); }

    void OpenHouseConstructionMenu();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
};

}
