/*
 * Fires each kind of weapon in a small physical scene and checks who is hit, where, and what the
 * server is told. Templates built in code stand for the game's assets, and Take puts one of them
 * into the player's hand and fixes eye and muzzle at known places. Fire goes through the real
 * input, so cooldown and aiming take part, while RemoteFire plays another player's shot. Hits are
 * read from Target, and the reported places from Shots.
 */
#include "activities/shooter/weapons/ExplosiveProjectile.h"
#include "activities/shooter/weapons/ProjectileGun.h"
#include "activities/shooter/weapons/Shotgun.h"
#include "engine/cameras/CameraDirector.h"
#include "engine/input/Input.h"
#include "physics/BoxCollider.h"
#include "physics/SphereCollider.h"
#include "protocol/enemyShooter.pb.h"
#include "support/ReplaceService.h"
#include "things/items/Droppable.h"
#include "things/modes/AnimatorModeController.h"
#include "things/slots/OccupantView.h"
#include "things/ThingsTest.h"
#include "world/items/ItemService.h"
#include "world/items/WeaponItem.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter::Weapon;
using ItemSystem::Weapon::WeaponItem;
using Shooter::HitboxType;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// Records each hit.
class Target final : public Component, public Shooter::IHitable {
public:
    struct Blow {
        int Damage;
        Vector3 Place;
        HitboxType Part;
    };

    std::vector<Blow> Blows;

    const Entities::EntityId& Id() const override { return _id; }

    void ReceiveHit(float, int damage, const Vector3& contactPoint, HitboxType hitboxType) override {
        Blows.push_back({damage, contactPoint, hitboxType});
    }

private:
    const Entities::EntityId _id{"target"};
};

// Each weapon state needs an animation asset, but its content does not matter here.
void BuildHolding(Animation::PlayerHoldableAnimationData&) {}

void BuildTrail(SceneNode& root) {
    root.Add<TrailRenderer>();
}

// Shared by the plain and the exploding projectile, which differ in type and in what their
// builders add.
template <class Kind>
Kind& BuildBall(SceneNode& root) {
    auto& ball = root.Add<Kind>();
    ball._speed = 20;
    ball._projectile = root.AddChild("Ball");
    ball._rigidbody = root.Add<Rigidbody>();
    // Without gravity the ball keeps its height, so its place follows from speed and time alone.
    ball._rigidbody->SetGravity(false);
    auto& shape = root.Add<SphereCollider>();
    // The radius shows in the results: a ball stopped by a face at z = 8.5 has its centre near
    // 8.4.
    shape.SetRadius(0.1f);
    ball._collider = shape;
    return ball;
}

void BuildPlainBall(SceneNode& root) {
    BuildBall<Projectile>(root);
}

void BuildBurst(SceneNode& root) {
    auto& burst = root.Add<ExplosionParticle>();
    // One particle system plays all four parts of the effect.
    burst._flash = burst._sparks = burst._fire = burst._smoke = root.AddChild("Drops").Add<ParticleSystem>();
    burst._flash->_settings.PlaysByItself = false;
    burst._flash->_settings.Burst = 5;
    // Particles without speed stay where they are emitted, so a test can compare their place with
    // that of the burst.
    burst._flash->_settings.StartSpeed = 0;
}

void BuildBalloon(SceneNode& root) {
    auto& balloon = BuildBall<ExplosiveProjectile>(root);
    // Measured from the burst: what lies within 3 units is hit.
    balloon._explosionRange = 3;
    balloon._explosionEffect = TemplateOf<ExplosionParticle>(BuildBurst);
}

// Adds what a thing needs to be held and put down, then the gun itself with its muzzle. The caller
// sets what is special to its kind.
template <class Gun>
Gun& BuildGun(SceneNode& root) {
    root.Add<Entities::Behaviours::EntityBehaviour>();
    root.Add<Entities::Behaviours::AnimatorModeController>();
    root.Add<SlotSystem::OccupantView>();
    root.Add<Entities::Behaviours::Droppable>();
    auto& gun = root.Add<Gun>();
    gun._bulletSpawnPoint = root.AddChild("Muzzle").Transform();
    return gun;
}

void BuildPistol(SceneNode& root) {
    BuildGun<HitscanGun>(root)._bulletTrail = TemplateOf<TrailRenderer>(BuildTrail);
}

void BuildShower(SceneNode& root) {
    auto& shower = BuildGun<Shotgun>(root);
    shower._bullets = root.AddChild("Drops").Add<ParticleSystem>();
    // The drops must appear with a shot, not when the weapon does.
    shower._bullets->_settings.PlaysByItself = false;
}

void BuildBallGun(SceneNode& root) {
    BuildGun<ProjectileGun>(root)._bullet = TemplateOf<Projectile>(BuildPlainBall);
}

