#pragma once

#include "engine/ui/UiImage.h"
#include "ui/thumbnails/AThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

// Shows a thumbnail as a texture on a canvas. A picture that is already shown is loaded again.
class RawImageThumbnailController final : public AThumbnailController<Engine::Texture> {
public:
    Engine::Handle<Engine::RawImage> _thumbnailImage;

    const Engine::Ref<Engine::Texture>& Icon() const { return _thumbnailImage->Texture(); }

    void SetIcon(Engine::Ref<Engine::Texture> icon) { _thumbnailImage->SetTexture(std::move(icon)); }

protected:
    bool IsShown(const std::optional<Asset>&) const override { return false; }

private:
    Engine::Handle<Engine::Component> Target() const override { return _thumbnailImage; }

    void SetPicture(Engine::Ref<Engine::Texture> picture) override { SetIcon(std::move(picture)); }

    void SetColor(const Engine::Color& color) override { _thumbnailImage->SetColor(color); }
};

}
