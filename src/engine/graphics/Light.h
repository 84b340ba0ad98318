#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// The sun: parallel light along the object's +z axis. Only the first enabled light counts.
class Light final : public Component {
public:
    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color) { _color = color; }

    bool CastsShadows() const { return _castsShadows; }

    void SetCastsShadows(bool castsShadows) { _castsShadows = castsShadows; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Color _color{1, 0.96f, 0.88f};
    bool _castsShadows = true;
};

}
