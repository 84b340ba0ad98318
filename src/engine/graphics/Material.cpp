/*
 * Builds materials around a shader and reads and writes their main colour and texture, which live
 * among the shader values under ids looked up by name once, on first use.
 */
#include "engine/graphics/Material.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"

namespace Engine {

namespace {

int MainColorId() {
    static const int id = ShaderPropertyId("_Color");
    return id;
}

int MainTextureId() {
    static const int id = ShaderPropertyId("_MainTex");
    return id;
}

}

Material::Material(const Color& color, Ref<Texture> texture)
    : Material(Part<BuiltInShaders>().Lit()) {
    SetMainColor(color);
    if (texture)
        SetMainTexture(std::move(texture));
    // Chosen only here: a later SetMainColor leaves the blending as it is, whatever the alpha.
    if (color.A < 1)
        _blending = Engine::Blending::Transparent;
}

Material::Material(Ref<Engine::Shader> shader)
    : _shader(std::move(shader)) {
    if (!_shader)
        throw ArgumentNullError("shader");
}

Material::Material(const Material& original)
    : Object()
    , ShaderValues(original)
    , _shader(original._shader)
    , _blending(original._blending) {
    SetName(original.Name());
}

Color Material::MainColor() const {
    // Until a colour has been set, as in a material made from a shader alone, the shader's default
    // counts.
    return HasValue(MainColorId()) ? ColorOf(MainColorId()) : _shader->Defaults().ColorOf(MainColorId());
}

void Material::SetMainColor(const Color& color) {
    SetColor(MainColorId(), color);
}

Ref<Texture> Material::MainTexture() const {
    return TextureOf(MainTextureId());
}

void Material::SetMainTexture(Ref<Texture> texture) {
    SetTexture(MainTextureId(), std::move(texture));
}

}
