#pragma once

#include "things/houses/LandPlot.h"

namespace Quenlow::Zimbary::Gameplay::House {

// All plots of a world. Their order gives them their numbers, from 0.
class Neighborhood final : public Engine::Component {
public:
    std::vector<Engine::Handle<LandPlot>> _terrains;

    void OnCreated() override;
    void OnDestroyed() override;
};

}
