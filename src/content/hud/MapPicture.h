#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

// What the map shows of the world: x and z.
inline constexpr Engine::Rect MapArea(-85, -65, 170, 170);

// The world from above, as it was when it was last drawn.
class MapPicture {
public:
    const Engine::Ref<Engine::RenderTexture>& Texture() const { return _texture; }

    // Draws what is there now.
    void Draw() const;

private:
    static constexpr int Side = 1024;

    const Engine::Ref<Engine::RenderTexture> _texture = Engine::Make<Engine::RenderTexture>(Side, Side);
};

// Draws it when the scene begins, and whenever another theme has dressed it.
class MapPainter final : public Engine::Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using ThemeItem = Engine::Ref<Quenlow::Zimbary::Gameplay::ItemSystem::Theme::PrivateServerThemeItem>;

    // Snow and light take some frames to come.
    void OnThemeChanged(const ThemeItem&) { _framesToWait = 10; }

    int _framesToWait = 0;
};

}
