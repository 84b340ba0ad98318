/*
 * Checks the minimap from world positions to icons, and the screen, widget, camera and world icons
 * around it. Players come from the base fixture, while other entities are made by AddEntity and
 * registered with the Map service under an icon type. AddMap builds the view with small pools of
 * icons, which the view hands out and takes back as entities come and go. Positions are updated
 * with a frame, so the tests call Turn between moving something and reading its place. Colours and
 * map places are compared with values worked out from the fixture's world size.
 */
#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "hud/minimap/MinimapCamera.h"
#include "hud/minimap/MinimapIcon.h"
#include "hud/minimap/MinimapScreen.h"
#include "hud/minimap/MinimapWidgetView.h"
#include "player/PlayersTest.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "support/ReplaceService.h"
#include "things/houses/LandPlot.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/profile/ReadOnlyUserProfile.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Minimap;
using FriendsSystem::FriendshipStatus;
using IconType = MapService::IconType;
using Quenlow::Zimbary::Tools::TweenButton;
using Server::DataStructures::UserId;
using testing::ElementsAre;
using Utils::ServiceLocator;

namespace {

constexpr Color FriendColor(0, 1, 0), DefaultColor(1, 1, 1), LocalColor(0, 0, 1), EnemyColor(1, 0, 0);

// An entity's part with the components that the test gives it.
class Marked final : public Component, public Entities::IEntityPartController {
public:
    // Gives out the same objects that the test put into Parts, so a test that keeps a reference
    // can still change a component once the entity exists.
    std::vector<Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override {
        return Parts;
    }

    std::vector<Ref<Entities::AEntityComponent>> Parts;
};

}

// The world is 100 units wide and 200 long around the origin, the map a square of 1000.
class MinimapTest : public PlayersTest {
protected:
    // The same object is added under its own type and put in place of the write handle, so code
    // that asks for either one sees the friendships that Befriend sets.
    MinimapTest() {
        ServiceLocator::Add(Friends);
        ReplaceService<FriendsSystem::IWriteHandle>(Friends);
    }

    // Builds a view with one icon for each of the given number of remote players. The node stays
    // inactive until all fields are set, so the view is not switched on with some of them missing.
    MinimapView& AddMap(int players = 4) {
        SceneNode& root = NewNode("Canvas");
        root.Add<Canvas>();
        SceneNode& node = AddRectangle(root, "View").Node();
        node.SetActive(false);
        auto& view = node.Add<MinimapView>();
        // Upper left, upper right and lower right corner of the world, as x and z. They give the
        // scale: 1000 / 100 = 10 map units for a world unit along x, and 1000 / 200 = 5 along z.
        view._worldCorners = {{-50, 100}, {50, 100}, {50, -100}};
        view._friendColor._color = FriendColor;
        view._defaultColor._color = DefaultColor;
        view._localColor._color = LocalColor;
        view._enemyColor._color = EnemyColor;
        view._map = AddRectangle(node, "Map");
        view._map->SetSizeDelta(Vector2(1000));
        // The icons start out inactive, so an active one in a test means that the view has given
        // it to an entity.
        const auto icons = [&](int count) {
            std::vector<Handle<UiImage>> made;
            for (int i = 0; i < count; ++i) {
                made.emplace_back(AddWidget<UiImage>(view._map->Node(), "Icon"));
                made.back()->Node().SetActive(false);
            }
            return made;
        };
        view._localPlayerIcon = AddWidget<UiImage>(view._map->Node(), "Me");
        for (int i = 0; i < players; ++i) {
            SceneNode& player = AddRectangle(view._map->Node(), "Player").Node();
            player.SetActive(false);
            auto& icon = player.Add<RemotePlayerIconView>();
            icon._icon = AddWidget<UiImage>(player, "Dot");
            icon._name = AddWidget<UiText>(player, "Name");
            view._remotePlayerIconPool.emplace_back(icon);
        }
        view._houseIcons = icons(2);
        view._enemyIcons = icons(2);
        view._questIcons = icons(1);
        view._deliverySpots = {icons(1)[0]->Node()};
        node.SetActive(true);
        return view;
    }

    // Creates an entity and lets frames pass until it can be looked up by its id. The parts and
    // the id are set while the node is inactive, so they are in place when it is switched on.
    Ref<Entities::EntityActor> AddEntity(
        const char* id, const Vector3& place, std::vector<Ref<Entities::AEntityComponent>> parts = {}) {
        SceneNode& node = NewNode(id);
        node.Transform().SetPosition(place);
        node.SetActive(false);
        node.Add<Marked>().Parts = std::move(parts);
        node.Add<Entities::Behaviours::EntityBehaviour>()._id = id;
        node.SetActive(true);
        TurnUntil([&] { return Entities->TryGet(EntityId(id)) != nullptr; });
        return Entities->Get(EntityId(id));
    }

