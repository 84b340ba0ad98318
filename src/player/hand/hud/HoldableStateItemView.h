#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

// The button for one of the things that can be done with what the player holds. The on-screen button beside
// it presses the key for it.
class HoldableStateItemView final : public Engine::UiComponent {
public:
    using Icon = AddressableExtras::AddressableAsset<Engine::Sprite>;

    // Fills up while the button rests.
    Engine::Handle<Engine::UiImage> _borderFill;
    Engine::Handle<Gameplay::UI::Thumbnails::ThumbnailController> _thumbnail;
    Engine::Handle<Tools::TweenButton> _button;

    void SetActive(bool isActive) { _button->SetSelected(isActive); }

    // An empty one takes the picture away.
    void SetThumbnail(const Icon& icon);

    // Lets the button rest for so many seconds, also while it is hidden or belongs to something else.
    Engine::Task<> OnCooldown(float cooldown);

    bool IsOnCooldown() const { return _isOnCooldown; }

    void OnStarted() override { _borderFill->SetFillAmount(0); }

private:
    bool _isOnCooldown = false;
};

}
