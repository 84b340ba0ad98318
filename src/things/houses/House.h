#pragma once

#include "engine/graphics/Renderer.h"
#include "things/houses/HouseNameBillboard.h"
#include "things/houses/OutsideEntityTracker.h"
#include "things/slots/SlotController.h"
#include "world/entities/AColorableView.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Stands on the root of each house's template. It shows the house's colour, tells its devices whose they are,
// and brings out who is inside when the house goes.
class House final : public Entities::AColorableView, public Engine::IDisposable {
public:
    // What takes the house's colour.
    std::vector<Engine::Handle<Engine::Renderer>> _renderers;
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // The seats.
    std::vector<Engine::Handle<SlotSystem::SlotController>> _slots;
    // Each has an IOwnableEntity: seats, switches and devices, which wait for their house (_manualRegister).
    std::vector<Engine::Handle<Engine::SceneNode>> _ownables;
    // Where people find themselves when the house goes.
    Engine::Handle<Engine::Transform> _safeRespawn;
    Engine::Handle<HouseNameBillboard> _billboard;
    Engine::Handle<OutsideEntityTracker> _tracker;

    Entities::EntityId Id() const { return _entity->Id(); }

    void SetColor(const Engine::Color& color) override;

    // The house's entity has been removed.
    void Dispose() override;

    void OnStarted() override;

    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    // In seconds, until what stood there before the house is hidden.
    static constexpr double StartDelay = 0.5;

    Engine::Task<> TellStart();

    const Engine::CancellationSource _cancellationTokenSource;
};

}
