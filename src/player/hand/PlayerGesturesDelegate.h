#pragma once

#include "avatar/view/CharacterView.h"
#include "world/entities/EntityActor.h"
#include "world/items/GestureItem.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

// Plays the gestures of a player's entity on his avatar, with their sounds. It starts with the gesture that
// is current when the avatar becomes ready.
class PlayerGesturesDelegate final : public Engine::Counted {
public:
    // The delay, in seconds, is that of the avatar's movement: 0 for the player's own. Otherwise a step that
    // the player took before a gesture would end it.
    PlayerGesturesDelegate(
        Engine::Ref<Entities::EntityActor> actor, Avatar::CharacterView& characterView, double delay);

    // Raised when a gesture has ended by itself or because the avatar moves, unless another gesture is about
    // to start.
    Engine::EventPort<void()>& OnGestureExitState() { return _onGestureExitState; }

private:
    using ExitState = AnimatorExtras::AOverrideExitState<Animation::PlayerOverrideTypes>;

    void OnAvatarReady();
    void OnGestureChanged(int itemId);
    void OnStateLeft(ExitState& state);
    Engine::Task<> Play(Engine::Ref<GestureItem> gesture);

    const Engine::Ref<Entities::EntityActor> _actor;
    const Engine::Handle<Avatar::CharacterView> _characterView;
    const double _delay;
    // None until the avatar is ready.
    Engine::Ref<Animation::PlayerAnimatorWrapper> _animatorWrapper;
    // Counts changes of the gesture, so that a gesture whose sound loads slowly doesn't start if it is
    // outdated.
    int _changes = 0;
    // Expires when the sound of the latest gesture has started or failed.
    std::weak_ptr<const int> _startingGesture;
    Engine::Event<void()> _onGestureExitState;
};

}
