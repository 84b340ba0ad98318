#pragma once

#include "engine/graphics/Renderer.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// An icon over an object of the world, visible to the map's camera. Texture and colour are set on its
// renderer, so icons may share a material.
class MinimapIcon final : public Engine::Component {
public:
    // The shader properties for texture and colour, or LeaveAsIs.
    int _textureProperty = LeaveAsIs;
    int _colorProperty = LeaveAsIs;

    static constexpr int LeaveAsIs = -1;

    // None if there is no texture property. Setting it then does nothing.
    Engine::Ref<Engine::Texture> Icon() const;
    void SetIcon(Engine::Ref<Engine::Texture> icon);

    // None if there is no colour property. Setting it then does nothing, and neither does setting none.
    std::optional<Engine::Color> Color() const;
    void SetColor(const std::optional<Engine::Color>& color);

    // --- For authoring: the possible properties by name ---

    using Choices = std::vector<std::pair<std::string, int>>;

    Choices ListTextureProperties() const { return List(Engine::ShaderPropertyType::Texture); }

    Choices ListColorProperties() const { return List(Engine::ShaderPropertyType::Color); }

    void OnCreated() override { _renderer = Get<Engine::Renderer>(); }

private:
    Choices List(Engine::ShaderPropertyType type) const;

    Engine::Handle<Engine::Renderer> _renderer;
};

}
