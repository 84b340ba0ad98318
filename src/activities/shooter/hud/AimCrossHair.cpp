/*
 * Looks up the weapon anew when the observer reports a change, and asks it in each frame for a
 * target.
 */
#include "activities/shooter/hud/AimCrossHair.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

using namespace Engine;

void AimCrossHair::OnCreated() {
    _observer->HeldChanged().Subscribe(this, &AimCrossHair::OnHeldChanged);
    _observer->Begin();
}

Task<> AimCrossHair::FindWeapon() {
    _weapon = nullptr;
    // If a second search starts while the first still waits, _searches is 2, and the first,
    // holding 1, drops its result.
    const int search = ++_searches;
    const auto& player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    const auto weapon = player ? co_await player->GetWeapon() : nullptr;
    if (search == _searches)
        _weapon = weapon;
}

void AimCrossHair::OnFrame() {
    if (_weapon)
        SetAimInRange(_weapon->EstimateTarget() != nullptr);
}

}
