#include "content/Colors.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Utils::ColorPalette;

namespace {

void BuildPalette(ColorPalette& palette) {
    palette._entries.Set("Friend", Color32(255, 214, 96));
    palette._entries.Set("Local", Color32(240, 122, 84));
    // "Local" for texts: it is readable on a dark plate.
    palette._entries.Set("LocalName", Color32(255, 196, 158));
    palette._entries.Set("Other", Color32(252, 249, 242));
    palette._entries.Set("Enemy", Color32(206, 52, 56));
}

}

ColorPalette::Reference PaletteColor(std::string name) {
    return {._palette = AssetOf(BuildPalette), ._name = std::move(name)};
}

}
