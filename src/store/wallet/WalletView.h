#pragma once

#include "engine/ui/UiText.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::UI {

class WalletController;

// Shows the player's number of gems.
class WalletView final : public Engine::UiComponent {
public:
    Engine::Handle<Engine::UiText> _hardCurrency;

    void UpdateHardCurrency(std::int32_t hc);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Ref<WalletController> _controller;
};

// Updates a wallet view when the player's wallet changes. It follows the profile that is current when this
// object is made.
class WalletController final : public Engine::Counted, public Engine::IDisposable {
public:
    WalletController(const ProfileSystem::PrivateProfileService& service, WalletView& view);

    void WalletChanged(const WalletSystem::Money& money);

    void Dispose() override;

private:
    const Engine::Handle<WalletView> _view;
    const Engine::Ref<ProfileSystem::PrivateProfile> _profile;
};

}
