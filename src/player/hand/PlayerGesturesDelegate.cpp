#include "player/hand/PlayerGesturesDelegate.h"

#include "audio/AudioServiceExtensions.h"
#include "world/entities/components/GestureComponent.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Gestures {

using namespace Engine;
using Animation::PlayerOverrideTypes;
using Entities::Components::GestureComponent;
using ItemSystem::ItemService;
using QLCore::AudioSystem::AudioService;
using Utils::ServiceLocator;

PlayerGesturesDelegate::PlayerGesturesDelegate(
    Ref<Entities::EntityActor> actor, Avatar::CharacterView& characterView)
    : _actor(std::move(actor))
    , _characterView(characterView) {
    characterView.OnAvatarReady().Subscribe(this, &PlayerGesturesDelegate::OnAvatarReady);
}

void PlayerGesturesDelegate::OnAvatarReady() {
    if (_animatorWrapper)
        return; // The avatar was rebuilt; the wrapper is bound to the new animator already.
    _animatorWrapper = Ref(&_characterView->AnimatorWrapper());
    _animatorWrapper->RegisterStateExitListener(
        PlayerOverrideTypes::Gestures, {this, &PlayerGesturesDelegate::OnStateLeft});
    const Ref<GestureComponent> component = _actor->GetComponent<GestureComponent>();
    component->OnGestureChanged().Subscribe(this, &PlayerGesturesDelegate::OnGestureChanged);
    OnGestureChanged(component->CurrentGesture());
}

void PlayerGesturesDelegate::OnGestureChanged(int itemId) {
    constexpr int none = -1;
    ++_changes;
    if (itemId == none)
        _animatorWrapper->ResetOverrideParameter(PlayerOverrideTypes::Gestures);
    else if (const auto gesture = ServiceLocator::Get<ItemService>()->TryGetItem<GestureItem>(itemId))
        Play(gesture).Forget();
}

Task<> PlayerGesturesDelegate::Play(Ref<GestureItem> gesture) {
    const auto change = std::make_shared<const int>(_changes);
    _startingGesture = change;
    co_await Audio::AudioServiceExtensions::PlayAudioEffect(
        ServiceLocator::Get<AudioService>(), gesture->Audio(), _characterView->Transform());
    if (*change == _changes && _characterView)
        _animatorWrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, gesture->Animation().Get());
}

void PlayerGesturesDelegate::OnStateLeft(ExitState& state) {
    // The next gesture may still wait for its sound. Reporting an end now would stop it.
    if (state.ShouldAutoReset() && _startingGesture.expired())
        _onGestureExitState.Raise();
}

}
