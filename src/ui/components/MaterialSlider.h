#pragma once

#include "engine/graphics/Material.h"
#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Hands a number to the shader of an image, as its "_Slider". The image gets a material of its own for it.
class MaterialSlider final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _image;
    Engine::Ref<Engine::Material> _material;
    float _sliderValue = 0;

    // The smallest changes are not seen, and ignored.
    void ApplySliderValue(float value);

    void OnStarted() override { EnsureMaterial(); }

    void OnDestroyed() override;

private:
    void EnsureMaterial();

    Engine::Ref<Engine::Material> _tempMaterial;
};

}