void BuildBalloonGun(SceneNode& root) {
    BuildGun<ProjectileGun>(root)._bullet = TemplateOf<Projectile>(BuildBalloon);
}

// The player aims along +z, from (0, 1.5, 1), as far as 20 units.
class WeaponsTest : public ThingsTest {
protected:
    static constexpr Vector3 Muzzle{0, 1.5f, 1};

    WeaponsTest() {
        Gun->SetId(3);
        Gun->_nameLocalizationKey = {"Gun", "Gun"};
        Gun->Range = 20;
        Gun->Damage = 7;
        // In milliseconds: a held trigger fires at 0, 0.5 and 1 seconds.
        Gun->WeaponCooldown = 500;
        Gun->States.resize(2);
        // Both states get an animation, as taking the weapon in hand may ask for either.
        for (auto& state : Gun->States)
            state.PlayerAnimation = AssetOf(BuildHolding);
        // Replaces the item service, so that the player can find this weapon by its id.
        ReplaceService(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{{Cup, Gun}}));
        // Decodes the event of a shot and keeps its destination. ShotPlaces is filled from here,
        // so call Shots, which settles the traffic, before reading the list directly.
        Server.On("esfi", [this](const LocalServer::ReceivedEvent& event) {
            Server::Generated::FireMessage shot;
            shot.ParseFromArray(event.Payload.data(), static_cast<int>(event.Payload.size()));
            const auto& place = shot.destination();
            ShotPlaces.emplace_back(place.x(), place.y(), place.z());
        });
    }

    ~WeaponsTest() override {
        // The state of the trigger lies in the engine's input, not in this fixture, so it is
        // released here.
        HoldTrigger(false);
        // The server's handler uses members of this class.
        Server.Stop();
    }

    // The template is set before the player takes the weapon, because the thing in his hand is
    // built from it. Then this waits until he holds it, as that takes some frames.
    void Take(BuildFunction build) {
        Gun->ObjectTemplate = build;
        auto& player = Enter();
        player.Hold(Gun->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
        TurnUntil([this] { return Held() == "Gun"; });
        Weapon = Await(player.GetWeapon());
        // Switched off so that it does not move the camera away from the place given next.
        Camera::Main()->Node().Get<CameraDirector>()->SetEnabled(false);
        // The eye is 3 units behind the muzzle on the same line, looking along +z. Line of sight
        // and path of the shot are therefore the same unless a test moves the muzzle.
        Camera::Main()->Transform().SetPlacement({0, 1.5f, -2}, Quaternion(1, 0, 0, 0));
        Aim();
    }

    void Aim() const { Weapon->_bulletSpawnPoint->SetPosition(Muzzle); }

    // Presses or releases the trigger.
    static void HoldTrigger(bool isHeld) { Part<Input>().Write("<Gamepad>/rightTrigger", isHeld ? 1 : 0); }

    // One frame pressed and one released: a single shot, provided that the cooldown is over.
    void Fire() {
        HoldTrigger(true);
        Turn(Frame);
        HoldTrigger(false);
        Turn(Frame);
    }

    // The hit positions that the server has received.
    std::vector<Vector3> Shots() {
        Settle();
        return ShotPlaces;
    }

    // A cube of 1 unit.
    static SceneNode& AddWall(const Vector3& place) {
        SceneNode& wall = NewNode("Wall");
        wall.Transform().SetPosition(place);
        wall.Add<BoxCollider>();
        return wall;
    }

    // A wall whose hitbox leads to a Target on the same node. Destroying the node removes the
    // Target too, so its Blows must be read before.
    static Target& AddTarget(const Vector3& place) {
        SceneNode& node = AddWall(place);
        auto& target = node.Add<Target>();
        auto& hitbox = node.Add<Shooter::Enemy::EnemyHitbox>();
        hitbox._enemy = target;
        hitbox._hitboxType = HitboxType::Head;
        return target;
    }

    const Ref<WeaponItem> Gun = Make<WeaponItem>();
    Handle<AWeapon> Weapon;
    std::vector<Vector3> ShotPlaces;
};

}

