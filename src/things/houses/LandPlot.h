#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "things/houses/HouseConstruction.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/SlotComponent.h"
#include "world/items/HouseItem.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A piece of land for one house. While it is free, it shows its sign and what grows there.
class LandPlot final : public Engine::Component {
public:
    using TerrainType = ItemSystem::Houses::TerrainType;

    TerrainType _type = TerrainType::Grass;
    Engine::Handle<HouseConstruction> _construction;
    // Sees the whole plot.
    Engine::Handle<Engine::VirtualCamera> _camera;
    // The screen for choosing a house, by its key in the ScreenRegistry.
    std::string _triggeredScreenKey;
    // An entity of its own, with a SimpleSlot. The house stands where it is, with the same front.
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _slot;
    // Where players arrive who travel to the plot.
    Engine::Handle<Engine::Transform> _teleportPivot;
    // What is there only while the plot is free.
    Engine::Handle<Engine::SceneNode> _terrainObject;

    // What a house takes, and whoever asks for one names.
    Entities::EntityId SlotId() const { return _slot->Id(); }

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
