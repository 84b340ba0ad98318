#include "things/slots/OccupantView.h"

#include "foundation/scene/SceneExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/ViewComponent.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;
using namespace Entities::Components;

std::vector<Ref<Entities::AEntityComponent>> OccupantView::Construct(const EntityId&) {
    const auto occupant = Make<OccupantComponent>();
    occupant->VesselChanged().Subscribe(_onVesselChanged.Get(), &Changes::Invoke);
    return {occupant};
}

void OccupantView::Initialize(EntityActor& actor) {
    _viewTransform = actor.GetComponent<ViewComponent>()->Root->Transform();
    _transformComponent = actor.GetComponent<TransformComponent>();
}

Task<> OccupantView::OnVesselChanged(CancellationToken token, Vessel vessel) {
    if (!vessel) {
        Detach();
        co_return;
    }
    // The object may still be locked by its former vessel.
    UnlockTransform();
    const auto entities = Utils::ServiceLocator::Get<Entities::EntitySystem>();
    const Ref<ViewComponent> view = co_await entities->WaitForComponent<ViewComponent>(*vessel);
    // The object may have been destroyed with its room during the wait.
    if (token.IsCancelled() || IsDestroyed())
        co_return;
    const auto pivot = Utils::Extensions::ComputePivotLocals(*_viewTransform, _pivot);
    _viewTransform->Node().SetParent(view->Root.Get(), OnReparent::KeepLocalPlace);
    _viewTransform->SetLocalPosition(pivot.Position);
    _viewTransform->SetLocalRotation(pivot.InverseRotation);
    _occupancyLock = _transformComponent->Lock();
}

void OccupantView::Detach() {
    _viewTransform->Node().SetParent(nullptr, OnReparent::KeepLocalPlace);
    UnlockTransform();
}

void OccupantView::BakeOffsetFromModel(Engine::Transform& source) const {
    _pivot->SetLocalPosition(source.LocalPosition());
    _pivot->SetLocalRotation(source.LocalRotation());
    source.SetLocalPosition(Vector3(0));
    source.SetLocalRotation(Quaternion(1, 0, 0, 0));
}

}
