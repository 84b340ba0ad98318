#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::Holdables::UI {

// The button for one state of the thing that the player holds. The on-screen button beside it presses the key
// for that state.
class HoldableStateItemView final : public Engine::UiComponent {
public:
    using Icon = AddressableExtras::AddressableAsset<Engine::Sprite>;

    // Shows the progress of the cooldown.
    Engine::Handle<Engine::UiImage> _borderFill;
    Engine::Handle<Gameplay::UI::Thumbnails::ThumbnailController> _thumbnail;
    Engine::Handle<Tools::TweenButton> _button;

    void SetActive(bool isActive) { _button->SetSelected(isActive); }

    // An empty icon clears the picture.
    void SetThumbnail(const Icon& icon);

    // Disables the button for this time, in seconds, even if it is hidden or gets another state meanwhile.
    Engine::Task<> OnCooldown(float cooldown);

    bool IsOnCooldown() const { return _isOnCooldown; }

    void OnStarted() override { _borderFill->SetFillAmount(0); }

private:
    bool _isOnCooldown = false;
};

}
