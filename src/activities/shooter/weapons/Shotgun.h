#pragma once

#include "activities/shooter/weapons/HitscanGun.h"
#include "engine/graphics/ParticleSystem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Fires twelve pellets at once, in a pattern around the centre of the view. Each pellet has the weapon's full
// damage.
class Shotgun final : public HitscanGun {
public:
    // Distance between the points of the pattern, as a fraction of the view.
    float _bulletDelta = 0.025f;
    // The visible pellets.
    Engine::Handle<Engine::ParticleSystem> _bullets;

    void OnStarted() override;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;

private:
    static constexpr int BulletCount = 12;

    // The points of the pattern, in viewport coordinates.
    std::array<Engine::Vector2, BulletCount> _viewportLocations;
};

}
