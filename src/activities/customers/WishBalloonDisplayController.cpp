/*
 * Decides on this client whether an avatar's wish is visible, and passes it on to the WishBalloon.
 * Three things lead to UpdateWishView: a changed wish, a changed job of the local player, and the
 * moment at which the local player is known.
 */
#include "activities/customers/WishBalloonDisplayController.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

using namespace Engine;
using Entities::Components::ActivityComponent;

std::vector<Ref<Entities::AEntityComponent>> WishBalloonDisplayController::Construct(
    const Entities::EntityId&) {
    return {_wish};
}

void WishBalloonDisplayController::Initialize(Entities::EntityActor& actor) {
    _wish->OnWishedItemChanged().Subscribe(this, &WishBalloonDisplayController::UpdateWishView);
    // CanShowBalloon() is still false here, so this hides the balloon until FollowLocalPlayer
    // knows who is looking.
    UpdateWishView(_wish->WishedItem());
    FollowLocalPlayer(actor.Id()).Forget();
}

Task<> WishBalloonDisplayController::FollowLocalPlayer(Entities::EntityId own) {
    const Ref<Player::LocalPlayerController> player =
        co_await Utils::ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer(LifeToken());
    _isLocalPlayer = player->Entity()->Id() == own;
    if (!_isLocalPlayer) {
        _activityOfLocalPlayer = player->Entity()->GetComponent<ActivityComponent>();
        _activityOfLocalPlayer->CurrentChanged().Subscribe(
            this, [this](const CurrentActivity&) { UpdateWishView(_wish->WishedItem()); });
    }
    // Needed even if nothing changes from now on: a wish that was set during the wait has been
    // hidden so far.
    UpdateWishView(_wish->WishedItem());
}

bool WishBalloonDisplayController::CanShowBalloon() const {
    return _isLocalPlayer || (_activityOfLocalPlayer && IdOf(_activityOfLocalPlayer->Current()));
}

void WishBalloonDisplayController::UpdateWishView(int itemId) {
    if (CanShowBalloon())
        _wishBalloon->UpdateWish(itemId);
    else
        _wishBalloon->DismissWish();
}

}
