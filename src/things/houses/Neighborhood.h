#pragma once

#include "things/houses/LandPlot.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Registers all plots of a world with HouseService. Their order gives them their numbers, from 0.
class Neighborhood final : public Engine::Component {
public:
    std::vector<Engine::Handle<LandPlot>> _terrains;

    void OnCreated() override;
    void OnDestroyed() override;
};

}
