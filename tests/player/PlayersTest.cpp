#include "player/PlayersTest.h"

#include "avatar/TestAvatar.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/scene/Scene.h"
#include "engine/ui/WorldText.h"
#include "net/server/GravelwingServer.h"
#include "physics/BoxCollider.h"
#include "player/hand/GestureService.h"
#include "player/hand/HotBarModelService.h"
#include "player/hud/HUDService.h"
#include "player/movement/DefaultHorizontalMovement.h"
#include "player/movement/DefaultVerticalMovement.h"
#include "player/players/LocalPlayable.h"
#include "protocol/onboarding.pb.h"
#include "session/features/FriendsFeature.h"
#include "session/features/ProfileFeature.h"
#include "session/friends/IWriteHandle.h"
#include "session/KnownPlayer.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/ItemService.h"
#include "world/profile/PrivateProfileService.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::Gameplay;
using Character::CharacterController;
using Entities::EntityId;
using Entities::Behaviours::EntityBehaviour;
using Server::Gravelwing::GravelwingServer;
using Utils::ServiceLocator;

namespace {

// A friends service without friends.
class NoFriends final : public Counted, public FriendsSystem::IWriteHandle {
public:
    void UpdateFriendshipFromServer(
        const ProfileSystem::UserId&, const Ref<FriendsSystem::IFriendshipEntry>&, bool) override {}

    bool IsFriend(const ProfileSystem::UserId&) const override { return false; }
};

void BuildWalking(MovementController::DataProviders::DefaultHorizontalMovementData&) {}

void BuildJumping(MovementController::DataProviders::DefaultVerticalMovementData&) {}

void BuildMovements(MovementController::DataProviders::MovementDataMap& map) {
    map._defaultMovementData = {AssetOf(BuildWalking), AssetOf(BuildJumping)};
}

template <class T>
T& AddCamera(SceneNode& parent, std::string name) {
    SceneNode& node = parent.AddChild(std::move(name));
    node.SetActive(false);
    return node.Add<T>();
}

// Adds the constraints of arms that hold weapons.
void AddArms(SceneNode& root) {
    SceneNode& arms = root.AddChild("Arms");
    auto& rigging = arms.Add<Player::PlayerRigging>();
    const auto aim = [&] {
        auto& constraint = arms.Add<AimConstraint>();
        constraint.SetBone(arms.Transform());
        return Handle<AimConstraint>(constraint);
    };
    rigging._headAimConstraint = aim();
    rigging._chestAimConstraint = aim();
    rigging._rightShoulderConstraint = aim();
    rigging._rightArmConstraint = aim();
    rigging._right2HConstraint = aim();
    rigging._left2HConstraint = arms.Add<TwoBoneConstraint>();
    rigging._shooterTarget = arms.AddChild("Target");
}

Transform& AddHead(SceneNode& root) {
    SceneNode& head = root.AddChild("Head");
    auto& text = head.AddChild("Balloon").AddChild("Text");
    auto& balloon = text.Parent()->Add<ChatSystem::ChatBalloon>();
    balloon._content = text.Add<WorldText>();
    balloon._showUpAnimation = text.Parent()->Add<ScaleTween>();
    return head.Transform();
}

void BuildLocal(SceneNode& root) {
    root.SetTag("Player");
    auto& capsule = root.Add<CapsuleCollider>();
    capsule.SetRadius(0.4f);
    capsule.SetHeight(1.8f);
    capsule.SetCenter({0, 0.9f, 0});
    auto& controller = root.Add<CharacterController>();
    controller.Motor = root.Add<Character::PlayerMotor>();
    controller._groundProbe = root.Add<GroundProbe>();
    controller._movementDataMap = AssetOf(BuildMovements);
    controller._cameraTargetBottomRig = root.AddChild("Bottom").Transform();
    controller._cameraTargetMiddleRig = root.AddChild("Middle").Transform();
    controller._cameraTargetTopRig = root.AddChild("Top").Transform();
    controller._cameraTargetMiddleRig->SetLocalPosition({0, 1.5f, 0});
    controller._playerCamera = AddCamera<FreeLookCamera>(root, "Camera");
    controller._playerCamera->_follow = root.Transform();
    controller._shooterModeCamera = AddCamera<FreeLookCamera>(root, "ShooterCamera");
    controller._shooterModeCamera->_follow = root.Transform();
    controller._deathCamera = AddCamera<VirtualCamera>(root, "DeathCamera");
    BuildView(root);
    AddArms(root);
    root.Add<Character::LocalPlayable>()._textAboveHeadTransform = AddHead(root);
}

void BuildMeeting(Entities::Clickable::SerializedInteractionCommand& command) {
    command._label = {"", "Meet {0}"};
}

void BuildRemote(SceneNode& root) {
    root.Add<MovementController::RemoteInterpolator>();
    BuildView(root);
    auto& playable = root.Add<Character::RemotePlayable>();
    playable._showDetailsCommand = Ref(&AssetOf(BuildMeeting));
    playable._textAboveHeadTransform = AddHead(root);
    playable._healthBar = root.AddChild("Health").Add<Shooter::HUD::HealthBar>();
    playable._healthBar->_renderer = playable._healthBar->Node().Add<SpriteRenderer>();
}

// A place of the scene, as an entity.
class PlacePart final : public Engine::Component, public Entities::IEntityPartController {
public:
    std::vector<Ref<Entities::AEntityComponent>> Construct(const EntityId&) override {
        const auto place = Make<Entities::Components::TransformComponent>();
        place->Apply(*this, {Transform().Position(), Transform().Euler()});
        return {place};
    }
};

class SeatPart final : public SlotSystem::BaseSlot, public Entities::IEntityPartController {
public:
    std::vector<Ref<Entities::AEntityComponent>> Construct(const EntityId&) override {
        return {Make<Entities::Components::SlotComponent>(Transform(), nullptr)};
    }
};

}

