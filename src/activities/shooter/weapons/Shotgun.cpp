#include "activities/shooter/weapons/Shotgun.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;

void Shotgun::OnStarted() {
    HitscanGun::OnStarted();
    constexpr std::array<Vector2, BulletCount> Pattern{{{1, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 0}, {-1, 0},
        {0, 1}, {0, -1}, {0, 2}, {0, -2}, {2, 0}, {-2, 0}}};
    for (std::size_t i = 0; i < Pattern.size(); ++i)
        _viewportLocations[i] = 0.5f + Pattern[i] * _bulletDelta;

    const Camera& camera = *Camera::Main();
    const auto wayTo = [&](float x) {
        return Normalized(camera.ViewportToWorld({x, 0.5f, Item()->Range}) - camera.Transform().Position());
    };
    const float cosine = Dot(wayTo(0.5f - 2 * _bulletDelta), wayTo(0.5f + 2 * _bulletDelta));
    _bullets->_settings.ConeAngle = std::acos(std::clamp(cosine, -1.0f, 1.0f)) / DegreesToRadians;
}

void Shotgun::FirePressed() {
    const Camera& camera = *Camera::Main();
    const Vector3 eye = camera.Transform().Position();
    const Vector3 muzzle = BulletSpawnPoint()->Position();
    const float range = Item()->Range;
    // All pellets fly at the same moment: what the first ones do to a target doesn't change the way of the
    // others.
    std::vector<ScanHit> hits;
    for (const Vector2& location : _viewportLocations) {
        const Vector3 direction = Normalized(camera.ViewportToWorld({location, range}) - eye);
        // What is between the gun and the target stops a pellet, even if the player sees past it.
        std::optional<ScanHit> hit = Scan({muzzle, direction}, range);
        if (!hit)
            hit = Scan({eye, direction}, range);
        if (hit && hit->Hitbox)
            hits.push_back(*hit);
    }
    for (const ScanHit& hit : hits)
        SendHit(*hit.Hitbox->Enemy(), Item()->Damage, hit.Hit.Point, hit.Hitbox->HitPart());
    DisplayFireRemote(AimedPoint());
    SendFire(AimedPoint());
}

void Shotgun::DisplayFireRemote(const Vector3& destination) {
    const Vector3 way = destination - BulletSpawnPoint()->Position();
    _bullets->Transform().SetRotation(LookRotation(way));
    // What is smaller is slower, too.
    const float speed = _bullets->_settings.StartSpeed.Maximum * _bullets->Transform().WorldScale().y;
    _bullets->_settings.StartLifetime = Item()->Range / speed;
    _bullets->Emit(BulletCount);
}

}
