#pragma once

#include "engine/graphics/TrailRenderer.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Hits at once what it is aimed at; the trail of the shot follows.
class HitscanGun : public AWeapon {
public:
    // Of the trail, in units a second.
    float _bulletSpeed = 200;
    // May have drops below it.
    Engine::Handle<Engine::TrailRenderer> _bulletTrail;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;
};

}