TEST_F(WeaponsTest, APistolHitsWhatIsNearestForAsLongAsTheButtonIsHeld) {
    Take(BuildPistol);
    Fire();
    EXPECT_THAT(Shots(), SizeIs(1));
    // A shot that meets nothing ends 20 units from the eye: -2 + 20 = 18.
    EXPECT_LT(Distance(ShotPlaces[0], {0, 1.5f, 18}), 0.01f) << "into the air";
    // Lets the cooldown of 500 milliseconds pass.
    Turn(0.5);

    Target& target = AddTarget({0, 1.5f, 10});
    // A trigger is no obstacle: the shot must pass through it to the target behind.
    AddWall({0, 1.5f, 5}).Get<Collider>()->SetTrigger(true);
    EXPECT_EQ(Weapon->EstimateTarget(), Handle<Shooter::IHitable>(target));
    HoldTrigger(true);
    Turn(0.1, 11);
    HoldTrigger(false);
    // One more second without the trigger must add no shot.
    Turn(0.5, 2);
    ASSERT_THAT(target.Blows, SizeIs(3)) << "at 0, 0.5 and 1 seconds";
    EXPECT_EQ(target.Blows[0].Damage, 7);
    EXPECT_EQ(target.Blows[0].Part, HitboxType::Head);
    EXPECT_LT(Distance(target.Blows[0].Place, {0, 1.5f, 9.5f}), 0.01f);

    // Its front at 6.5 is nearer than the target's at 9.5, so it takes the shot.
    AddWall({0, 1.5f, 7});
    Fire();
    EXPECT_THAT(target.Blows, SizeIs(3));
    // One shot into the air, three at the target and one at the wall.
    EXPECT_THAT(Shots(), SizeIs(5));
    EXPECT_LT(Distance(ShotPlaces.back(), {0, 1.5f, 6.5f}), 0.01f);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(WeaponsTest, AShotMeetsWhatIsSeenBehindTheCrossHair) {
    Take(BuildPistol);
    // The muzzle is beside the line of sight, as in the player's right hand.
    Weapon->_bulletSpawnPoint->SetPosition({0.7f, 1.4f, 1});
    const auto fire = [this] {
        // Longer than the cooldown, so each call really fires.
        Turn(1);
        Fire();
        return Shots().back();
    };
    // This cube is in front of the eye at z = -2 but behind the muzzle at z = 1. Aiming at it
    // would turn the shot round.
    Target& behind = AddTarget({0, 1.5f, 0});
    EXPECT_LT(Distance(fire(), {0, 1.5f, 18}), 0.01f) << "not backwards";
    // From just before the muzzle to the far end: the last front, at 19.5, lies beyond the 18 of a
    // shot into the air but within 20 units of the muzzle.
    for (const float distance : {2.0f, 3.0f, 9.0f, 20.0f}) {
        Target& target = AddTarget({0, 1.5f, distance});
        EXPECT_EQ(Weapon->EstimateTarget(), Handle<Shooter::IHitable>(target)) << distance;
        EXPECT_LT(Distance(fire(), {0, 1.5f, distance - 0.5f}), 0.01f);
        EXPECT_THAT(target.Blows, SizeIs(1));
        // Removed at once, or it would hide the next target, which stands farther away.
        DestroyNow(target.Node());
    }
    EXPECT_THAT(behind.Blows, IsEmpty());

    // The cube reaches from x = 0 to 1 and from z = 0.7 to 1.7, so it encloses the muzzle.
    const Target& touched = AddTarget({0.5f, 1.5f, 1.2f});
    fire();
    EXPECT_THAT(touched.Blows, SizeIs(1)) << "The muzzle is in the target.";
    DestroyNow(touched.Node());

    const Target& hidden = AddTarget({0, 1.5f, 9});
    // It reaches from x = 0.3 to 1.3. The eye looks past it along x = 0, but the shot starts at x
    // = 0.7 and meets its front at z = 2.
    AddWall({0.8f, 1.5f, 2.5f});
    EXPECT_NEAR(fire().z, 2, 0.01f) << "A wall is before the muzzle, but not before the eye.";
    EXPECT_THAT(hidden.Blows, IsEmpty());
}

TEST_F(WeaponsTest, AWeaponThatWasPutDownDoesNotFire) {
    Take(BuildPistol);
    Players->GetLocalPlayer()->ReleaseHeldAt({1, 0, 1});
    TurnUntil([this] { return Held().empty(); });
    // Switches the shooter's controls on, so that the trigger itself works and just the weapon's
    // state can prevent the shot.
    Utils::ServiceLocator::Get<InputSystem::InputManager>()->BaseInputActions().ShooterControls().Enable();
    Fire();
    EXPECT_THAT(Shots(), IsEmpty());
}

TEST_F(WeaponsTest, AShotFliesFromTheMuzzleAndItsTrailIsUsedAgain) {
    Take(BuildPistol);
    Weapon->RemoteFire({0, 1.5f, 101});
    Turn(0.1, 3);
    const auto trail = FindAny<TrailRenderer>();
    ASSERT_TRUE(trail);
    // The trail flies 200 units a second. Of the three frames, two have moved it: 1 + 200 * 0.2 =
    // 41.
    EXPECT_NEAR(trail->Transform().Position().z, 1 + 200 * 0.2f, 0.01f);
    // The 100 units take half a second, so the trail is long done and has been put back for later
    // use.
    Turn(0.1, 16);
    EXPECT_FALSE(trail->Node().IsActive());
    Weapon->RemoteFire({0, 1.5f, 21});
    EXPECT_TRUE(trail->Node().IsActive());
    // The bounds hold one point widened by half the trail's width. Points kept from the first shot
    // would stretch them along z.
    EXPECT_EQ(trail->Bounds().Extents.z, trail->_startWidth / 2) << "nothing is left of the first shot";
    EXPECT_THAT(Shots(), IsEmpty()) << "it was somebody else's";

    // However far away the place is that another player's client names, the trail is soon free again.
    Turn(0.1, 12);
    // At 200 units a second this flight would last 5 million seconds, yet the trail must be free
    // within 2.2.
    Weapon->RemoteFire({0, 1.5f, 1e9f});
    EXPECT_TRUE(trail->Node().IsActive());
    Turn(0.1, 22);
    EXPECT_FALSE(trail->Node().IsActive());
}

TEST_F(WeaponsTest, AShotgunHitsWithEachOfItsDrops) {
    Take(BuildShower);
    // Beside the line of sight, with scenery behind the target.
    Weapon->_bulletSpawnPoint->SetPosition({0.7f, 1.4f, 1});
    // Made 9 units wide and high, so that drops passing the target would meet it.
    AddWall({0, 1.5f, 7}).Transform().SetLocalScale({9, 9, 1});
    Target& target = AddTarget({0, 1.5f, 2.5f});
    Fire();
    EXPECT_THAT(target.Blows, SizeIs(12));
    // The server hears of one shot, although each of the 12 drops hits by itself.
    EXPECT_THAT(Shots(), SizeIs(1));
    EXPECT_EQ(Weapon->Node().GetInChildren<ParticleSystem>()->ParticleCount(), 12);
    Turn(0.5);
    // It reaches from z = 1.5 to 2.5 and so covers the target's front at 2.
    AddWall({0, 1.5f, 2});
    Fire();
    EXPECT_THAT(target.Blows, SizeIs(12)) << "a wall is in the way";
}

TEST_F(WeaponsTest, ABallNeedsTimeToArriveAndHitsOnce) {
    Take(BuildBallGun);
    Target& target = AddTarget({0, 1.5f, 9});
    Fire();
    EXPECT_THAT(Shots(), SizeIs(1));
    // The ball has about 7.4 units to fly at 20 units a second, so nothing can be hit yet.
    EXPECT_THAT(target.Blows, IsEmpty());
    const auto ball = FindAny<Projectile>();
    ASSERT_TRUE(ball);
    Turn(Frame, 30);
    ASSERT_THAT(target.Blows, SizeIs(1));
    EXPECT_EQ(target.Blows[0].Damage, 7);
    EXPECT_NEAR(target.Blows[0].Place.z, 8.4f, 0.2f);
    EXPECT_FALSE(ball->Node().IsActive());

    // The same ball is used again, and flies as far as the weapon reaches.
    DestroyNow(target.Node());
    // The named place gives just the direction: the ball flies on past z = 5.
    Weapon->RemoteFire({0, 1.5f, 5});
    Turn(Frame, 55);
    EXPECT_TRUE(ball->Node().IsActive());
    EXPECT_NEAR(ball->Transform().Position().z, 1 + 20 * 55 * Frame, 1);
    // By now the 20 units of range are flown, and the ball is put back.
    Turn(Frame, 10);
    EXPECT_FALSE(ball->Node().IsActive());
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
}

TEST_F(WeaponsTest, ABalloonBurstsAtItsEndAndHitsWhatIsNear) {
    Take(BuildBalloonGun);
    // The flight ends at z = 1 + 20 = 21. This cube begins 1.5 units beside that place, within the
    // burst's 3; the other begins at 3.5, outside it.
    Target& near = AddTarget({2, 1.5f, 21});
    Target& far = AddTarget({4, 1.5f, 21});
    Fire();
    Turn(Frame, 70);
    EXPECT_THAT(near.Blows, SizeIs(1)) << "in the air, at the end of the range";
    // Scaled to reach from z = 19.3 to 19.5 across the line of flight. The balloon bursts before
    // it, and the near target is hit although the wall stands between.
    AddWall({2, 1.5f, 19.4f}).Transform().SetLocalScale({10, 3, 0.2f});
    Turn(1);
    Fire();
    Turn(Frame, 70);
    EXPECT_THAT(near.Blows, SizeIs(2)) << "at the wall";
    EXPECT_THAT(far.Blows, IsEmpty());
    const auto burst = FindAny<ExplosionParticle>();
    ASSERT_TRUE(burst);
    // The effect is scaled to the explosion's range of 3.
    EXPECT_EQ(burst->Transform().WorldScale(), Vector3(3));
    EXPECT_LT(Distance(burst->_flash->Particles().at(0).Position, burst->Transform().Position()), 0.5f);
    Turn(1);
    EXPECT_FALSE(burst->Node().IsActive());
}
