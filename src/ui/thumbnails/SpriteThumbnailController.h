#pragma once

#include "engine/graphics/Renderer.h"
#include "ui/thumbnails/AThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

// Shows a thumbnail as a sprite in the world.
class SpriteThumbnailController final : public AThumbnailController<Engine::Sprite> {
public:
    Engine::Handle<Engine::SpriteRenderer> _spriteRenderer;

private:
    Engine::Handle<Engine::Component> Target() const override { return _spriteRenderer; }

    void SetPicture(Engine::Ref<Engine::Sprite> picture) override {
        _spriteRenderer->SetSprite(std::move(picture));
    }

    void SetColor(const Engine::Color& color) override { _spriteRenderer->SetColor(color); }
};

}
