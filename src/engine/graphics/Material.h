#pragma once

#include "engine/graphics/Shader.h"

namespace Engine {

// How a material's colour meets what lies behind it.
enum class Blending {
    Opaque,
    Transparent, // mixed by its alpha
    Additive,    // added to it, as light is
};

// A shader with values for its properties. Renderers share it.
class Material final : public Object, public ShaderValues {
public:
    // The usual material of the world: lit, with the properties "_Color" and "_MainTex".
    explicit Material(const Color& color = Color::White, Ref<Texture> texture = nullptr);

    explicit Material(Ref<Engine::Shader> shader);

    // One of its own with the same shader, values and blending.
    Material(const Material& original);

    const Ref<Engine::Shader>& Shader() const { return _shader; }

    // Whether its shader has this property.
    bool HasProperty(int id) const { return _shader->HasProperty(id); }

    // Its "_Color".
    Color MainColor() const;
    void SetMainColor(const Color& color);

    // Its "_MainTex".
    Ref<Texture> MainTexture() const;
    void SetMainTexture(Ref<Texture> texture);

    Engine::Blending Blending() const { return _blending; }

    void SetBlending(Engine::Blending blending) { _blending = blending; }

private:
    Ref<Engine::Shader> _shader;
    Engine::Blending _blending = Engine::Blending::Opaque;
};

}
