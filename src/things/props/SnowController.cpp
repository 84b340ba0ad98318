#include "things/props/SnowController.h"

#include "engine/core/Runtime.h"

using namespace Engine;

void SnowController::OnFrame() {
    static const int Gradient = ShaderPropertyId("_LightingGradient");
    static const int Snow = ShaderPropertyId("_GlobalSnow");
    static const int Tiling = ShaderPropertyId("_SnowTiling");
    static const int SnowColor = ShaderPropertyId("_SnowColor");
    auto& globals = Part<ShaderGlobals>();
    if (_gradientTexture)
        globals.SetTexture(Gradient, gradientTexture);
    globals.SetFloat(Snow, _snow ? 1 : 0);
    if (!_snow)
        return;
    globals.SetFloat(Tiling, _snowTiling / 10);
    globals.SetColor(SnowColor, _snowColor);
}
