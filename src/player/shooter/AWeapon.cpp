#include "player/shooter/AWeapon.h"

#include "audio/AudioService.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "player/players/PlayerService.h"
#include "session/features/EnemyShooterFeature.h"
#include "ui/input/InputManager.h"
#include "world/entities/components/HoldableComponent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {

using namespace Engine;
using Utils::ServiceLocator;

// --- Owner ---

void AWeapon::Initialize(Entities::EntityActor& actor) {
    const auto holdable = actor.GetComponent<Entities::Components::HoldableComponent>();
    _item = Ref(dynamic_cast<ItemSystem::Weapon::WeaponItem*>(holdable->Item.Get()));
    _occupant = actor.GetComponent<Entities::Components::OccupantComponent>();
}

Task<> AWeapon::FindLocalPlayer() {
    const Handle<AWeapon> self(*this);
    auto player = co_await ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer();
    if (self)
        _localPlayer = std::move(player);
}

bool AWeapon::IsInLocalHand() const {
    return _localPlayer && _occupant->Vessel() == _localPlayer->HoldableSlotId();
}

void AWeapon::OnDestroyed() {
    Part<Input>().SetCursorVisible(true);
}

// --- Shots ---

void AWeapon::OnFrame() {
    // During shutdown the service may be destroyed first.
    const auto input = ServiceLocator::TryGet<InputSystem::InputManager>();
    if (input && IsInLocalHand() && input->BaseInputActions().ShooterControls().Shoot().Value() > 0)
        OnShootPerformed();
}

void AWeapon::OnShootPerformed() {
    const double now = Clock::RealTime();
    if (now < _nextShotAvailableTime)
        return;
    _nextShotAvailableTime = now + _item->WeaponCooldown / 1000;
    PlayFireSound();
    _localPlayer->SetStateImmediate(&_item->States.at(1));
    FirePressed();
}

void AWeapon::RemoteFire(const Vector3& destination) {
    DisplayFireRemote(destination);
    PlayFireSound();
}

void AWeapon::PlayFireSound() {
    if (_fireSound)
        ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(*_fireSound, Transform());
}

void AWeapon::SendFire(const Vector3& destination) const {
    // The weapon stays until the end of the frame in which the connection has ended.
    if (const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        connection->ShooterFeature->SendFireMessage(destination);
}

void AWeapon::SendHit(IHitable& hitable, int damage, const Vector3& contactPoint, HitboxType part) const {
    hitable.ReceiveHit(_item->WeaponCooldown, damage, contactPoint, part);
}

// --- Aiming ---

Vector3 AWeapon::AimedPoint(const Vector2& viewportPoint) {
    const Camera& camera = *Camera::Main();
    const Vector3 end = camera.ViewportToWorld({viewportPoint, _item->Range});
    // The ray starts at the muzzle's depth: a hit nearer to the camera would make the shot fly backwards.
    const float muzzleDepth = camera.WorldToViewport(_bulletSpawnPoint->Position()).z;
    const Vector3 start = camera.ViewportToWorld({viewportPoint, std::max(muzzleDepth, 0.0f)});
    const std::optional<ScanHit> seen = Scan({start, Normalized(end - start)}, _item->Range);
    return seen ? seen->Hit.Point : end;
}

Ray AWeapon::RayFromBulletSpawnPoint(const Vector2& viewportPoint) {
    const Vector3 muzzle = _bulletSpawnPoint->Position();
    return {muzzle, Normalized(AimedPoint(viewportPoint) - muzzle)};
}

Handle<IHitable> AWeapon::EstimateTarget() {
    const std::optional<ScanHit> hit = Scan(RayFromBulletSpawnPoint(), _item->Range);
    return hit && hit->Hitbox ? hit->Hitbox->Enemy() : nullptr;
}

std::optional<AWeapon::ScanHit> AWeapon::Scan(const Ray& ray, float range) {
    using Enemy::EnemyHitbox;
    const CastFilter all{.Layers = _hitMask, .Triggers = Triggers::Included};
    // A ray misses the collider in which it begins, and the muzzle may be in a target that is very near.
    CastFilter targets = all;
    targets.Accepts = [](const Collider& collider) { return bool(collider.Get<EnemyHitbox>()); };
    std::array<Handle<Collider>, 1> touched;
    if (Physics::OverlapSphere(ray.Origin, 0.01f, touched, targets) > 0)
        return ScanHit{{ray.Origin, -ray.Direction, 0, touched[0]}, touched[0]->Get<EnemyHitbox>()};
    const int count = Physics::Raycast(ray, _scanHits, range, all);
    // The nearest comes first.
    for (const RaycastHit& hit : std::span(_scanHits).first(static_cast<std::size_t>(count))) {
        const auto hitbox = hit.Collider->Get<EnemyHitbox>();
        if (hitbox || !hit.Collider->IsTrigger())
            return ScanHit{hit, hitbox};
    }
    return {};
}

}
