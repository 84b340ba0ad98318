#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// The health bar over a character's head.
class HealthBar final : public Engine::Component {
public:
    Engine::Handle<Engine::SpriteRenderer> _renderer;

    void Show() { Node().SetActive(true); }

    void Hide() { Node().SetActive(false); }

    // The health is a fraction of 1.
    void SetHealth(float health) {
        _value = {health, Height};
        _renderer->SetSize(_value);
    }

private:
    static constexpr float Height = 1 / 17.0f;

    Engine::Vector2 _value;
};

}
