#pragma once

#include "audio/events/AAudioEventData.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Layers.h"
#include "physics/Physics.h"
#include "player/shooter/EnemyHitbox.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/items/WeaponItem.h"

namespace Quenlow::Zimbary::Gameplay::Player {
class LocalPlayerController;
}

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A weapon as everybody sees it, on the view of the thing in somebody's hand. The local player's own one
// fires as long as he holds the button; those of others only show the shots that the server tells of.
class AWeapon : public Engine::Component, public Entities::IEntityPartController {
public:
    // After the zombies, so that they feel a hit in the frame in which it comes.
    static constexpr int Order = 1;

    // The muzzle.
    Engine::Handle<Engine::Transform> _bulletSpawnPoint;
    // What shots can hit. Without the layer of the player's own body: that is between camera and target.
    Engine::LayerMask _hitMask = Engine::LayerMask::All();
    // Heard at each shot; may be none.
    Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData> _fireSound;

    const Engine::Handle<Engine::Transform>& BulletSpawnPoint() const { return _bulletSpawnPoint; }

    // Whom the local player would hit now, or none.
    Engine::Handle<IHitable> EstimateTarget();

    // Shows another player's shot.
    void RemoteFire(const Engine::Vector3& destination);

    void Initialize(Entities::EntityActor& actor) override;

    void OnStarted() override { FindLocalPlayer().Forget(); }

    void OnFrame() override;
    void OnDestroyed() override;

protected:
    // What a ray has met; the hitbox is none for scenery.
    struct ScanHit {
        Engine::RaycastHit Hit;
        Engine::Handle<Enemy::EnemyHitbox> Hitbox;
    };

    // One shot of the local player.
    virtual void FirePressed() = 0;
    virtual void DisplayFireRemote(const Engine::Vector3& destination) = 0;

    const Engine::Ref<ItemSystem::Weapon::WeaponItem>& Item() const { return _item; }

    // The nearest thing that stops a shot, if any is in range. Triggers do only if they are hitboxes.
    std::optional<ScanHit> Scan(const Engine::Ray& ray, float range);

    // From the muzzle to where the player aims.
    Engine::Ray RayFromBulletSpawnPoint() const;

    // In the middle of the view, as far as the weapon reaches.
    Engine::Vector3 AimedPoint() const;

    // Tells the others where the shot went.
    void SendFire(const Engine::Vector3& destination) const;
    void SendHit(IHitable& hitable, int damage, const Engine::Vector3& contactPoint, HitboxType part) const;

private:
    Engine::Task<> FindLocalPlayer();
    bool IsInLocalHand() const;
    void OnShootPerformed();
    void PlayFireSound();

    std::array<Engine::RaycastHit, 10> _scanHits;
    Engine::Ref<ItemSystem::Weapon::WeaponItem> _item;
    Engine::Ref<Entities::Components::OccupantComponent> _occupant;
    Engine::Handle<Player::LocalPlayerController> _localPlayer;
    // In seconds of real time.
    double _nextShotAvailableTime = 0;
};

}
