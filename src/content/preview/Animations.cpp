#include "content/preview/Animations.h"

#include "content/Avatar.h"
#include "content/avatar/View.h"
#include "content/building/Shapes.h"
#include "content/toolkit/Look.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/graphics/Light.h"
#include "player/cameras/CameraService.h"
#include "player/character/CharacterController.h"
#include "player/preview/AnimationSceneMockClient.h"
#include "player/preview/AnimationSceneOrchestrator.h"
#include "player/preview/AnimationTestSceneDependencies.h"
#include "player/preview/FreeLookPreviewController.h"
#include "player/preview/RemotePlaygroundPreviewController.h"
#include "ui/input/CameraControl.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::AnimationPreview;
using Gameplay::Character::CharacterController;
using Gameplay::MovementController::RemoteInterpolator;
using Gameplay::Utils::ServiceLocator;

namespace {

// The layers of the avatar that the player steers, and of the copy that other players would see.
constexpr int OwnLayer = 20;
constexpr int CopyLayer = 21;

constexpr Vector3 Start(0, 0.1f, 0);

void AddServices(SceneNode& scene) {
    SceneNode& input = scene.AddChild("Input");
    input.Add<AnimationTestSceneDependencies>()._current = input.Add<UiInputModule>();
    // Handles the avatar's camera, the only one in this scene.
    ServiceLocator::Add(Make<Gameplay::CameraSystem::CameraService>());
}

Camera& AddCamera(SceneNode& parent, std::string name, int hiddenLayer) {
    auto& camera = parent.AddChild(std::move(name)).Add<Camera>();
    camera.SetBackgroundColor({0.72f, 0.8f, 0.84f});
    camera.SetLayers({LayerMask::All().Bits & ~LayerMask::Of(hiddenLayer).Bits});
    return camera;
}

// Adds a playground for running, climbing, jumping and wading.
SceneNode& AddPlayground(SceneNode& scene) {
    constexpr Color32 Ground(206, 214, 196);
    constexpr Color32 Block(222, 176, 132);
    constexpr Color32 Pond(110, 178, 205);
    SceneNode& playground = scene.AddChild("Playground");
    playground.SetActive(false);
    MakeSolid(AddBox(playground, "Ground", Ground, {{0, -0.5f, 0}, {60, 1, 60}}));
    for (int i = 0; i < 6; ++i) {
        const float height = 0.25f * static_cast<float>(i + 1);
        MakeSolid(AddBox(playground, "Step", Block,
            {{6, height / 2, 4 + 0.6f * static_cast<float>(i)}, {3, height, 0.6f}}));
    }
    MakeSolid(AddBox(playground, "Ramp", Block, {{-6, 0.6f, 6}, {3, 0.2f, 6}, {-18, 0, 0}}));
    SceneNode& pond = MakeSolid(AddBox(playground, "Pond", Pond, {{0, 0.02f, -9}, {8, 0.04f, 6}}));
    pond.SetTag(GroundingInfo::WATER_TAG);
    return playground;
}

SceneNode& AddInterface(SceneNode& scene, AnimationSceneOrchestrator& orchestrator) {
    SceneNode& screen = scene.AddChild("Interface");
    AddCanvas(screen);
    screen.Add<CanvasRaycaster>();
    // An area below all other widgets, on which a drag turns the camera.
    auto& area = AddWidget<UiImage>(screen, "Look");
    area.Rectangle().Fill();
    area.SetColor(Color::Clear);
    area.Node().Add<Gameplay::InputSystem::CameraControl>()._controlPath = "<VirtualMouse>/delta";
    DropDown& modes = MakeDropDown(screen, "Modes", {"Free look", "Playground", "Remote playground"});
    modes.Rectangle().Place({0, 1}, {420, 72}, {270, -76});
    StyleAsPlate(*modes.Get<UiImage>(), Ink);
    orchestrator._previewModeDropdown = modes;
    return screen;
}

void AddFreeLook(SceneNode& screen, FreeLookPreviewController& mode) {
    UiImage& paper = AddPlate(screen, "Panel", Paper);
    paper.Rectangle().Place({0, 1}, {420, 240}, {270, -250});
    paper.Node().SetActive(false);
    mode._root = paper.Node();
    AddText(paper.Node(), "Speed label", "Speed", 28).Rectangle().Fill(30, 0, 30, 24);
    Slider& speed = MakeSlider(paper.Node(), "Speed");
    speed.Rectangle().Place({0.5f, 1}, {360, 48}, {0, -100});
    speed.SetLimits(0, 10);
    Toggle& ground = MakeToggle(paper.Node(), "Ground", "On the ground");
    ground.Rectangle().Place({0.5f, 0}, {360, 56}, {0, 60});
    ground.SetValue(true);
    ground.GetInChildren<UiText>(Inactive::Included)->SetColor(Ink);
    auto& panel = paper.Node().Add<UIAnimationController>();
    panel._speedSlider = speed;
    panel._groundToggle = ground;
    mode._uiAnimationController = panel;
}

void AddRemote(SceneNode& scene, RemotePlaygroundPreviewController& mode, SceneNode& character) {
    SceneNode& root = scene.AddChild("Remote");
    root.SetActive(false);
    mode._root = root;
    mode._layerToHideFromMainCamera = OwnLayer;
    mode._layerToHideFromPreviewCamera = CopyLayer;

    SceneNode& copy = root.AddChild("Copy");
    auto& interpolator = copy.Add<RemoteInterpolator>();
    copy.Add<GroundProbe>();
    auto& view = Avatar::BuildView(copy.AddChild("View"), copy, copy);
    view.ChangeDna({0, {184, 128, 90}, {44, 36, 36}});
    Avatar::Dress(*view.GetInChildren<AvatarAssembly::AssembledAvatar>(Inactive::Included),
        {{184, 128, 90}, {44, 36, 36},
            {{"Hair", "Curls"}, {"Top", "StripedShirt"}, {"Legs", "Shorts"}, {"Shoes", "Sneakers"}}});
    mode._remoteRepresentation = view;

    SceneNode& server = root.AddChild("Server");
    auto& mock = server.Add<AnimationSceneMockServer>();
    mock._source = character.Transform();
    mock._remote = interpolator;
    mock._latencyAmplitudeMs = 150;
    mock._latencyDistribution = Curve::EaseInOut(0, 0.2f, 1, 1);
    auto& client = server.Add<AnimationSceneMockClient>();
    client._mockServer = mock;
    client._local = character.Get<CharacterController>();

    // A second view in the corner with the steered avatar. The main camera shows the copy.
    Camera& own = AddCamera(root, "Own view", CopyLayer);
    own.SetViewRectangle({0.68f, 0.64f, 0.3f, 0.32f});
    own.SetDrawOrder(1);
    own.Node().Add<CameraDirector>();
}

}

