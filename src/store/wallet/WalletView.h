#pragma once

#include "engine/ui/UiText.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::UI {

class WalletController;

// Shows how many gems the player has.
class WalletView final : public Engine::UiComponent {
public:
    Engine::Handle<Engine::UiText> _hardCurrency;

    void UpdateHardCurrency(std::int32_t hc);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Ref<WalletController> _controller;
};

// Keeps a wallet view up to date with the profile that the player has when it is made.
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
