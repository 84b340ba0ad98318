/*
 * Holds a colour split into hue, saturation and brightness, and mixes the final colour anew
 * whenever one slider changes its part.
 */
#include "things/colorpicker/ColorPickerModel.h"

namespace Game::Scripts::Gameplay::UI::ColorPicker {

using Quenlow::Zimbary::Gameplay::UI::ColorPicker::HsvColor;
using Quenlow::Zimbary::Gameplay::UI::ColorPicker::HSVUtil;

ColorPickerModel::ColorPickerModel(const Engine::Color& color)
    : _finalColor(color) {
    const HsvColor hsv = HSVUtil::ConvertRgbToHsv(color);
    _hue = hsv.NormalizedH();
    _saturation = hsv.NormalizedS();
    _brightness = hsv.NormalizedV();
    // The ring shows the pure hue: a dark red of (0.5, 0, 0) gives full red here and a brightness
    // of 127/255.
    _color = HSVUtil::ConvertHsvToRgb(hsv.H, 1, 1, 1);
}

void ColorPickerModel::UpdateSV(float saturation, float value) {
    _saturation = saturation;
    _brightness = value;
    _finalColor = Mix();
}

void ColorPickerModel::UpdateRGB(const Engine::Color& color) {
    _color = color;
    // Only the hue is taken over, so the chosen shade survives a move on the ring.
    _hue = HSVUtil::ConvertRgbToHsv(color).NormalizedH();
    _finalColor = Mix();
}

Engine::Color ColorPickerModel::Mix() const {
    return HSVUtil::ConvertHsvToRgb(_hue * 360, _saturation, _brightness, _color.A);
}

}
