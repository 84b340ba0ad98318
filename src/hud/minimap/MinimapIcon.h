#pragma once

#include "engine/graphics/Renderer.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// Marks an object of the world for cameras that look down on it. Its picture and colour are its renderer's
// own, whoever shares the material.
class MinimapIcon final : public Engine::Component {
public:
    // The shader's properties for both, or LeaveAsIs.
    int _textureProperty = LeaveAsIs;
    int _colorProperty = LeaveAsIs;

    static constexpr int LeaveAsIs = -1;

    // None without a property for it; then setting it does nothing.
    Engine::Ref<Engine::Texture> Icon() const;
    void SetIcon(Engine::Ref<Engine::Texture> icon);

    // The same; setting none does nothing either.
    std::optional<Engine::Color> Color() const;
    void SetColor(const std::optional<Engine::Color>& color);

    // --- For authors: what the properties can be, by name ---

    using Choices = std::vector<std::pair<std::string, int>>;

    Choices ListTextureProperties() const { return List(Engine::ShaderPropertyType::Texture); }

    Choices ListColorProperties() const { return List(Engine::ShaderPropertyType::Color); }

    void OnCreated() override { _renderer = Get<Engine::Renderer>(); }

private:
    Choices List(Engine::ShaderPropertyType type) const;

    Engine::Handle<Engine::Renderer> _renderer;
};

}
