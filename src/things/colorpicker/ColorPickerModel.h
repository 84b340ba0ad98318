#pragma once

#include "things/colorpicker/HSVUtil.h"

namespace Game::Scripts::Gameplay::UI::ColorPicker {

// The colour that the player is picking: a hue from the ring, made paler and darker within it.
class ColorPickerModel {
public:
    explicit ColorPickerModel(const Engine::Color& color);

    // Hue, saturation and value go from 0 to 1.
    float Hue() const { return _hue; }

    float Saturation() const { return _saturation; }

    float Value() const { return _brightness; }

    // The colour chosen on the ring.
    const Engine::Color& Color() const { return _color; }

    // The picked colour: the ring's hue with the chosen saturation and value.
    const Engine::Color& FinalColor() const { return _finalColor; }

    void UpdateSV(float saturation, float value);

    // Chooses a colour of the ring. Saturation and value stay.
    void UpdateRGB(const Engine::Color& color);

private:
    Engine::Color Mix() const;

    float _hue;
    float _saturation;
    float _brightness;
    Engine::Color _color;
    Engine::Color _finalColor;
};

}
