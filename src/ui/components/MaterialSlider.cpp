#include "ui/components/MaterialSlider.h"

namespace Quenlow::Zimbary::Gameplay::UI {

void MaterialSlider::EnsureMaterial() {
    if (_tempMaterial)
        return;
    _tempMaterial = Engine::Make<Engine::Material>(*_material);
    _image->SetMaterial(_tempMaterial);
}

void MaterialSlider::ApplySliderValue(float value) {
    constexpr float SmallestChange = 0.001f;
    static const int Slider = Engine::ShaderPropertyId("_Slider");
    EnsureMaterial();
    if (std::abs(_sliderValue - value) <= SmallestChange)
        return;
    _sliderValue = value;
    _tempMaterial->SetFloat(Slider, value);
}

void MaterialSlider::OnDestroyed() {
    if (_image)
        _image->SetMaterial(nullptr);
    _tempMaterial = nullptr;
}

}
