#include "activities/visibility/ActivityVisibilityRule.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

using namespace Engine;
using Entities::Components::ActivityComponent;

void ActivityVisibilityRule::Init(SceneNode& target) {
    _target = target;
    SubscribeToActivity().Forget();
}

Task<> ActivityVisibilityRule::SubscribeToActivity() {
    const Ref<Player::LocalPlayerController> player =
        co_await Utils::ServiceLocator::Get<Player::PlayerService>()->WaitForLocalPlayer(_disposed.Token());
    _activity = player->Entity()->GetComponent<ActivityComponent>();
    _activity->CurrentChanged().Subscribe(this, &ActivityVisibilityRule::Apply);
    Apply(_activity->Current());
}

void ActivityVisibilityRule::Apply(const ActivitySystem::CurrentActivity& activity) {
    const std::optional<ActivityId> job = ActivitySystem::IdOf(activity);
    _target->SetActive(job ? _rules.ValueOr(*job, _defaultVisibility) : _defaultVisibility);
}

void ActivityVisibilityRule::Dispose() {
    _disposed.Cancel();
    if (_activity)
        _activity->CurrentChanged().Unsubscribe(this, &ActivityVisibilityRule::Apply);
}

}
