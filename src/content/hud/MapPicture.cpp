#include "content/hud/MapPicture.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Shader.h"
#include "engine/scene/Scene.h"
#include "flow/GameController.h"
#include "things/houses/House.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::House::House;
using Quenlow::Zimbary::Gameplay::Main::GameController;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

// Disables the renderers of the players' houses, and returns them.
std::vector<Handle<Renderer>> HideHouses() {
    std::vector<Handle<Renderer>> hidden;
    for (const Handle<House>& house : FindAll<House>()) {
        for (const Handle<Renderer>& renderer : house->Node().GetAllInChildren<Renderer>()) {
            if (!renderer->IsEnabled())
                continue;
            renderer->SetEnabled(false);
            hidden.push_back(renderer);
        }
    }
    return hidden;
}

}

void MapPicture::Draw() const {
    constexpr float Height = 60;
    SceneNode& node = NewNode("MapPainter");
    const Vector2 middle = MapArea.Center();
    node.Transform().SetPlacement({middle.x, Height, middle.y}, FromEuler(90, 0, 0));
    auto& camera = node.Add<Camera>();
    camera.SetEnabled(false);
    camera.SetOrthographic(true);
    camera.SetClearMode(ClearMode::Color);
    camera.SetBackgroundColor(Color32(143, 182, 112));
    // Fog would hide the ground from this height.
    auto& environment = Part<Environment>();
    const Environment usual = environment;
    environment.SetFog({});
    // Streets and roofs should stay recognizable, also under snow and in the evening.
    const Color& light = usual.SkyLight();
    constexpr float Least = 0.68f;
    environment.SetAmbientLight(
        {std::max(light.R, Least), std::max(light.G, Least), std::max(light.B, Least)}, usual.GroundLight());
    static const int SnowId = ShaderPropertyId("_GlobalSnow");
    auto& globals = Part<ShaderGlobals>();
    const float snow = globals.FloatOf(SnowId);
    globals.SetFloat(SnowId, snow * 0.55f);
    // Houses come and go while the picture stays. The map has icons for them.
    const std::vector<Handle<Renderer>> houses = HideHouses();
    for (const auto& [area, texture] : {std::pair(MapArea, _texture), {LandArea, _land}}) {
        camera.SetOrthographicSize(area.Height / 2);
        camera.SetTargetTexture(texture);
        camera.Render();
    }
    for (const Handle<Renderer>& renderer : houses)
        renderer->SetEnabled(true);
    globals.SetFloat(SnowId, snow);
    environment = usual;
    Destroy(node);
}

void MapPainter::OnStarted() {
    Part<MapPicture>().Draw();
    if (const auto game = ServiceLocator::TryGet<GameController>())
        game->ThemeChangedEvent().Subscribe(this, &MapPainter::OnThemeChanged);
}

void MapPainter::OnFrame() {
    if (_framesToWait > 0 && --_framesToWait == 0)
        Part<MapPicture>().Draw();
}

void MapPainter::OnDestroyed() {
    if (const auto game = ServiceLocator::TryGet<GameController>())
        game->ThemeChangedEvent().Unsubscribe(this, &MapPainter::OnThemeChanged);
}

}
