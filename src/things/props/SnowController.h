#pragma once

#include "engine/graphics/Shader.h"
#include "engine/scene/Component.h"

// Sets the global shader parameters for snow and for the light's colour gradient.
class SnowController final : public Engine::Component {
public:
    bool _snow = false;
    // Repetitions of the snow's pattern: larger is finer.
    float _snowTiling = 0.1f;
    Engine::Color _snowColor = Engine::Color::White;
    bool _gradientTexture = true;
    Engine::Ref<Engine::Texture> gradientTexture;

    void OnFrame() override;
};
