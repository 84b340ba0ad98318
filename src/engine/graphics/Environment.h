#pragma once

#include "engine/graphics/Material.h"

namespace Engine {

// The sky, the ambient light and the fog of the world: Part<Environment>().
class Environment {
public:
    // A material of kind Sky; none for a plain sky of soft blue.
    const Ref<Material>& SkyMaterial() const { return _skyMaterial; }

    void SetSkyMaterial(Ref<Material> material) { _skyMaterial = std::move(material); }

    // The ambient light from above.
    const Color& SkyLight() const { return _skyLight; }

    // The ambient light from the ground below.
    const Color& GroundLight() const { return _groundLight; }

    void SetAmbientLight(const Color& sky, const Color& ground) {
        _skyLight = sky;
        _groundLight = ground;
    }

    // Fog thickens between two distances from the camera. Without a colour there is none.
    const std::optional<Color>& FogColor() const { return _fogColor; }

    float FogStart() const { return _fogStart; }

    float FogEnd() const { return _fogEnd; }

    void SetFog(std::optional<Color> color, float start = 50, float end = 300) {
        _fogColor = color;
        _fogStart = start;
        _fogEnd = end;
    }

private:
    Ref<Material> _skyMaterial;
    Color _skyLight{0.55f, 0.62f, 0.72f};
    Color _groundLight{0.42f, 0.38f, 0.36f};
    std::optional<Color> _fogColor;
    float _fogStart = 50;
    float _fogEnd = 300;
};

}
