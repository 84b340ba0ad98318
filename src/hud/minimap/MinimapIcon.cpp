/*
 * Reads and writes one texture and one colour in the renderer's property block, each under a
 * shader property chosen by its id. With a negative id the getter yields none and the setter
 * returns before it touches the renderer.
 */
#include "hud/minimap/MinimapIcon.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;

Ref<Texture> MinimapIcon::Icon() const {
    return _textureProperty < 0 ? nullptr : _renderer->PropertyBlock().TextureOf(_textureProperty);
}

void MinimapIcon::SetIcon(Ref<Texture> icon) {
    if (_textureProperty < 0)
        return;
    // Starts from the present block, so that values set for other properties, such as the colour,
    // survive when the block is written back.
    ShaderValues block = _renderer->PropertyBlock();
    block.SetTexture(_textureProperty, std::move(icon));
    _renderer->SetPropertyBlock(std::move(block));
}

std::optional<Color> MinimapIcon::Color() const {
    if (_colorProperty < 0)
        return {};
    return _renderer->PropertyBlock().ColorOf(_colorProperty);
}

void MinimapIcon::SetColor(const std::optional<Engine::Color>& color) {
    if (_colorProperty < 0 || !color)
        return;
    ShaderValues block = _renderer->PropertyBlock();
    block.SetColor(_colorProperty, *color);
    _renderer->SetPropertyBlock(std::move(block));
}

MinimapIcon::Choices MinimapIcon::List(ShaderPropertyType type) const {
    Choices choices = {{"Leave as-is", LeaveAsIs}};
    // Looks the renderer up here, so the list doesn't depend on OnCreated having set _renderer.
    for (const Ref<Material>& material : Get<Renderer>()->SharedMaterials()) {
        for (const ShaderProperty& property : material->Shader()->Properties()) {
            if (property.Type == type)
                choices.emplace_back(property.Name, property.NameId);
        }
    }
    return choices;
}

}
