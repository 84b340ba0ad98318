#pragma once

#include "activities/shooter/weapons/Projectile.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A gun that shoots projectiles. Those of other players hit enemies on this client, too.
class ProjectileGun final : public AWeapon {
public:
    Engine::Handle<Projectile> _bullet;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;

private:
    void InstantiateBullet(const Engine::Vector3& direction);
};

}
