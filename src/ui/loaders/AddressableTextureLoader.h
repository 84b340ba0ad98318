/*
 * Puts one loaded texture into up to two targets. The base class runs the load and calls SetValue,
 * which skips a target that is not set.
 */
#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/UiImage.h"
#include "ui/loaders/AAddressableLoader.h"

namespace Quenlow::AddressableExtras::Loaders {

// Loads the texture of a raw image, of a mesh, or of both.
class AddressableTextureLoader final : public AAddressableLoader<Engine::Texture> {
public:
    Engine::Handle<Engine::RawImage> _image;
    Engine::Handle<Engine::MeshRenderer> _renderer;

    const Engine::Handle<Engine::RawImage>& Image() const { return _image; }

    void SetImage(Engine::Handle<Engine::RawImage> image) { _image = std::move(image); }

    const Engine::Handle<Engine::MeshRenderer>& Renderer() const { return _renderer; }

    void SetRenderer(Engine::Handle<Engine::MeshRenderer> renderer) { _renderer = std::move(renderer); }

protected:
    // The null that follows a failed load goes to both targets too.
    void SetValue(Engine::Ref<Engine::Texture> value) override {
        // The value is not moved here, because the renderer below needs it as well.
        if (_image)
            _image->SetTexture(value);
        if (_renderer)
            _renderer->OwnMaterial().SetMainTexture(value);
    }
};

}
