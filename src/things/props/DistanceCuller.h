#pragma once

#include "engine/graphics/Camera.h"

namespace Quenlow::Zimbary {

// Hides small objects beyond a distance, unless the player has chosen high quality.
class DistanceCuller final : public Engine::Component {
public:
    float _distance = 300;

    void OnStarted() override;

private:
    // The layer of small objects.
    static constexpr std::size_t Layer = 11;

    void Apply(bool highQuality);
};

}
