#include "player/hand/PlayerGesturesDelegate.h"

#include "audio/AudioServiceExtensions.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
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
    Ref<Entities::EntityActor> actor, Avatar::CharacterView& characterView, double delay)
    : _actor(std::move(actor))
    , _characterView(characterView)
    , _delay(delay) {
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
    const int change = _changes;
    auto starting = std::make_shared<const int>(change);
    _startingGesture = starting;
    if (_delay > 0) {
        co_await RealDelay(_delay);
        if (change != _changes || !_characterView)
            co_return;
    }
    const auto audio = ServiceLocator::Get<AudioService>();
    const auto sound = co_await Audio::AudioServiceExtensions::PlayAudioEffect(
        audio, gesture->Audio(), _characterView->Transform());
    starting.reset();
    if (change == _changes && _characterView)
        _animatorWrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, gesture->Animation().Get());
    if (!sound || !sound->IsLooping())
        co_return;
    // Music goes on until the gesture changes or the avatar is gone. While the avatar can't dance, such as on
    // a seat, it plays only once.
    const int changeState = AnimatorExtras::OverrideParameters::Of(PlayerOverrideTypes::Gestures).ChangeState;
    const double end = Clock::RealTime() + sound->ClipLengthInSeconds();
    co_await WaitUntilTask([&] {
        return change != _changes || !sound->IsPlaying() ||
               (Clock::RealTime() > end && _animatorWrapper->Animator()->GetBool(changeState));
    });
    audio->StopAudioEffect(sound);
}

void PlayerGesturesDelegate::OnStateLeft(ExitState& state) {
    // The next gesture may still wait for its sound. Reporting an end now would stop it.
    if (!state.ShouldAutoReset() || !_startingGesture.expired())
        return;
    _onGestureExitState.Raise();
    // A step that is shown late may interrupt a dance which the player goes on with. Only his own client
    // knows when it ends.
    const int current = _actor->GetComponent<GestureComponent>()->CurrentGesture();
    const auto gesture = ServiceLocator::Get<ItemService>()->TryGetItem<GestureItem>(current);
    if (_delay > 0 && gesture &&
        gesture->Animation()->Variant() != static_cast<int>(AnimatorExtras::DefaultVariants::Once))
        _animatorWrapper->SetOverrideParameter(PlayerOverrideTypes::Gestures, gesture->Animation().Get());
}

}
