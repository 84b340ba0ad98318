#include "content/hud/MapPicture.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Environment.h"
#include "engine/scene/Scene.h"

namespace Content {

using namespace Engine;

void MapPicture::Draw() const {
    constexpr float Height = 60;
    SceneNode& node = NewNode("MapPainter");
    const Vector2 middle = MapArea.Center();
    node.Transform().SetPlacement({middle.x, Height, middle.y}, FromEuler(90, 0, 0));
    auto& camera = node.Add<Camera>();
    camera.SetEnabled(false);
    camera.SetOrthographic(true);
    camera.SetOrthographicSize(MapArea.Height / 2);
    camera.SetClearMode(ClearMode::Color);
    camera.SetBackgroundColor(Color32(143, 182, 112));
    camera.SetTargetTexture(_texture);
    // From up there everything is far away.
    auto& environment = Part<Environment>();
    const Environment usual = environment;
    environment.SetFog({});
    camera.Render();
    environment = usual;
    Destroy(node);
}

}