PlayersTest::PlayersTest() {
    Server.SetTickInterval(std::chrono::milliseconds(5));
    ServiceLocator::Add(Make<InputSystem::InputManager>(NewNode("Input").Add<UiInputModule>()));
    ServiceLocator::Add(Cameras = Make<CameraSystem::CameraService>());
    ServiceLocator::Add(Make<HUD::HUDService>());
    ServiceLocator::Add(Map = Make<Minimap::MapService>());
    ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{}));
    ServiceLocator::Add(Make<ProfileSystem::PrivateProfileService>());
    ServiceLocator::Add<FriendsSystem::IWriteHandle>(Make<NoFriends>());
    ServiceLocator::Add(Controller = Make<Connection::ConnectionController>(nullptr));
    ServiceLocator::Add(Make<ChatSystem::ChatService>(Controller, false));
    ServiceLocator::Add(Make<Gestures::GestureService>(Controller));
    ServiceLocator::Add(Make<HotBar::HotBarModelService>(*Controller));
    ServiceLocator::Add<InputSystem::WorldClick::Data::IWorldClick>(Ref(&Clicks));
    Controller->SignIn(Make<KnownPlayer>("me")).Forget();
    Players = Make<Player::PlayerService>(TemplateOf(BuildLocal), TemplateOf(BuildRemote), Controller,
        EntityId("spawn"), Player::PowerUp::PowerUpList());
    ServiceLocator::Add(Players);
    ServiceLocator::Add<PlayerSystem::IPlayerService>(Players);
    SceneNode& view = NewNode("View");
    view.SetTag("MainCamera");
    view.Add<CameraDirector>();
    SceneNode& ground = NewNode("Ground");
    ground.Transform().SetPosition({0, -0.5f, 0});
    ground.Add<BoxCollider>().SetSize({400, 1, 400});
}

PlayersTest::~PlayersTest() {
    Controller->Disconnect().Forget();
    for (const Other& other : _others)
        other.Server->Disconnect();
}

void PlayersTest::LogIn() {
    Await(Controller->Connect(Make<GravelwingServer>("127.0.0.1", Server.TcpPort(), Server.UdpPort())));
    if (!World.Profiles().Of("me").Public)
        Await(Controller->Connection()->Profile->CreateInitialProfile({.BodyType = 0.5f}, {1, 2}, "me"));
}

PlayersTest::LocalPlayerController& PlayersTest::Enter() {
    AddSpawnPoint();
    LogIn();
    const auto player = Await(Players->WaitForLocalPlayer());
    TurnUntil([&] { return player->CharacterView()->IsReady() && player->Profile()->EquippedItems(); });
    return *player;
}

void PlayersTest::AddSpawnPoint(const Vector3& position, const Vector3& euler) {
    SceneNode& node = NewNode("Spawn");
    node.Transform().SetPlacement(position, FromEuler(euler));
    node.SetActive(false);
    node.Add<PlacePart>();
    node.Add<EntityBehaviour>()._id = "spawn";
    node.SetActive(true);
}

SceneNode& PlayersTest::AddSeat(const std::string& id, const Vector3& position) {
    SceneNode& node = NewNode("Seat");
    node.Transform().SetPosition(position);
    node.SetActive(false);
    SceneNode& beside = node.AddChild("Beside");
    beside.Transform().SetLocalPosition({2, 0, 0});
    node.Add<SeatPart>()._safeRespawn = beside.Transform();
    node.Add<EntityBehaviour>()._id = id;
    node.SetActive(true);
    return node;
}

PlayersTest::Other PlayersTest::Join(const std::string& userId) {
    using namespace Server::Generated;
    Other other{Make<GravelwingServer>("127.0.0.1", Server.TcpPort(), Server.UdpPort()), userId, {}};
    _others.push_back(other);
    Await(other.Server->Connect({}, {}));
    LoginRequest login;
    login.set_usertoken(userId);
    if (!Await(other.Server->SendRequest<LoginResponse>(Server::EventKeys::Login, login)).has_profile()) {
        CompleteOnboardingRequest onboarding;
        onboarding.set_nickname(userId);
        onboarding.add_equippeditems(1);
        Await(other.Server->SendRoomRequest<CompleteOnboardingResponse>("fo", onboarding));
    }
    other.Entity = EntityId(World.EntityOf(userId));
    return other;
}

PlayersTest::RemotePlayerController& PlayersTest::Meet(const Other& other) {
    PlayerRef player;
    TurnUntil([&] {
        player = Players->TryGet(other.Entity);
        return player && player->CharacterView()->IsReady() && player->Profile()->EquippedItems();
    });
    return dynamic_cast<RemotePlayerController&>(*player);
}

void PlayersTest::WaitUntilThingIsTakenBack() {
    std::optional<EntityId> thing;
    const auto onReady =
        Entities->EntityReady().Subscribe([&thing](const Ref<Entities::EntityActor>& entity) {
            if (entity->GetComponent<Entities::Components::HoldableComponent>())
                thing = entity->Id();
        });
    TurnUntil([&] { return thing && !Entities->TryGet(*thing); });
    Entities->EntityReady().Unsubscribe(onReady);
}

void PlayersTest::Settle() {
    Await(Controller->Connection()->Friends->GetFriends());
    Turn(0, 8);
}
