#pragma once

#include "engine/graphics/Shader.h"

namespace Engine {

// How a material's colour is mixed with what lies behind it.
enum class Blending {
    Opaque,
    Transparent, // by its alpha
    Additive,    // added, as light is
};

// A shader with values for its properties. Several renderers can share a material.
class Material final : public Object, public ShaderValues {
public:
    // A lit material with the properties "_Color" and "_MainTex". It is transparent if the colour is.
    explicit Material(const Color& color = Color::White, Ref<Texture> texture = nullptr);

    explicit Material(Ref<Engine::Shader> shader);

    // Copies the shader, the values, the blending and the name.
    Material(const Material& original);

    const Ref<Engine::Shader>& Shader() const { return _shader; }

    // Whether the shader has this property; see ShaderPropertyId.
    bool HasProperty(int id) const { return _shader->HasProperty(id); }

    // The property "_Color".
    Color MainColor() const;
    void SetMainColor(const Color& color);

    // The property "_MainTex".
    Ref<Texture> MainTexture() const;
    void SetMainTexture(Ref<Texture> texture);

    Engine::Blending Blending() const { return _blending; }

    void SetBlending(Engine::Blending blending) { _blending = blending; }

private:
    Ref<Engine::Shader> _shader;
    Engine::Blending _blending = Engine::Blending::Opaque;
};

}
