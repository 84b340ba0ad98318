#include "things/houses/LandPlot.h"

#include "things/houses/HouseSelectionParams.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "world/entities/components/ItemComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntitySystem;
using Utils::ServiceLocator;

void LandPlot::OnCreated() {
    _screenManager = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    _construction->OpenHouseConstructionMenu().Subscribe(this, &LandPlot::OpenHouseConstructionMenu);
}

void LandPlot::OnStarted() {
    FollowSlot().Forget();
}

Task<> LandPlot::FollowSlot() {
    const auto slot = co_await ServiceLocator::Get<EntitySystem>()->WaitForComponent<SlotComponent>(SlotId());
    slot->OccupantChanged().Subscribe(this, &LandPlot::OnOccupantChanged);
}

void LandPlot::OnOccupantChanged(const OptionalId& house) {
    _construction->Node().SetActive(!house);
    if (house)
        HideTerrainFor(*house).Forget();
    else
        _terrainObject->SetActive(true);
}

// The vegetation stays until the house is visible.
Task<> LandPlot::HideTerrainFor(Entities::EntityId house) {
    const auto item = co_await ServiceLocator::Get<EntitySystem>()->WaitForComponent<ItemComponent>(house);
    if (item->HasStarted())
        HideTerrain();
    else
        item->ItemStarted().Subscribe(this, &LandPlot::HideTerrain);
}

void LandPlot::OpenHouseConstructionMenu() {
    const auto registry = ServiceLocator::TryGet<Main::ScreenRegistry>();
    if (!registry)
        return;
    _screenManager->SendTrigger(registry->GetScreenConfig(_triggeredScreenKey),
        HouseSelectionParams{.TerrainType = _type, .GotoSelection = true, .TerrainSlot = SlotId()});
}

}
