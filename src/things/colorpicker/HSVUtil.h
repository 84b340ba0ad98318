#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// A colour by its hue in degrees, its saturation and its brightness, these two from 0 to 1.
struct HsvColor {
    double H = 0;
    double S = 0;
    double V = 0;

    // From 0 to 1.
    float NormalizedH() const { return static_cast<float>(H / 360); }

    float NormalizedS() const { return static_cast<float>(S); }

    float NormalizedV() const { return static_cast<float>(V); }
};

class HSVUtil {
public:
    HSVUtil() = delete;

    // Sees the colour as bytes, whose fractions are cut off.
    static HsvColor ConvertRgbToHsv(const Engine::Color& color);

    // Takes parts from 0 to 255.
    static HsvColor ConvertRgbToHsv(double red, double green, double blue);

    // Takes the hue in degrees.
    static Engine::Color ConvertHsvToRgb(double hue, double saturation, double value, float alpha);
};

}
