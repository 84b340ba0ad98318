#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

// The part of the world that the map shows, as x and z.
inline constexpr Engine::Rect MapArea(-85, -65, 170, 170);

// The map's picture: the world from above at the time of the last call of Draw.
class MapPicture {
public:
    const Engine::Ref<Engine::RenderTexture>& Texture() const { return _texture; }

    // Renders the picture anew.
    void Draw() const;

private:
    static constexpr int Side = 1024;

    const Engine::Ref<Engine::RenderTexture> _texture = Engine::Make<Engine::RenderTexture>(Side, Side);
};

// Renders the map's picture when the scene starts and after each change of the theme.
class MapPainter final : public Engine::Component {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using ThemeItem = Engine::Ref<Quenlow::Zimbary::Gameplay::ItemSystem::Theme::PrivateServerThemeItem>;

    // Snow and light change over some frames.
    void OnThemeChanged(const ThemeItem&) { _framesToWait = 10; }

    int _framesToWait = 0;
};

}
