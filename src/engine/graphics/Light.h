#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// The sun: light that comes from everywhere at once, along the object's +z. The world has the first one that
// is on.
class Light final : public Component {
public:
    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color) { _color = color; }

    float Intensity() const { return _intensity; }

    void SetIntensity(float intensity) { _intensity = intensity; }

    bool CastsShadows() const { return _castsShadows; }

    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Color _color{1, 0.96f, 0.88f};
    float _intensity = 1;
    bool _castsShadows = true;
};

}
