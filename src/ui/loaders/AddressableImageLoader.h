/*
 * Puts a loaded sprite into a UI image, at the moment when the base class calls SetValue.
 */
#pragma once

#include "engine/ui/UiImage.h"
#include "ui/loaders/AAddressableLoader.h"

namespace Quenlow::AddressableExtras::Loaders {

// Loads the sprite of an image.
class AddressableImageLoader final : public AAddressableLoader<Engine::Sprite> {
public:
    Engine::Handle<Engine::UiImage> _image;

    const Engine::Handle<Engine::UiImage>& Image() const { return _image; }

    void SetImage(Engine::Handle<Engine::UiImage> image) { _image = std::move(image); }

protected:
    // The base passes null after a failed load. The image must be set by then.
    void SetValue(Engine::Ref<Engine::Sprite> value) override { _image->SetSprite(std::move(value)); }
};

}
