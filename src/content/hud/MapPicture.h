#pragma once

#include "engine/core/Runtime.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Component.h"

namespace Content {

// What the map shows of the world: x and z.
inline constexpr Engine::Rect MapArea(-85, -65, 170, 170);

// The world from above, as it was when its scene began.
class MapPicture {
public:
    const Engine::Ref<Engine::RenderTexture>& Texture() const { return _texture; }

    // Draws what is there now.
    void Draw() const;

private:
    static constexpr int Side = 1024;

    const Engine::Ref<Engine::RenderTexture> _texture = Engine::Make<Engine::RenderTexture>(Side, Side);
};

// Draws it when the scene begins.
class MapPainter final : public Engine::Component {
public:
    void OnStarted() override { Engine::Part<MapPicture>().Draw(); }
};

}
