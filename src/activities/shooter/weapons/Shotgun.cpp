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
    const auto directionTo = [&](float x) {
        return Normalized(camera.ViewportToWorld({x, 0.5f, Item()->Range}) - camera.Transform().Position());
    };
    const float cosine = Dot(directionTo(0.5f - 2 * _bulletDelta), directionTo(0.5f + 2 * _bulletDelta));
    _bullets->_settings.ConeAngle = std::acos(std::clamp(cosine, -1.0f, 1.0f)) / DegreesToRadians;
}

void Shotgun::FirePressed() {
    // All pellets are cast before the first hit is sent, so that a hit doesn't change what the others meet.
    std::vector<ScanHit> hits;
    for (const Vector2& location : _viewportLocations) {
        const std::optional<ScanHit> hit = Scan(RayFromBulletSpawnPoint(location), Item()->Range);
        if (hit && hit->Hitbox)
            hits.push_back(*hit);
    }
    for (const ScanHit& hit : hits)
        SendHit(*hit.Hitbox->Enemy(), Item()->Damage, hit.Hit.Point, hit.Hitbox->HitPart());
    DisplayFireRemote(AimedPoint());
    SendFire(AimedPoint());
}

void Shotgun::DisplayFireRemote(const Vector3& destination) {
    const Vector3 offset = destination - BulletSpawnPoint()->Position();
    _bullets->Transform().SetRotation(LookRotation(offset));
    // The scale of the particle system also scales its speed.
    const float speed = _bullets->_settings.StartSpeed.Maximum * _bullets->Transform().WorldScale().y;
    _bullets->_settings.StartLifetime = Item()->Range / speed;
    _bullets->Emit(BulletCount);
}

}
