#pragma once

#include "player/hand/LocalPlayerObserver.h"
#include "player/shooter/AWeapon.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

// Shows whether the player's weapon points at a target.
class AimCrossHair final : public Engine::Component {
public:
    // Visible while the weapon points at a target.
    Engine::Handle<Engine::SceneNode> _lockAnimation;

    bool IsAimInRange() const { return _lockAnimation->IsActive(); }

    void SetAimInRange(bool inRange) const { _lockAnimation->SetActive(inRange); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void OnHeldChanged(const Player::LocalPlayerObserver::ActorRef&) { FindWeapon().Forget(); }

    Engine::Task<> FindWeapon();

    const Engine::Ref<Player::LocalPlayerObserver> _observer = Engine::Make<Player::LocalPlayerObserver>();
    // None until the weapon's object has been created.
    Engine::Handle<Weapon::AWeapon> _weapon;
    // The number of searches so far, so that the result of an outdated one is ignored.
    int _searches = 0;
};

}
