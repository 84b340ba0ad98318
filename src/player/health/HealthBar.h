#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// The bar over somebody's head that shows how well he is.
class HealthBar final : public Engine::Component {
public:
    Engine::Handle<Engine::SpriteRenderer> _renderer;

    void Show() { Node().SetActive(true); }

    void Hide() { Node().SetActive(false); }

    // A fraction of 1.
    void SetHealth(float health) {
        _value = {health, Height};
        _renderer->SetSize(_value);
    }

private:
    static constexpr float Height = 1 / 17.0f;

    Engine::Vector2 _value;
};

}
