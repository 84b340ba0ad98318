#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

// The part of the world that the map shows in full detail, as x and z.
inline constexpr Engine::Rect MapArea(-85, -65, 170, 170);
// The whole area of the map, with the same middle as MapArea. It contains all places that players can reach,
// and a margin around them.
inline constexpr Engine::Rect LandArea(-255, -235, 510, 510);

// The map's pictures: the world from above at the time of the last call of Draw.
class MapPicture {
public:
    // The picture of MapArea.
    const Engine::Ref<Engine::RenderTexture>& Texture() const { return _texture; }

    // The picture of LandArea, which has fewer details.
    const Engine::Ref<Engine::RenderTexture>& Land() const { return _land; }

    // Renders the pictures anew.
    void Draw() const;

private:
    static constexpr int Side = 1024;
    static constexpr int LandSide = 768;

    const Engine::Ref<Engine::RenderTexture> _texture = Engine::Make<Engine::RenderTexture>(Side, Side);
    const Engine::Ref<Engine::RenderTexture> _land = Engine::Make<Engine::RenderTexture>(LandSide, LandSide);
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
