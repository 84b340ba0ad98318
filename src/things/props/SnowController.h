#pragma once

#include "engine/graphics/Shader.h"
#include "engine/scene/Component.h"

// Lets it snow on everything whose shader knows snow, and hands all shaders the colours of the light.
class SnowController final : public Engine::Component {
public:
    bool _snow = false;
    // How fine the snow's pattern is.
    float _snowTiling = 0.1f;
    Engine::Color _snowColor = Engine::Color::White;
    bool _gradientTexture = true;
    Engine::Ref<Engine::Texture> gradientTexture;

    void OnFrame() override;
};
