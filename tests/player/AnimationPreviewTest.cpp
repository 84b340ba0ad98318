#include "avatar/TestAvatar.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widgets.h"
#include "player/character/PlayerMotor.h"
#include "player/preview/AnimationSceneMockServer.h"
#include "player/preview/AnimationSceneOrchestrator.h"
#include "player/preview/FreeLookPreviewController.h"
#include "player/preview/RemotePlaygroundPreviewController.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::AnimationPreview;
using Gameplay::Animation::MovementAnimationModule;
using Gameplay::Avatar::CharacterView;
using Gameplay::Character::PlayerMotor;
using Gameplay::MovementController::RemoteInterpolator;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Own = 8;
constexpr int Others = 9;

}

class AnimationSceneTest : public EngineTest {
protected:
    AnimationSceneTest() {
        SceneNode& scene = NewNode("Scene");
        scene.SetActive(false);
        auto& orchestrator = scene.Add<AnimationSceneOrchestrator>();

        Character = scene.AddChild("Character");
        Character->Add<CapsuleCollider>();
        Character->Add<PlayerMotor>();
        BuildView(Character->AddChild("View"));
        Module()._defaultVelocityProvider = Character;
        Camera = scene.AddChild("Camera").Add<Engine::Camera>();
        orchestrator._context = {Character, Camera};

        SceneNode& spawn = scene.AddChild("Spawn");
        spawn.Transform().SetPosition({1, 2, 3});
        const auto place = [&](PlaygroundPreviewController& playground) {
            playground._playground = scene.AddChild("Playground");
            playground._playground->SetActive(false);
            playground._spawnPoint = spawn.Transform();
            return Handle<PreviewModeController>(playground);
        };
        auto& freeLook = scene.Add<FreeLookPreviewController>();
        freeLook._root = scene.AddChild("Panel");
        Panel = freeLook._root->Add<UIAnimationController>();
        freeLook._uiAnimationController = Panel;
        Panel->_speedSlider = freeLook._root->AddChild("Speed").Add<Slider>();
        Panel->_groundToggle = freeLook._root->AddChild("Ground").Add<Toggle>();
        auto& remote = scene.Add<RemotePlaygroundPreviewController>();
        remote._root = scene.AddChild("Remote");
        remote._root->SetActive(false);
        SceneNode& copy = remote._root->AddChild("Copy");
        BuildView(copy);
        Copy = copy.Get<CharacterView>();
        remote._remoteRepresentation = Copy;
        remote._layerToHideFromMainCamera = Own;
        remote._layerToHideFromPreviewCamera = Others;
        using enum AnimationSceneOrchestrator::AnimationPreviewMode;
        orchestrator._previewModeMapping = {{FreeLook, Handle<PreviewModeController>(freeLook)},
            {Playground, place(scene.Add<PlaygroundPreviewController>())}, {RemotePlayground, place(remote)}};

        Modes = scene.AddChild("Modes").Add<DropDown>();
        Modes->SetOptions({"Free look", "Playground", "Remote playground"});
        orchestrator._previewModeDropdown = Modes;
        scene.SetActive(true);
        Turn();
    }

    MovementAnimationModule& Module() const {
        return *Character->GetInChildren<MovementAnimationModule>(Inactive::Included);
    }

    Handle<SceneNode> Character;
    Handle<Engine::Camera> Camera;
    Handle<UIAnimationController> Panel;
    Handle<CharacterView> Copy;
    Handle<DropDown> Modes;
};

TEST_F(AnimationSceneTest, EachPreviewModeRestoresTheAvatarWhenItEnds) {
    const auto motor = Character->Get<PlayerMotor>();
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(Panel->Node().IsActive());
        EXPECT_FALSE(motor->IsEnabled());
        EXPECT_TRUE(Module().IsEnabled());
        EXPECT_EQ(Module().CurrentVelocityProvider.Get(), Panel.Get());
        EXPECT_EQ(Camera->ClearMode(), ClearMode::Color);
        Panel->_speedSlider->SetValue(round == 0 ? 0.5f : 1);
        Panel->_groundToggle->SetValue(true);
        EXPECT_EQ(Panel->Velocity(), Vector3(round == 0 ? 0.5f : 1, 0, 0));
        EXPECT_TRUE(Panel->GroundingInfo().IsGrounded);

        Modes->SetValue(1);
        EXPECT_FALSE(Panel->Node().IsActive());
        EXPECT_TRUE(motor->IsEnabled());
        EXPECT_EQ(Module().CurrentVelocityProvider.Get(), motor.Get());
        EXPECT_EQ(Camera->ClearMode(), ClearMode::Sky);
        EXPECT_EQ(Character->Transform().Position(), Vector3(1, 2, 3));
        Modes->SetValue(0);
    }
}

TEST_F(AnimationSceneTest, EachCameraCanLeaveOutOneOfTheTwoAvatars) {
    Modes->SetValue(2);
    TurnUntil([this] { return Copy->IsReady(); });
    EXPECT_EQ(Copy->Transform().Position(), Vector3(1, 2, 3));
    EXPECT_EQ(Character->GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->Node().Layer(), Own);
    EXPECT_EQ(Copy->GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->Node().Layer(), Others);
    Modes->SetValue(0);
    EXPECT_EQ(Character->GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->Node().Layer(), 0);
    EXPECT_FALSE(Copy->Node().IsActive());
}

class AnimationSceneMockServerTest : public EngineTest {
protected:
    AnimationSceneMockServer& Server = NewNode("Server").Add<AnimationSceneMockServer>();
    std::vector<int> Played;

    void Send(int number, float latency) {
        Server._latencyAmplitudeMs = latency;
        Server.PlayOnRemoteWithDelay([this, number] { Played.push_back(number); });
    }
};

TEST_F(AnimationSceneMockServerTest, SamplesArriveLateButInOrder) {
    Server._latencyDistribution = Curve::Constant(1);
    Send(1, 0);
    EXPECT_THAT(Played, IsEmpty());
    Turn(0.01);
    EXPECT_THAT(Played, ElementsAre(1));
    Send(2, 300);
    Send(3, 100);
    Turn(0.1, 2);
    EXPECT_THAT(Played, ElementsAre(1));
    Turn(0.1, 3);
    EXPECT_THAT(Played, ElementsAre(1, 2, 3));

    Send(4, 100);
    Server.Node().SetActive(false);
    Server.Node().SetActive(true);
    Turn(0.1, 5);
    EXPECT_THAT(Played, ElementsAre(1, 2, 3));
    Server._latencyAmplitudeMs = -5;
    EXPECT_EQ(Server.RandomDelay(), 0);
    Server._latencyAmplitudeMs = 99.9f;
    EXPECT_EQ(Server.RandomDelay(), 99);
}

TEST_F(AnimationSceneMockServerTest, TheCopyFollowsItsSource) {
    SceneNode& source = NewNode("Source");
    Server._source = source.Transform();
    Server._remote = NewNode("Copy").Add<RemoteInterpolator>();
    for (int i = 0; i < 60; ++i) {
        source.Transform().SetPosition({0, 0, 5 + static_cast<float>(i) / 20});
        Server.SendMovementData(RemoteInterpolator::CalculateSequence(Clock::RealTime()));
        Turn(1 / 15.0);
    }
    EXPECT_NEAR(Server._remote->Transform().Position().z, 7.7f, 0.2f);
}
