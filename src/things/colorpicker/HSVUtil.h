#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// A colour as hue in degrees, saturation and value. The latter two go from 0 to 1.
struct HsvColor {
    double H = 0;
    double S = 0;
    double V = 0;

    // The normalized values go from 0 to 1.
    float NormalizedH() const { return static_cast<float>(H / 360); }

    float NormalizedS() const { return static_cast<float>(S); }

    float NormalizedV() const { return static_cast<float>(V); }
};

// Converts colours between RGB and HSV.
class HSVUtil {
public:
    HSVUtil() = delete;

    // Truncates each channel to a whole byte before the conversion.
    static HsvColor ConvertRgbToHsv(const Engine::Color& color);

    // The channels go from 0 to 255.
    static HsvColor ConvertRgbToHsv(double red, double green, double blue);

    // The hue is in degrees, the other values go from 0 to 1.
    static Engine::Color ConvertHsvToRgb(double hue, double saturation, double value, float alpha);
};

}
