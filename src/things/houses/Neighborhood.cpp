#include "things/houses/Neighborhood.h"

#include "things/houses/HouseService.h"

namespace Quenlow::Zimbary::Gameplay::House {

using Utils::ServiceLocator;

void Neighborhood::OnCreated() {
    const auto houses = ServiceLocator::Get<HouseService>();
    for (const Engine::Handle<LandPlot>& terrain : _terrains)
        houses->RegisterTerrain(*terrain);
}

void Neighborhood::OnDestroyed() {
    const auto houses = ServiceLocator::TryGet<HouseService>();
    if (!houses)
        return;
    for (const Engine::Handle<LandPlot>& terrain : _terrains)
        houses->UnregisterTerrain(*terrain);
}

}
