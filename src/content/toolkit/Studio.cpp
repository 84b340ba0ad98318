#include "content/toolkit/Studio.h"

#include "engine/graphics/Light.h"

namespace Content {

using namespace Engine;

Camera& AddStudioCamera(SceneNode& parent, std::string name) {
    SceneNode& eye = parent.AddChild(std::move(name));
    auto& camera = eye.Add<Camera>();
    camera.SetEnabled(false);
    camera.SetFieldOfView(StudioFieldOfView);
    camera.SetNearClip(0.1f);
    camera.SetFarClip(20);
    camera.SetClearMode(ClearMode::Color);
    camera.SetBackgroundColor(Color::Clear);
    camera.SetLayers(LayerMask::Of(StudioLayer));
    // The light comes from beside the camera and moves with it.
    SceneNode& lamp = eye.AddChild("Light");
    lamp.Transform().SetLocalEuler({28, 24, 0});
    lamp.Add<Light>().SetEnabled(false);
    return camera;
}

}
