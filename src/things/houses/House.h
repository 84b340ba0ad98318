#pragma once

#include "engine/graphics/Renderer.h"
#include "things/houses/HouseNameBillboard.h"
#include "things/houses/OutsideEntityTracker.h"
#include "things/slots/SlotController.h"
#include "world/entities/AColorableView.h"
#include "world/entities/components/PublicOwnerComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The component on the root of each house's template. It shows the house's colour, registers the devices as
// the house's own, and moves people out when the house is built or removed.
class House final : public Entities::AColorableView, public Engine::IDisposable {
public:
    // The renderers that take the house's colour.
    std::vector<Engine::Handle<Engine::Renderer>> _renderers;
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // The seats.
    std::vector<Engine::Handle<SlotSystem::SlotController>> _slots;
    // Seats, switches and devices, each with an IOwnableEntity. They are marked _manualRegister, as the house
    // registers them.
    std::vector<Engine::Handle<Engine::SceneNode>> _ownables;
    // Where people are moved to when the house is built or removed, or when they leave it while it is locked.
    Engine::Handle<Engine::Transform> _safeRespawn;
    Engine::Handle<HouseNameBillboard> _billboard;
    Engine::Handle<OutsideEntityTracker> _tracker;

    Entities::EntityId Id() const { return _entity->Id(); }

    void SetColor(const Engine::Color& color) override;

    // Moves the local player out of the place of the house, also if he is in the air or in a car.
    void ClearSite() const;

    // Moves the local player out if he is inside. Returns whether he was.
    bool LetOut() const;

    // Moves everybody out, and clears away what has been put down in the house: it would hang in the air.
    // Called when the house's entity is removed.
    void Dispose() override;

    void OnStarted() override;

    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    // Seconds from the start until the item counts as started and its plot hides its vegetation.
    static constexpr double StartDelay = 0.5;

    Engine::Task<> SetStartedAfterDelay();

    // The things that have been put down on or in the house.
    std::vector<Entities::EntityId> LooseThings() const;

    Engine::Ref<Entities::Components::PublicOwnerComponent> _ownership;
    const Engine::CancellationSource _cancellationTokenSource;
};

}
