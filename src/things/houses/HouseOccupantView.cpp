#include "things/houses/HouseOccupantView.h"

#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/ViewComponent.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using namespace Entities::Components;

std::vector<Ref<Entities::AEntityComponent>> HouseOccupantView::Construct(const Entities::EntityId&) {
    const auto occupant = Make<OccupantComponent>();
    occupant->VesselChanged().Subscribe(_onVesselChanged.Get(), &Changes::Invoke);
    return {occupant};
}

void HouseOccupantView::Initialize(Entities::EntityActor& actor) {
    _viewTransform = actor.GetComponent<ViewComponent>()->Root->Transform();
}

Task<> HouseOccupantView::OnVesselChanged(CancellationToken token, Vessel vessel) {
    if (!vessel) {
        _viewTransform->Node().SetParent(nullptr);
        co_return;
    }
    const auto entities = Utils::ServiceLocator::Get<Entities::EntitySystem>();
    const Ref<ViewComponent> view = co_await entities->WaitForComponent<ViewComponent>(*vessel);
    // Meanwhile the house may have got another plot or been destroyed.
    if (token.IsCancelled() || !_viewTransform)
        co_return;
    _viewTransform->Node().SetParent(view->Root.Get(), OnReparent::KeepLocalPlace);
    _viewTransform->SetRotation(LookRotation(view->Root->Transform().Forward()));
}

}
