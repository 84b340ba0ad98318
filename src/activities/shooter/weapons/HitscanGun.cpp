#include "activities/shooter/weapons/HitscanGun.h"

#include "engine/core/Clock.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/tasks/Waits.h"
#include "foundation/pools/Pool.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;
using Utils::Poolable::Pool;

namespace {

// Continues even if the gun is destroyed.
Task<> ExtendTrail(Handle<TrailRenderer> trail, Vector3 end, float travelTime) {
    const Vector3 start = trail->Transform().Position();
    co_await NextFrame();
    if (trail)
        trail->SetEmitting(true);
    for (float elapsed = 0; trail && elapsed < travelTime;) {
        co_await NextFrame();
        elapsed += Clock::FrameDuration();
        if (trail)
            trail->Transform().SetPosition(Lerp(start, end, Clamp01(elapsed / travelTime)));
    }
    // The trail fades at its end.
    if (trail)
        co_await Delay(trail->_time);
    if (trail)
        Pool::Destroy(trail);
}

}

void HitscanGun::FirePressed() {
    const Ray ray = RayFromBulletSpawnPoint();
    const std::optional<ScanHit> hit = Scan(ray, Item()->Range);
    if (!hit) {
        DisplayFireRemote(ray.Origin + ray.Direction * Item()->Range);
        SendFire(AimedPoint());
        return;
    }
    const Vector3& point = hit->Hit.Point;
    DisplayFireRemote(point);
    if (hit->Hitbox)
        SendHit(*hit->Hitbox->Enemy(), Item()->Damage, point, hit->Hitbox->HitPart());
    SendFire(point);
}

void HitscanGun::DisplayFireRemote(const Vector3& destination) {
    const Vector3 muzzle = BulletSpawnPoint()->Position();
    const Handle<TrailRenderer> trail = Pool::Instantiate(_bulletTrail, {.Position = muzzle});
    // Remove what an earlier shot has left.
    trail->Clear();
    if (const auto drops = trail->GetInChildren<ParticleSystem>())
        drops->Clear();
    trail->SetEmitting(false);
    // Another player's client may name any destination; its trail must not fly forever.
    constexpr float LongestFlight = 1;
    ExtendTrail(trail, destination, std::min(Distance(muzzle, destination) / _bulletSpeed, LongestFlight))
        .Forget();
}

}
