#pragma once

#include "ui/buttons/TweenToggle.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::TermsAndPrivacy {

class LegalInfoScreenController;

// Asks the player to agree to the terms of service and the privacy policy, and whether he accepts
// personalised advertisements.
class LegalInfoScreen final : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<Tools::TweenButton> _termsOfServiceButton;
    Engine::Handle<Tools::TweenButton> _privacyPolicyButton;
    Engine::Handle<Tools::TweenButton> _submit;
    Engine::Handle<UI::TweenToggle> _agreePrivacyPolicyToggle;
    Engine::Handle<UI::TweenToggle> _agreeTermsOfServiceToggle;
    Engine::Handle<UI::TweenToggle> _agreePersonalizedAdsToggle;

    Engine::EventPort<void()>& OnTermsOfServiceInfoClicked() { return _termsOfServiceButton->OnClick(); }

    Engine::EventPort<void()>& OnPrivacyPolicyInfoClicked() { return _privacyPolicyButton->OnClick(); }

    Engine::EventPort<void()>& OnSubmitClicked() { return _submit->OnClick(); }

    Utils::BoolActionSemaphore& OnAgreePrivacyPolicyToggle() { return _agreePrivacyPolicyToggle->OnSelect(); }

    Utils::BoolActionSemaphore& OnAgreeTermsOfServiceToggle() {
        return _agreeTermsOfServiceToggle->OnSelect();
    }

    Utils::BoolActionSemaphore& OnAgreePersonalizedAdsToggle() {
        return _agreePersonalizedAdsToggle->OnSelect();
    }

    void EnableSubmit() { _submit->SetInteractable(true); }

    void DisableSubmit() { _submit->SetInteractable(false); }

    // Its argument is a Callback<void()>, which is called when the player has submitted his choice. The
    // screen stays until another one is shown.
    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

private:
    Engine::Ref<LegalInfoScreenController> _controller;
};

}
