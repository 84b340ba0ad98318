#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

namespace Content {

struct SkyColors {
    Engine::Color Top;
    Engine::Color Horizon;
    // Below the horizon.
    Engine::Color Bottom;
    // Two ranges of hills at the horizon, the nearer one first.
    Engine::Color Hills;
    Engine::Color FarHills;
    // The bright and the dark side of the clouds.
    Engine::Color Cloud;
    Engine::Color CloudShade;
};

// The material of a sky with distant hills and a few clouds. All of it is painted, so it costs no triangles.
Engine::Ref<Engine::Material> MakeSky(SkyColors colors);

// Moves the clouds of such skies slowly around the horizon.
class CloudDrift final : public Engine::Component {
public:
    void OnFrame() override;
};

}