    // Passes in a friendship as if the server had reported it; the tests expect the icon's colour
    // to follow without a frame in between.
    void Befriend(const char* user, FriendshipStatus status) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(UserId(user), ProfileSystem::UserProfileValues{user});
        Friends->UpdateFriendshipFromServer(
            UserId(user), Make<FriendsSystem::ReadOnlyFriendshipEntry>(profile, "001", status, true), false);
    }

    static Vector2 PlaceOf(const UiImage& icon) { return Vector2(icon.Transform().LocalPosition()); }

    // Needs Controller and Players from the base fixture, which is constructed first. As a member
    // it also exists before the constructor's body registers it.
    const Ref<Friends::FriendService> Friends = Make<Friends::FriendService>(Controller, Players);
};

TEST_F(MinimapTest, TheMapFollowsThePlayerAndShowsTheOthersAroundHim) {
    LocalPlayerController& player = Enter();
    const Other bob = Join("bob");
    RemotePlayerController& other = Meet(bob);
    // Bob was met before the map was made, so the view has to pick him up when it is switched on.
    // Its single icon leaves none for carla later.
    MinimapView& map = AddMap(1);
    const RemotePlayerIconView& icon = *map._remotePlayerIconPool[0];
    EXPECT_EQ(icon._name->Text(), "bob");
    EXPECT_EQ(icon._icon->Color(), DefaultColor);
    EXPECT_FALSE(icon._name->Node().IsActive());
    Befriend("bob", FriendshipStatus::ESTABLISHED);
    EXPECT_EQ(icon._icon->Color(), FriendColor);
    // A friendship that is no longer established takes the friend colour away again, from the name
    // as well as from the dot.
    Befriend("bob", FriendshipStatus::REJECTED_REQUEST);
    EXPECT_EQ(icon._name->Color(), DefaultColor);

    // On the map the player is at (10 * 10, 20 * 5) = (100, 100). The map moves by the opposite,
    // (-100, -100), which keeps him in the middle.
    player.CharacterController()->Transform().SetPlacement({10, 0, 20}, FromEuler(0, 90, 0));
    other.Root()->Transform().SetPosition({-70, 0, 100});
    Turn();
    EXPECT_LT(Distance(map._map->AnchoredPosition(), Vector2(-100, -100)), 0.01f);
    EXPECT_EQ(PlaceOf(*map._localPlayerIcon), Vector2(100, 100));
    // A turn to the right in the world is a negative rotation about z on the map: 90 becomes -90,
    // read as 270.
    EXPECT_NEAR(map._localPlayerIcon->Transform().Euler().z, 270, 0.01f);
    // Along x, -70 * 10 = -700 is held at the map's edge, -500. Along z, 100 * 5 = 500 is just on
    // the edge.
    EXPECT_EQ(PlaceOf(*icon._icon), Vector2(-500, 500)) << "beyond the edge";
    map.Controller->DisableFollowPlayer();
    // With following off, the player's move to the origin leaves the map where it was. Switching
    // it on again centres the map at once, without a frame.
    player.CharacterController()->Transform().SetPosition({0, 0, 0});
    Turn();
    EXPECT_LT(Distance(map._map->AnchoredPosition(), Vector2(-100, -100)), 0.01f);
    map.Controller->EnableFollowPlayer();
    EXPECT_EQ(map._map->AnchoredPosition(), Vector2(0, 0));

    // A player for whom no icon was free gets none later, either, unless he is registered again.
    const Other carla = Join("carla");
    Meet(carla);
    bob.Server->Disconnect();
    // Bob's icon becomes free only when his entity is gone, so the test waits for that before it
    // registers carla again.
    TurnUntil([&] { return !Players->TryGet(bob.Entity); });
    EXPECT_FALSE(icon.Node().IsActive());
    Map->RegisterForMinimap(IconType::REMOTE_PLAYER, carla.Entity);
    EXPECT_EQ(icon._name->Text(), "carla");
    EXPECT_EQ(icon._icon->Color(), DefaultColor);
}

