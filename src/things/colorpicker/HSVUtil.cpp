/*
 * Converts between RGB and HSV by dividing the hue circle into parts of 60 degrees. Going to HSV,
 * the brightest channel and the distance to the darkest give all three values; going back, the
 * sector decides which channel gets which of four levels.
 */
#include "things/colorpicker/HSVUtil.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

HsvColor HSVUtil::ConvertRgbToHsv(const Engine::Color& color) {
    const auto byte = [](float part) { return std::trunc(part * 255); };
    return ConvertRgbToHsv(byte(color.R), byte(color.G), byte(color.B));
}

HsvColor HSVUtil::ConvertRgbToHsv(double red, double green, double blue) {
    const double brightest = std::max({red, green, blue});
    const double range = brightest - std::min({red, green, blue});
    // Black has no brightest channel to divide by, so its saturation is set to 0.
    HsvColor result{0, brightest == 0 ? 0 : range / brightest, brightest / 255};
    // Greys have a range of 0 and would divide by it below; their hue stays 0.
    if (result.S == 0)
        return result;
    // The brightest channel decides in which third of the circle the hue lies.
    if (red == brightest)
        result.H = 60 * (green - blue) / range;
    else if (blue == brightest)
        result.H = 60 * (red - green) / range + 240;
    else
        result.H = 60 * (blue - red) / range + 120;
    // Reds that lean to blue come out negative: (255, 0, 128) gives about -30, which becomes 330.
    if (result.H < 0)
        result.H += 360;
    return result;
}

Engine::Color HSVUtil::ConvertHsvToRgb(double hue, double saturation, double value, float alpha) {
    const auto color = [alpha](double red, double green, double blue) {
        return Engine::Color(
            static_cast<float>(red), static_cast<float>(green), static_cast<float>(blue), alpha);
    };
    if (saturation == 0)
        return color(value, value, value);
    // A hue of 360 is the same red as 0. Unchanged, it would give sector 6 and end in the default
    // case as magenta.
    const double place = hue == 360 ? 0 : hue / 60;
    const double sector = std::trunc(place);
    const double fraction = place - sector;
    const double darkest = value * (1 - saturation);
    const double falling = value * (1 - saturation * fraction);
    const double rising = value * (1 - saturation * (1 - fraction));
    // Hue 90 at full saturation and value is sector 1 with fraction 0.5, so the result is (0.5, 1,
    // 0).
    switch (static_cast<int>(sector)) {
    case 0:
        return color(value, rising, darkest);
    case 1:
        return color(falling, value, darkest);
    case 2:
        return color(darkest, value, rising);
    case 3:
        return color(darkest, falling, value);
    case 4:
        return color(rising, darkest, value);
    default:
        return color(value, darkest, falling);
    }
}

}
