#pragma once

#include "engine/ui/UiImage.h"
#include "ui/thumbnails/AThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

// Shows a thumbnail as a sprite on a canvas.
class ThumbnailController final : public AThumbnailController<Engine::Sprite> {
public:
    Engine::Handle<Engine::UiImage> _thumbnailImage;

private:
    Engine::Handle<Engine::Component> Target() const override { return _thumbnailImage; }

    void SetPicture(Engine::Ref<Engine::Sprite> picture) override {
        _thumbnailImage->SetSprite(std::move(picture));
    }

    void SetColor(const Engine::Color& color) override { _thumbnailImage->SetColor(color); }

    void SetPreservesAspect(bool preservesAspect) override {
        _thumbnailImage->SetPreservesAspect(preservesAspect);
    }
};

}