TEST_F(MinimapTest, EnemiesSpotsAndQuestsHaveIconsWhileTheyExist) {
    Enter();
    using Entities::Components::EnemyStatusComponent;
    // Kept in a variable because the test later changes this same component through Execute.
    const auto status = Make<EnemyStatusComponent>(
        Shooter::EnemyMode::Wandering, 1.0, std::nullopt, Shooter::EnemyType::Common);
    AddEntity("enemy", {5, 0, 0}, {status});
    AddEntity("spot", {0, 0, 10});
    AddEntity("quest", {0, 0, -10});
    // Registered before the map exists, while the enemy and the quest giver follow after it. Both
    // orders must lead to an icon.
    Map->RegisterForMinimap(IconType::DELIVERY_SPOT, EntityId("spot"));
    MinimapView& map = AddMap();
    Map->RegisterForMinimap(IconType::ENEMY, EntityId("enemy"));
    Map->RegisterForMinimap(IconType::ENEMY, EntityId("enemy"));
    Map->RegisterForMinimap(IconType::QUEST_GIVER, EntityId("quest"));
    Turn();
    // The last icon is used first. An enemy that is registered twice keeps its icon.
    EXPECT_FALSE(map._enemyIcons[0]->Node().IsActive());
    // The enemy stands at x = 5, and 5 * 10 = 50.
    EXPECT_EQ(PlaceOf(*map._enemyIcons[1]), Vector2(50, 0));
    EXPECT_EQ(map._enemyIcons[1]->Color(), DefaultColor);
    // Going from Wandering to Aggro recolours the icon at once; no frame passes before the check.
    status->Execute(
        {EntityId("enemy"), Shooter::EnemyMode::Aggro, 1, std::nullopt, Shooter::EnemyType::Common});
    EXPECT_EQ(map._enemyIcons[1]->Color(), EnemyColor);
    EXPECT_TRUE(map._deliverySpots[0]->IsActive());
    // The spot stands at z = 10, and 10 * 5 = 50.
    EXPECT_EQ(Vector2(map._deliverySpots[0]->Transform().LocalPosition()), Vector2(0, 50));
    Map->UnregisterForMinimap(IconType::QUEST_GIVER, EntityId("quest"));
    Map->UnregisterForMinimap(IconType::ENEMY, EntityId("enemy"));
    EXPECT_FALSE(map._questIcons[0]->Node().IsActive());
    EXPECT_FALSE(map._enemyIcons[1]->Node().IsActive());
    EXPECT_TRUE(map._deliverySpots[0]->IsActive());
}

TEST_F(MinimapTest, TheLargeMapBorrowsTheSmallOnesView) {
    // A corner of the world, which is (50 * 10, 100 * 5) = (500, 500) on the map. The small map
    // therefore sits at (-500, -500).
    Enter().CharacterController()->Transform().SetPosition({50, 0, 100});
    const Other bob = Join("bob");
    Meet(bob);
    MinimapView& map = AddMap();
    SceneNode& home = *map.Node().Parent();
    const auto placeOfView = [&] { return map.Get<Rectangle>()->AnchoredPosition(); };
    const Vector2 homePlace = placeOfView();
    const Vector2 corner(500, 500);
    Turn();
    EXPECT_EQ(map._map->AnchoredPosition(), -corner);
    SceneNode& root = NewNode("Screen");
    root.Add<Canvas>();
    root.SetActive(false);
    auto& screen = root.Add<MinimapScreen>();
    const auto button = [&]() -> TweenButton& { return AddWidget<TweenButton>(root, "Button"); };
    screen._closeButton = button();
    screen._toggleName = button().Node().Add<UI::TweenToggle>();
    screen._minimapAnchor = AddRectangle(root, "Anchor");
    screen._scrollRect = AddWidget<ScrollArea>(root, "Scroll");
    root.SetActive(true);
    const auto input = ServiceLocator::Get<InputSystem::InputManager>();
    const auto& controls = input->BaseInputActions().AvatarControls();
    EXPECT_TRUE(controls.Jump().IsEnabled());

    // Icons are taken from the end of the pool, so the last one is bob's.
    const auto name = map._remotePlayerIconPool.back()->_name;
    const auto show = screen.StartRoutine(screen.Show(Handle(map)));
    EXPECT_EQ(map.Node().Parent(), &screen._minimapAnchor->Node());
    // The player is still in the middle, but the whole map can be dragged into view.
    EXPECT_EQ(placeOfView(), homePlace - corner);
    EXPECT_EQ(map._map->AnchoredPosition(), Vector2(0, 0));
    // Jump stands for the avatar's controls, which must not react while the screen is open.
    EXPECT_EQ(controls.Jump().Phase(), InputActionPhase::Disabled);
    EXPECT_FALSE(name->Node().IsActive());
    screen._toggleName->SetToggle(true, false);
    EXPECT_TRUE(name->Node().IsActive());
    // The switch is stored as well, which is why the names appear at once when the screen is shown
    // again.
    EXPECT_TRUE(MinimapScreen::ScreenPrefs::NameEnabled());
    screen.StartRoutine(screen.Hide({}));
    EXPECT_EQ(map.Node().Parent(), &home);
    EXPECT_EQ(placeOfView(), homePlace);
    EXPECT_EQ(map._map->AnchoredPosition(), -corner);
    EXPECT_TRUE(controls.Jump().IsEnabled());
    // Back on the small map the names are hidden, although the stored choice is still on.
    EXPECT_FALSE(name->Node().IsActive());

    // The next time, names are shown at once. The view's former parent is destroyed before the screen closes.
    screen.StartRoutine(screen.Show(Handle(map)));
    EXPECT_TRUE(name->Node().IsActive());
    // The view outlives its former parent because it now hangs under the screen's anchor. With no
    // home to return to, Hide leaves it there.
    DestroyNow(home);
    screen.StartRoutine(screen.Hide({}));
    EXPECT_EQ(map.Node().Parent(), &screen._minimapAnchor->Node());
}