void BuildAnimations(Scene& scene) {
    SceneNode& root = scene.Add("Animations");
    AddServices(root);
    SceneNode& sun = root.AddChild("Sun");
    sun.Transform().SetLocalEuler({46, 30, 0});
    sun.Add<Light>();
    Camera& main = AddCamera(root, "Camera", OwnLayer);
    main.Node().SetTag("MainCamera");
    main.Node().Add<CameraDirector>();

    SceneNode& character = root.AddChild("Character");
    BuildAvatar(character);
    Avatar::Dress(*character.GetInChildren<AvatarAssembly::AssembledAvatar>(Inactive::Included),
        {{240, 194, 160}, {96, 62, 44},
            {{"Hair", "Tousled"}, {"Top", "Tee"}, {"Legs", "Jeans"}, {"Shoes", "Sneakers"}}});
    character.Transform().SetLocalPosition(Start);
    SceneNode& spawn = root.AddChild("Start");
    spawn.Transform().SetLocalPosition(Start);

    auto& orchestrator = root.Add<AnimationSceneOrchestrator>();
    orchestrator._context = {character, main};
    auto& freeLook = root.Add<FreeLookPreviewController>();
    auto& walking = root.Add<PlaygroundPreviewController>();
    auto& remote = root.Add<RemotePlaygroundPreviewController>();
    SceneNode& playground = AddPlayground(root);
    for (PlaygroundPreviewController* const mode :
        {&walking, static_cast<PlaygroundPreviewController*>(&remote)}) {
        mode->_playground = playground;
        mode->_spawnPoint = spawn.Transform();
    }
    SceneNode& screen = AddInterface(root, orchestrator);
    AddFreeLook(screen, freeLook);
    AddRemote(root, remote, character);
    using enum AnimationSceneOrchestrator::AnimationPreviewMode;
    orchestrator._previewModeMapping = {{FreeLook, Handle<PreviewModeController>(freeLook)},
        {Playground, Handle<PreviewModeController>(walking)},
        {RemotePlayground, Handle<PreviewModeController>(remote)}};
}

}
