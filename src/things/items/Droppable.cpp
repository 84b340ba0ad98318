#include "things/items/Droppable.h"

#include "foundation/scene/SceneExtensions.h"
#include "world/entities/components/ViewComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

void Droppable::Initialize(EntityActor& actor) {
    _viewTransform = actor.GetComponent<Components::ViewComponent>()->Root->Transform();
    _transformComponent = actor.GetComponent<Components::TransformComponent>();
    _transformComponent->AnythingChanged().Subscribe(this, &Droppable::UpdateTransform);
    _transformComponent->InitialState().Subscribe(this, &Droppable::UpdateTransform);
}

// The pivot's offset is not rotated with the item: pivots are authored for items that stand upright.
void Droppable::UpdateTransform(const Engine::Counted&) {
    const auto pivot = Utils::Extensions::ComputePivotLocals(*_viewTransform, _pivot);
    _viewTransform->SetPosition(_transformComponent->Position() - pivot.InverseRotation * pivot.Position);
    _viewTransform->SetLocalRotation(
        Engine::FromEuler(_transformComponent->RotationEuler()) * pivot.InverseRotation);
}

}
