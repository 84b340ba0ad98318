#pragma once

#include "activities/shooter/weapons/HitscanGun.h"
#include "engine/graphics/ParticleSystem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

// Twelve pellets at once, in a pattern around the middle of the view. Each one hits with the weapon's full
// damage.
class Shotgun final : public HitscanGun {
public:
    // How far the pattern's places lie from each other, as a fraction of the view.
    float _bulletDelta = 0.025f;
    // The pellets as they are seen.
    Engine::Handle<Engine::ParticleSystem> _bullets;

    void OnStarted() override;

protected:
    void FirePressed() override;
    void DisplayFireRemote(const Engine::Vector3& destination) override;

private:
    static constexpr int BulletCount = 12;

    // In the view.
    std::array<Engine::Vector2, BulletCount> _viewportLocations;
};

}
