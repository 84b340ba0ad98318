#include "things/houses/HouseOccupantView.h"

#include "foundation/services/ServiceLocator.h"
#include "things/houses/House.h"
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
    // Until it has its plot, the house waits far below the world, where it pushes nobody aside.
    constexpr float Depth = 1000;
    _placeOnPlot = _viewTransform->LocalPosition();
    _viewTransform->SetLocalPosition(_placeOnPlot - Axis::Up * Depth);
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
    _viewTransform->SetLocalPosition(_placeOnPlot);
    _viewTransform->SetRotation(LookRotation(view->Root->Transform().Forward()));
    if (const auto house = Get<House>())
        house->ClearSite();
}

}
