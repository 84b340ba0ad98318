#pragma once

#include "avatar/view/CharacterView.h"
#include "world/entities/EntityActor.h"
#include "world/items/GestureItem.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

// Lets an avatar make the gestures that its player's entity is told, with their sounds: from the one that is
// under way when the avatar is ready.
class PlayerGesturesDelegate final : public Engine::Counted {
public:
    PlayerGesturesDelegate(Engine::Ref<Entities::EntityActor> actor, Avatar::CharacterView& characterView);

    // A gesture has ended by itself, or because the avatar has walked off, and no other one is about to
    // begin.
    Engine::EventPort<void()>& OnGestureExitState() { return _onGestureExitState; }

private:
    using ExitState = AnimatorExtras::AOverrideExitState<Animation::PlayerOverrideTypes>;

    void OnAvatarReady();
    void OnGestureChanged(int itemId);
    void OnStateLeft(ExitState& state);
    Engine::Task<> Play(Engine::Ref<GestureItem> gesture);

    const Engine::Ref<Entities::EntityActor> _actor;
    const Engine::Handle<Avatar::CharacterView> _characterView;
    // None until the avatar is ready.
    Engine::Ref<Animation::PlayerAnimatorWrapper> _animatorWrapper;
    // How many changes there were, so that a sound that loads slowly starts no gesture that is over.
    int _changes = 0;
    // Is there from the latest gesture's change until its sound has begun, or has failed to.
    std::weak_ptr<const int> _beginning;
    Engine::Event<void()> _onGestureExitState;
};

}
