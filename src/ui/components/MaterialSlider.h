#pragma once

#include "engine/graphics/Material.h"
#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Sets the property "_Slider" of an image's shader. The image gets its own copy of the material for this.
class MaterialSlider final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _image;
    Engine::Ref<Engine::Material> _material;
    float _sliderValue = 0;

    // Changes that are too small to be seen are ignored.
    void ApplySliderValue(float value);

    void OnStarted() override { EnsureMaterial(); }

    void OnDestroyed() override;

private:
    void EnsureMaterial();

    Engine::Ref<Engine::Material> _tempMaterial;
};

}
