#pragma once

#include "engine/graphics/Camera.h"

namespace Quenlow::Zimbary {

// Spares players who don't want high quality the small things that are far away.
class DistanceCuller final : public Engine::Component {
public:
    float _distance = 300;

    void OnStarted() override;

private:
    // Of the small things.
    static constexpr std::size_t Layer = 11;

    void Apply(bool highQuality);
};

}
