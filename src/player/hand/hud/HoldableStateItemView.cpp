#include "player/hand/hud/HoldableStateItemView.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

using namespace Engine;

void HoldableStateItemView::SetThumbnail(const Icon& icon) {
    const bool isEmpty = !icon.IsRuntimeKeyValid();
    const Task<> change =
        isEmpty ? _thumbnail->LoadBlankThumbnail(Color::Clear, false) : _thumbnail->LoadThumbnail(icon);
    change.Forget();
}

Task<> HoldableStateItemView::OnCooldown(float cooldown) {
    _isOnCooldown = true;
    _button->SetInteractable(false);
    for (float elapsed = 0; elapsed < cooldown && !IsDestroyed(); elapsed += Clock::FrameDuration()) {
        _borderFill->SetFillAmount(elapsed / cooldown);
        co_await NextFrame();
    }
    if (IsDestroyed())
        co_return;
    _borderFill->SetFillAmount(0);
    _button->SetInteractable(true);
    _isOnCooldown = false;
}

}
