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

// A weapon, on the view of the held thing. The local player's weapon fires while he holds the shoot button;
// other players' weapons only show the shots that the server reports.
class AWeapon : public Engine::Component, public Entities::IEntityPartController {
public:
    // Runs after the enemies' frame callbacks; they react to a hit in the late callbacks of the same frame.
    static constexpr int Order = 1;

    // The muzzle.
    Engine::Handle<Engine::Transform> _bulletSpawnPoint;
    // The layers that shots can hit. Must not include the layer of the player's own body, which is between
    // camera and target.
    Engine::LayerMask _hitMask = Engine::LayerMask::All();
    // The sound of each shot; may be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _fireSound;

    const Engine::Handle<Engine::Transform>& BulletSpawnPoint() const { return _bulletSpawnPoint; }

    // The target that a shot of the local player would hit at present, or none.
    Engine::Handle<IHitable> EstimateTarget();

    // Shows another player's shot.
    void RemoteFire(const Engine::Vector3& destination);

    void Initialize(Entities::EntityActor& actor) override;

    void OnStarted() override { FindLocalPlayer().Forget(); }

    void OnFrame() override;
    void OnDestroyed() override;

protected:
    // The result of a ray cast. The hitbox is none if scenery was hit.
    struct ScanHit {
        Engine::RaycastHit Hit;
        Engine::Handle<Enemy::EnemyHitbox> Hitbox;
    };

    // Fires one shot of the local player.
    virtual void FirePressed() = 0;
    virtual void DisplayFireRemote(const Engine::Vector3& destination) = 0;

    const Engine::Ref<ItemSystem::Weapon::WeaponItem>& Item() const { return _item; }

    // Returns the nearest hit within the range that stops a shot. Triggers only count if they are hitboxes.
    std::optional<ScanHit> Scan(const Engine::Ray& ray, float range);

    static constexpr Engine::Vector2 ViewCenter{0.5f, 0.5f};

    // A ray from the muzzle to the aimed point.
    Engine::Ray RayFromBulletSpawnPoint(const Engine::Vector2& viewportPoint = ViewCenter);

    // What the player sees at this point of the view; if there is nothing in the way, the point at the
    // weapon's range.
    Engine::Vector3 AimedPoint(const Engine::Vector2& viewportPoint = ViewCenter);

    // Sends the shot to the other players.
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
    // The real time at which the next shot is possible.
    double _nextShotAvailableTime = 0;
};

}
