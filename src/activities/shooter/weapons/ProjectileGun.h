#pragma once

#include "activities/shooter/weapons/Projectile.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A gun that shoots projectiles. Those of other players hit enemies on this client, too, but only
// while the local player is in a round.
class ProjectileGun final : public AWeapon {
public:
    Engine::Handle<Projectile> _bullet;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;

private:
    void InstantiateBullet(const Engine::Vector3& direction, Projectile::SendHit sendHit);
    void SendRemoteHit(
        IHitable& hitable, int damage, const Engine::Vector3& contactPoint, HitboxType part) const;
};

}