TEST_F(MinimapTest, TheSmallMapFoldsAway) {
    Enter();
    MinimapView& map = AddMap();
    SceneNode& node = NewNode("Widget");
    node.SetActive(false);
    auto& widget = node.Add<MinimapWidgetView>();
    SceneNode& group = node.AddChild("Group");
    widget._group = group;
    widget._minimapView = map;
    const auto button = [&](SceneNode& parent) { return Handle(AddWidget<TweenButton>(parent, "Button")); };
    widget._closeButton = button(group);
    widget._expandButton = button(group);
    // Placed outside the group, since it must stay clickable while the group is hidden: it is the
    // button that brings the map back.
    widget._mapButton = button(node);
    node.SetActive(true);
    EXPECT_TRUE(group.IsActive());
    EXPECT_FALSE(widget._mapButton->Node().IsActive());
    PointerEvent click;
    widget._closeButton->OnPointerClick(click);
    EXPECT_FALSE(group.IsActive());
    EXPECT_TRUE(widget._mapButton->Node().IsActive());
    widget._mapButton->OnPointerClick(click);
    EXPECT_TRUE(group.IsActive());
}

TEST_F(MinimapTest, ACameraLooksDownOnTheLocalPlayerOrAtEverything) {
    SceneNode& node = NewNode("MapCamera");
    node.Transform().SetPosition({0, 80, 0});
    auto& camera = node.Add<MinimapCamera>();
    camera._camera = node.Add<Camera>();
    // The camera must get through a frame while there is no local player yet.
    Turn();
    LogIn();
    Meet(Join("bob"));
    Turn();
    EXPECT_EQ(node.Transform().Position(), Vector3(0, 80, 0)) << "bob is somebody else";
    AddSpawnPoint({3, 0, 5});
    Await(Players->WaitForLocalPlayer());
    Turn();
    // Only x and z follow the player; the height of 80 is the camera's own.
    EXPECT_EQ(node.Transform().Position(), Vector3(3, 80, 5));
    camera.SetMode(MinimapCamera::MinimapMode::FitWorld);
    Turn();
    // FitWorld lets go of the player and puts the camera back over the place where the test set
    // it, with a size of 500 in place of 100.
    EXPECT_EQ(node.Transform().Position(), Vector3(0, 80, 0));
    EXPECT_EQ(camera._camera->OrthographicSize(), 500);
    camera.SetMode(MinimapCamera::MinimapMode::Minimap);
    Turn();
    EXPECT_EQ(node.Transform().Position(), Vector3(3, 80, 5));
    EXPECT_EQ(camera._camera->OrthographicSize(), 100);
    // A value outside the enum is refused with an error and not silently ignored.
    EXPECT_THROW(camera.SetMode(static_cast<MinimapCamera::MinimapMode>(7)), ArgumentOutOfRangeError);
}

TEST_F(MinimapTest, AnIconInTheWorldHasItsOwnColour) {
    const auto shared = Make<Material>();
    const auto add = [&](int property) -> MinimapIcon& {
        SceneNode& node = NewNode("Icon");
        // Both icons use one material, so a colour written into it would show on the other icon
        // too. The last check makes sure that it stays white.
        node.Add<MeshRenderer>().SetSharedMaterial(shared);
        auto& icon = node.Add<MinimapIcon>();
        icon._colorProperty = property;
        return icon;
    };
    MinimapIcon& left = add(MinimapIcon::LeaveAsIs);
    // With LeaveAsIs there is no property to write to, so the call has no effect and Color stays
    // empty.
    left.SetColor(EnemyColor);
    EXPECT_FALSE(left.Color());
    const auto choices = left.ListColorProperties();
    EXPECT_EQ(choices.front(), std::pair(std::string("Leave as-is"), -1));
    const int color = ShaderPropertyId("_Color");
    EXPECT_THAT(choices, testing::Contains(std::pair(std::string("_Color"), color)));
    MinimapIcon& colored = add(color);
    colored.SetColor(EnemyColor);
    // An empty argument does not take back the colour set before it.
    colored.SetColor({});
    EXPECT_EQ(colored.Color(), EnemyColor);
    EXPECT_EQ(shared->MainColor(), Color::White);
}
