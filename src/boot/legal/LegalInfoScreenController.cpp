#include "boot/legal/LegalInfoScreenController.h"

#include "boot/legal/LegalConstants.h"
#include "engine/device/Links.h"
#include "foundation/callbacks/ActionExtensions.h"
#include "session/connection/ConnectionController.h"
#include "session/features/ProfileFeature.h"

namespace Quenlow::Zimbary::Gameplay::TermsAndPrivacy {

using namespace Engine;
using Connection::ConnectionController;
using Legal::LegalConstants;

LegalInfoScreenController::LegalInfoScreenController(LegalInfoScreen& view, Callback<void()> submitCallback)
    : _onSubmit(std::move(submitCallback)) {
    BindView(view);
}

void LegalInfoScreenController::BindView(LegalInfoScreen& view) {
    UnbindView();
    _view = view;
    view.OnTermsOfServiceInfoClicked().Subscribe(this, &LegalInfoScreenController::OpenTermsOfServiceInfo);
    view.OnPrivacyPolicyInfoClicked().Subscribe(this, &LegalInfoScreenController::OpenPrivacyPolicyInfo);
    view.OnAgreePersonalizedAdsToggle().Subscribe(
        {this, &LegalInfoScreenController::SelectAgreePersonalizedAds});
    view.OnAgreePrivacyPolicyToggle().Subscribe({this, &LegalInfoScreenController::SelectAgreePrivacyPolice});
    view.OnAgreeTermsOfServiceToggle().Subscribe(
        {this, &LegalInfoScreenController::SelectAgreeTermsOfService});
    view.OnSubmitClicked().Subscribe(this, &LegalInfoScreenController::SubmitForm);
    UpdateView();
}

void LegalInfoScreenController::UnbindView() {
    if (!_view)
        return;
    LegalInfoScreen& view = *_view;
    view.OnTermsOfServiceInfoClicked().Unsubscribe(this, &LegalInfoScreenController::OpenTermsOfServiceInfo);
    view.OnPrivacyPolicyInfoClicked().Unsubscribe(this, &LegalInfoScreenController::OpenPrivacyPolicyInfo);
    view.OnAgreePersonalizedAdsToggle().Unsubscribe(
        {this, &LegalInfoScreenController::SelectAgreePersonalizedAds});
    view.OnAgreePrivacyPolicyToggle().Unsubscribe(
        {this, &LegalInfoScreenController::SelectAgreePrivacyPolice});
    view.OnAgreeTermsOfServiceToggle().Unsubscribe(
        {this, &LegalInfoScreenController::SelectAgreeTermsOfService});
    view.OnSubmitClicked().Unsubscribe(this, &LegalInfoScreenController::SubmitForm);
    _view = nullptr;
}

void LegalInfoScreenController::SelectAgreeTermsOfService(const bool& isSelected) {
    _termsOfServiceAgreed = isSelected;
    UpdateView();
}

void LegalInfoScreenController::SelectAgreePrivacyPolice(const bool& isSelected) {
    _privacyPolicyAgreed = isSelected;
    UpdateView();
}

void LegalInfoScreenController::SelectAgreePersonalizedAds(const bool& isSelected) {
    _personalizedAdsAgreed = isSelected;
    UpdateView();
}

void LegalInfoScreenController::SubmitForm() {
    if (const auto& connection = Utils::ServiceLocator::Get<ConnectionController>()->Connection())
        connection->Profile->SendLegalInfoAgreement(_personalizedAdsAgreed);
    Vostra::VXCore::Utils::Extensions::Fire(_onSubmit);
}

void LegalInfoScreenController::OpenTermsOfServiceInfo() {
    Part<Links>().OpenWebPage(LegalConstants::TERMS_OF_SERVICE_URL());
}

void LegalInfoScreenController::OpenPrivacyPolicyInfo() {
    Part<Links>().OpenWebPage(LegalConstants::PRIVACY_POLICY_URL());
}

void LegalInfoScreenController::UpdateView() {
    if (_termsOfServiceAgreed && _privacyPolicyAgreed)
        _view->EnableSubmit();
    else
        _view->DisableSubmit();
}

}
