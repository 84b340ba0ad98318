#include "animation/Animator.h"
#include "boot/InWorldTest.h"
#include "engine/graphics/ParticleSystem.h"
#include "physics/BoxCollider.h"
#include "physics/Physics.h"
#include "player/hand/hud/HoldableStateListView.h"
#include "player/spawning/SpawnPoint.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/entity.pb.h"
#include "store/cells/StoreCellView.h"
#include "things/houses/LandPlot.h"
#include "things/pads/TeleportPoint.h"
#include "things/slots/SlotController.h"
#include "world/entities/messages/SlotMessage.h"
#include "world/items/ItemService.h"
#include "world/items/WeaponItem.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::Zimbary::Gameplay::Character::RemotePlayable;
using Quenlow::Zimbary::Gameplay::Entities::Components::TransformComponent;
using Quenlow::Zimbary::Gameplay::Holdables::UI::HoldableStateListView;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemService;
using Quenlow::Zimbary::Gameplay::ItemSystem::Weapon::WeaponItem;
using Quenlow::Zimbary::Gameplay::SlotSystem::SlotController;
using Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView::StoreCellView;

namespace {

// A player who uses the things in the square.
class SquareThingsTest : public InWorldTest {};

}

TEST_F(SquareThingsTest, ATapMovesTheAwningFeedsTheFireAndTakesASeat) {
    const SceneNode& crank = Thing("Crank");
    StandBefore(crank, {0.6f, -1.3f, -1.8f});
    Tap(crank.Transform().Position());
    const auto awning = Thing("Awning").Get<Animator>();
    TurnUntil([&] { return awning->CurrentState()->Name == "There"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 80);

    // The fire burns low at first.
    constexpr int Low = 16;
    const SceneNode& bowl = Thing("FireBowl");
    const auto fire = Thing("Fire").Get<ParticleSystem>();
    TurnUntil([&] { return fire->ParticleCount() == Low; }, SecondsPerFrame);
    StandBefore(bowl, {0, 0, -1.8f});
    Tap(bowl.Transform().Position() + Vector3(0, 0.5f, 0));
    TurnUntil([&] { return fire->ParticleCount() > Low; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 30);

    const SceneNode& chairs = Thing("Chairs");
    const SceneNode& chair = *chairs.FindDescendant("Seat");
    StandBefore(chairs, {0, 0, -1.2f});
    Tap(chair.Transform().Position());
    TurnUntil([&] { return Player().Root()->Parent() == &chair; }, SecondsPerFrame);
    EXPECT_TRUE(chairs.FindDescendant("Bright")->IsActive());
    Turn(SecondsPerFrame, 40);
    Tap(chair.Transform().Position());
    Turn(SecondsPerFrame, 20);
    EXPECT_FALSE(FindAny<UI::InteractionCommandView>()) << "He sits there already.";
    Type({"space"});
    TurnUntil([&] { return !Player().Root()->Parent(); }, SecondsPerFrame);
    EXPECT_FALSE(chairs.FindDescendant("Bright")->IsActive());
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(SquareThingsTest, WhoeverComesTooLateForASeatIsToldSo) {
    SlotController& seat = *Thing("Chairs").FindDescendant("Seat")->Get<SlotController>();
    const Entities::EntityId other("somebody");
    seat.Sit();
    // The server has handled the other player's request first.
    const auto news = Entities::Messages::SlotMessage::CreatePair(seat.Id(), other, true);
    ServiceLocator::Get<Entities::EntitySystem>()->Dispatcher().Dispatch(news.Slot);
    TurnUntil([] { return TextOf("Message") == "This place is taken"; }, SecondsPerFrame);
}

TEST_F(SquareThingsTest, ASeatIsTakenFromAfarAndTheKeyHintsChange) {
    const SceneNode& chairs = Thing("Chairs");
    const SceneNode& chair = *chairs.FindDescendant("Seat");
    const Vector3 spot = chair.Transform().Position();
    const Vector3 towardsFountain = -Normalized(spot * Vector3(1, 0, 1));
    StandBefore(chair, chair.Transform().ToLocal(spot + towardsFountain * 6.5f - Axis::Up * 0.4f));
    EXPECT_TRUE(Find("Standing"));
    Tap(chair.Transform().Position());
    TurnUntil([&] { return Player().Root()->Parent() == &chair; }, SecondsPerFrame);
    EXPECT_TRUE(Find("Sitting"));
    EXPECT_FALSE(Find("Standing"));
    Turn(SecondsPerFrame, 40);
    Type({"space"});
    TurnUntil([] { return static_cast<bool>(Find("Standing")); }, SecondsPerFrame);
    EXPECT_FALSE(Player().Root()->Parent());
}

TEST_F(SquareThingsTest, WhereverPlayersArePutTheyHaveRoomToStandAndAWayOut) {
    std::vector<std::pair<std::string, Vector3>> places;
    for (const auto& seat : FindAll<SlotController>())
        places.emplace_back(seat->_entity->_id, seat->SafeRespawn()->Position());
    for (const auto& start : FindAll<Player::SpawnPoint>())
        places.emplace_back("spawn point", start->Transform().Position());
    for (const auto& plot : FindAll<House::LandPlot>())
        places.emplace_back(plot->SlotId().ToString(), plot->TeleportPivot()->Position());

    const auto isInTheWay = [](const Collider& collider) { return !collider.GetInParents<CharacterMotor>(); };
    const auto hasRoomAt = [&](const Vector3& place) {
        std::array<Handle<Collider>, 1> inTheWay;
        return Physics::OverlapSphere(place + Axis::Up * 0.8f, 0.35f, inTheWay, {.Accepts = isInTheWay}) == 0;
    };
    const auto isWayOut = [&](const Vector3& start, float degrees) {
        const Vector3 step = FromEuler(0, degrees, 0) * Axis::Forward * 0.25f;
        for (float steps = 1; steps <= 12; ++steps) {
            if (!hasRoomAt(start + step * steps))
                return false;
        }
        return true;
    };
    for (const auto& [name, place] : places) {
        int waysOut = 0;
        for (float degrees = 0; degrees < 360; degrees += 15)
            waysOut += isWayOut(place, degrees);
        EXPECT_TRUE(hasRoomAt(place)) << name << " at " << place.x << ", " << place.z;
        EXPECT_GT(waysOut, 0) << name << " at " << place.x << ", " << place.z;
    }
}

TEST_F(SquareThingsTest, NobodyIsCaughtBetweenTheGardenChairsAndTheFence) {
    const Transform& chairs = Thing("Chairs").Transform();
    const Transform& player = Player().Root()->Transform();
    constexpr std::array Keys = {"<Keyboard>/w", "<Keyboard>/a", "<Keyboard>/s", "<Keyboard>/d"};
    for (const float side : {-0.56f, 0.56f}) {
        Player().TeleportTo(chairs.ToWorld({side, 1.3f, 0.5f}), Axis::Forward).Forget();
        Turn(SecondsPerFrame, 40);
        const Vector3 start = player.Position();
        const auto walks = [&](const char* key) {
            Input().Write(key, 1);
            Turn(SecondsPerFrame, 15);
            Input().Write(key, 0);
            return Distance(player.Position(), start) > 0.3f;
        };
        EXPECT_TRUE(std::ranges::any_of(Keys, walks));
    }
}

TEST_F(SquareThingsTest, APlayerWhoLeavesTheWorldOnASeatComesBackStanding) {
    const SceneNode& chairs = Thing("Chairs");
    StandBefore(chairs, {0, 0, -1.2f});
    Tap(chairs.FindDescendant("Seat")->Transform().Position());
    TurnUntil([] { return static_cast<bool>(Find("Sitting")); }, SecondsPerFrame);
    ReturnToWorld();
    WaitForScreen("WhatsNew");
    Type({"escape"});
    WaitForScreen("HUD");
    WaitForPlayer();
    Turn(SecondsPerFrame, 5);
    EXPECT_FALSE(Find("Sitting"));
    EXPECT_TRUE(Find("Standing"));
}

TEST_F(SquareThingsTest, APlayerInTheBarrelIsNeitherSeenNorMet) {
    const OtherPlayer other = MakeOther("Ann");
    const Handle<RemotePlayable> ann = WaitForOther();
    const auto hide = [&](bool isInside) {
        Server::Generated::UpdateEntitySlotRequest request;
        request.set_entityid("barrel");
        request.set_placeable(ann->PlayerController()->Entity()->Id().ToString());
        request.set_occupying(isInside);
        other.Server->SendRoomMessage(
            "seu", BytesOf(request.SerializeAsString()), Gravelwing::Delivery::Reliable);
        TurnUntil([&] { return ann->PlayerController()->IsHidden() == isInside; }, SecondsPerFrame);
    };
    const auto bar = ann->_healthBar;
    Server::Generated::EnemyHitPlayerMessage hit;
    hit.set_damage(40);
    other.Server->SendRoomMessage("esehp", BytesOf(hit.SerializeAsString()), Gravelwing::Delivery::Reliable);
    TurnUntil([&] { return bar->Node().IsActive(); }, SecondsPerFrame);
    const SceneNode& barrel = Thing("Barrel");
    const Vector3 air = barrel.Transform().Position() + Vector3(0, 2, 0);
    StandBefore(barrel, {0, 0, -1.8f});
    hide(true);
    EXPECT_FALSE(bar->Node().IsActive()) << "It would betray her.";
    Tap(air);
    Turn(SecondsPerFrame, 20);
    EXPECT_EQ(FrontScreen(), "HUD");
    hide(false);
    Turn(SecondsPerFrame, 40);
    Tap(ann->Transform().Position() + Vector3(0, 1, 0));
    WaitForScreen("PlayerCard");
}

TEST_F(SquareThingsTest, ThingsAreTakenPutDownAndPutAway) {
    const SceneNode& machine = Thing("DrinksMachine");
    StandBefore(machine, {0, 0, -1.8f});
    Choose(machine.Transform().Position() + Vector3(0, 1.2f, 0), "Take: Lemonade");
    TurnUntil([&] { return Held() == "Lemonade"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 60);
    const Handle<TweenButton> sip = FindAny<HoldableStateListView>()->_items.at(0)->_button;
    Type({"e"});
    TurnUntil([&] { return sip->Selected(); }, SecondsPerFrame);
    TurnUntil([&] { return !sip->Selected(); }, SecondsPerFrame);

    const SceneNode& crate = Thing("AppleCrate");
    StandBefore(crate, {0, 0, -1.4f});
    Tap(crate.Transform().Position() + Vector3(0, 0.3f, 0));
    TurnUntil([&] { return Held() == "Apple"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 60);
    const auto apple = Player().CharacterView()->HoldableSlot()->GetInChildren<MeshRenderer>();
    EXPECT_GT(apple->Bounds().Extents.y, 0.03f);

    const Vector3 ground = Player().Root()->Transform().ToWorld({-1, 0, 0.2f});
    const Vector3 hand = apple->Transform().Position();
    Click(Vector2(Camera::Main()->WorldToScreen(ground)));
    TurnUntil([&] { return Distance(apple->Transform().Position(), hand) > 0.3f; }, SecondsPerFrame);
    EXPECT_LT(Distance(apple->Transform().Position(), ground), 0.2f) << "It is shown nowhere else before.";
    EXPECT_EQ(Held(), "");
    Turn(SecondsPerFrame, 40);
    Tap(ground + Vector3(0, 0.08f, 0));
    TurnUntil([&] { return Held() == "Apple"; }, SecondsPerFrame);
    Press("Away");
    TurnUntil([&] { return Held().empty(); }, SecondsPerFrame);

    const SceneNode& stage = Thing("Stage");
    StandBefore(stage, {0, 0, -2.6f});
    Tap(stage.FindDescendant("Seat")->Transform().Position());
    TurnUntil([&] { return Held() == "Guitar"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 60);
    Type({"space"});
    TurnUntil([&] { return Held().empty(); }, SecondsPerFrame);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(SquareThingsTest, TheMarketStallOffersWhatIsOnShow) {
    const SceneNode& stall = Thing("Stall");
    StandBefore(stall, {0, 0, -2.2f});
    Tap(Thing("crown").Transform().Position() + Vector3(0, 0.2f, 0));
    WaitForScreen("Offer");
    TurnUntil([] { return static_cast<bool>(FindAny<StoreCellView>()); }, SecondsPerFrame);
    EXPECT_EQ(FindAny<StoreCellView>()->_title->Text(), "Crown");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(SquareThingsTest, TeleportPadsLeadToTheRoofAndBack) {
    auto pads = FindAll<Quenlow::Zimbary::Gameplay::WorldInteractions::TeleportPoint>();
    ASSERT_EQ(pads.size(), 2u);
    std::ranges::sort(pads, {}, [](const auto& pad) { return pad->Transform().Position().y; });
    const auto height = [] { return Player().Root()->Transform().Position().y; };
    for (const auto& pad : pads) {
        const bool isBelow = height() < 1;
        ASSERT_EQ(isBelow, pad->Transform().Position().y < 1);
        const Vector3 plate = pad->Transform().ToWorld(pad->Get<BoxCollider>()->Center() * Vector3(1, 0, 1));
        Player().TeleportTo(plate + Vector3(0, 0.1f, 0), Axis::Forward).Forget();
        TurnUntil([&] { return (height() < 1) != isBelow; }, SecondsPerFrame);
        Turn(SecondsPerFrame, 60);
        EXPECT_NE(height() < 1, isBelow) << "he is not sent back";
    }
}

TEST_F(SquareThingsTest, TheGearButtonOpensTheSettings) {
    Press("Gear");
    WaitForScreen("Settings");
    EXPECT_EQ(TextOf("Card", "Name"), "Robin");
    TurnUntil([] { return CanPress("Register"); }, SecondsPerFrame);
    Press("Close");
    WaitForScreen("HUD");
}

TEST_F(SquareThingsTest, WithAWeaponThePlayerAimsWhereHeLooks) {
    const auto& controller = Player().CharacterController();
    const auto cameras = ServiceLocator::Get<Quenlow::Zimbary::Gameplay::CameraSystem::CameraService>();
    const auto weapons = ServiceLocator::Get<ItemService>()->GetAllItemsOfType<WeaponItem>();
    ASSERT_FALSE(weapons.empty());
    Player().Hold(weapons.front()->Id(), {}, true);
    TurnUntil([&] { return Held() == "Water pistol"; }, SecondsPerFrame);
    TurnUntil([] { return static_cast<bool>(Find("Shooting")); }, SecondsPerFrame);
    EXPECT_EQ(cameras->GetCurrentCamera(), controller->ShooterModeCamera());
    const Transform& view = Camera::Main()->Transform();
    const Transform& figure = Player().Root()->Transform();
    for (const float heading : {0.0f, 100.0f}) {
        controller->ShooterModeCamera()->SetHeading(heading);
        Turn(SecondsPerFrame, 60);
        const Vector3 ahead = Normalized(ProjectOnPlane(view.Forward(), Axis::Up));
        EXPECT_GT(Dot(figure.Forward(), ahead), 0.99f);
        const Vector3 toHand =
            figure.Node().FindDescendant("RightHand")->Transform().Position() - figure.Position();
        EXPECT_GT(Dot(toHand, ahead), 0.3f) << "the arm is up";
        EXPECT_LT(Distance(view.Position(), figure.Position()), 3.5f) << "over his shoulder";
    }
    Press("Away");
    TurnUntil([&] { return cameras->GetCurrentCamera() == controller->PlayerCamera(); }, SecondsPerFrame);

    Player().Hold(weapons.front()->Id(), {}, true);
    TurnUntil([] { return static_cast<bool>(Find("Shooting")); }, SecondsPerFrame);
    const auto drive = [] {
        Player().Driving(Player().Entity()->GetComponent<TransformComponent>(), Player().Root()->Transform());
    };
    drive();
    EXPECT_TRUE(Find("Driving"));
    EXPECT_EQ(cameras->GetCurrentCamera(), controller->PlayerCamera());
    Player().Driving(nullptr, nullptr);
    TurnUntil([] { return static_cast<bool>(Find("Shooting")); }, SecondsPerFrame);
    drive();
    Press("Away");
    TurnUntil([&] { return Held().empty(); }, SecondsPerFrame);
    EXPECT_TRUE(Find("Driving"));
    Player().Driving(nullptr, nullptr);

    Player().Hold(weapons.front()->Id(), {}, true);
    TurnUntil([] { return static_cast<bool>(Find("Shooting")); }, SecondsPerFrame);
    LoseConnection();
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}
