#pragma once

#include "boot/legal/LegalInfoScreen.h"
#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary::Gameplay::TermsAndPrivacy {

// Enables the submit button once the player has agreed to both documents, and sends his choice to the game
// server.
class LegalInfoScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    LegalInfoScreenController(LegalInfoScreen& view, Engine::Callback<void()> submitCallback);

    void BindView(LegalInfoScreen& view);
    void UnbindView();

    void Dispose() override { UnbindView(); }

private:
    void SelectAgreeTermsOfService(const bool& isSelected);
    void SelectAgreePrivacyPolice(const bool& isSelected);
    void SelectAgreePersonalizedAds(const bool& isSelected);
    void SubmitForm();
    void OpenTermsOfServiceInfo();
    void OpenPrivacyPolicyInfo();
    void UpdateView();

    bool _personalizedAdsAgreed = false;
    bool _termsOfServiceAgreed = false;
    bool _privacyPolicyAgreed = false;
    Engine::Handle<LegalInfoScreen> _view;
    const Engine::Callback<void()> _onSubmit;
};

}
