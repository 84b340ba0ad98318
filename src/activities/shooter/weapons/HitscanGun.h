#pragma once

#include "engine/graphics/TrailRenderer.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// A gun whose shots hit at once. The visible trail follows.
class HitscanGun : public AWeapon {
public:
    // Speed of the trail, in units per second.
    float _bulletSpeed = 200;
    // May have a particle system below it.
    Engine::Handle<Engine::TrailRenderer> _bulletTrail;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;
};

}
