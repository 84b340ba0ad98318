#include "content/dressing/Stage.h"

#include "avatar/screens/AvatarRenderView.h"
#include "avatar/screens/EditAvatarMovementProvider.h"
#include "content/avatar/View.h"
#include "content/building/Shapes.h"
#include "content/toolkit/FigureArea.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/cameras/CameraOrder.h"
#include "engine/graphics/Light.h"
#include "engine/scene/Scene.h"

namespace Content::Dressing {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Avatar::Screens;

namespace {

constexpr float FieldOfView = 30;

// Replaces the scene's lights and camera while the stage is enabled, and restores the lights afterwards.
// Keeps the figure in the middle of the screen's free area.
class Stage final : public Component {
public:
    Handle<Light> _light;
    // The parents of the cameras and their targets: moving a rig shifts the view sideways.
    std::vector<Handle<Engine::Transform>> _rigs;
    Handle<AvatarRenderView> _cameras;

    void OnEnabled() override {
        for (const Handle<Light>& light : FindAll<Light>()) {
            if (light.Get() == _light.Get())
                continue;
            light->SetEnabled(false);
            _dimmed.push_back(light);
        }
        if (!Camera::Main()) {
            SceneNode& node = Node().AddChild("Camera");
            node.SetTag("MainCamera");
            node.Add<CameraDirector>();
        }
    }

    void OnDisabled() override {
        for (const Handle<Light>& light : std::exchange(_dimmed, {})) {
            if (light)
                light->SetEnabled(true);
        }
    }

    void OnLate() override {
        KeepView();
        const Handle<Camera> camera = Camera::Main();
        if (!_area)
            _area = FindAny<FigureArea>();
        if (!camera || !_area)
            return;
        const std::array<Vector3, 4> corners = _area->Rectangle().WorldCorners();
        const Rect pixels = camera->PixelRectangle();
        // Offset of the free area from the middle of the screen, where 1 is the screen's right edge.
        const float aside = (corners[0].x + corners[2].x - 2 * pixels.Center().x) / pixels.Width;
        const float halfWidth = std::tan(FieldOfView / 2 * DegreesToRadians) * pixels.Width / pixels.Height;
        std::size_t index = 0;
        for (const auto& [target, view] : _cameras->_cameras) {
            const float distance = view->Transform().LocalPosition().z;
            // The cameras look along -z, so their right is at -x.
            _rigs.at(index++)->SetLocalPosition({aside * halfWidth * distance, 0, 0});
        }
    }

private:
    // Makes the stage's camera live again if another one was enabled after it: a new player's avatar enables
    // its own camera while this screen is still shown.
    void KeepView() const {
        const std::vector<VirtualCamera*>& enabled = Part<CameraOrder>().Enabled;
        if (enabled.empty() || enabled.back()->Node().IsBelow(Node()))
            return;
        for (const auto& [target, view] : _cameras->_cameras) {
            if (!view->IsActiveSelf())
                continue;
            view->SetActive(false);
            view->SetActive(true);
        }
    }

    std::vector<Handle<Light>> _dimmed;
    Handle<FigureArea> _area;
};

void AddCamera(SceneNode& root, Stage& stage, AvatarRenderView& cameras, AvatarCameraTarget target) {
    SceneNode& rig = root.AddChild(EnumeratorName(target));
    SceneNode& watched = rig.AddChild("Target");
    watched.Transform().SetLocalPosition({0, 0.76f, 0});
    SceneNode& node = rig.AddChild("View");
    node.SetActive(false);
    node.Transform().SetLocalPosition({0, 0.86f, 4.7f});
    auto& camera = node.Add<VirtualCamera>();
    camera._lens = {FieldOfView, 0.1f, 200};
    camera._lookAt = watched.Transform();
    stage._rigs.emplace_back(rig.Transform());
    cameras._cameras.Set(target, node);
    cameras._cameraTargets.Set(target, watched.Transform());
}

}

void BuildStage(SceneNode& root) {
    root.SetName("Stage");
    auto& stage = root.Add<Stage>();
    root.Add<EditAvatarMovementProvider>();
    Content::Avatar::BuildView(root.AddChild("Figure"), root, root);

    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    // Under snow, its top would look like the floor.
    ClearOfSnow(AddShape(root, "Step", disc, {222, 208, 186}, {{0, -0.06f, 0}, {1.8f, 0.12f, 1.8f}}));
    // The floor's shadow would be seen as teeth along the foot of the step.
    AddShape(root, "Floor", disc, {190, 214, 206}, {{0, -0.6f, 0}, {300, 0.96f, 300}})
        .Require<MeshRenderer>()
        .SetCastsShadows(false);

    SceneNode& sun = root.AddChild("Light");
    sun.Transform().SetLocalEuler({38, 205, 0});
    stage._light = sun.Add<Light>();

    auto& cameras = root.Add<AvatarRenderView>();
    stage._cameras = cameras;
    for (const auto& [target, name] : EnumeratorsOf<AvatarCameraTarget>())
        AddCamera(root, stage, cameras, target);
}

void BuildFullBodyStage(SceneNode& root) {
    BuildStage(root);
    root.Get<AvatarRenderView>()->ActivateCamera(AvatarCameraTarget::FullBody);
}

}
