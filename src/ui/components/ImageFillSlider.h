#pragma once

#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows a number from 0 to 1 as the filled part of an image.
class ImageFillSlider final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _image;

    void ApplySliderValue(float slider) { _image->SetFillAmount(slider); }
};

}
