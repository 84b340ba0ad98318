/*
 * Replays a shot by waiting for the weapon entity's view and then firing the weapon component on
 * the view's root node. If the view, its root or the weapon is missing after the wait, the shot is
 * dropped silently.
 */
#include "player/shooter/RemoteShooterModule.h"

#include "foundation/services/ServiceLocator.h"
#include "player/shooter/AWeapon.h"
#include "world/entities/components/ViewComponent.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;

Task<> RemoteShooterModule::FireWeapon(Vector3 destination, Entities::EntityId weaponId) {
    const auto entities = Utils::ServiceLocator::Get<Entities::EntitySystem>();
    const auto view = co_await entities->WaitForComponent<Entities::Components::ViewComponent>(weaponId);
    // The player may hold something else by now.
    const auto weapon = view && view->Root ? view->Root->Get<Shooter::Weapon::AWeapon>() : nullptr;
    if (weapon)
        weapon->RemoteFire(destination);
}

}
