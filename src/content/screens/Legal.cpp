#include "boot/legal/LegalInfoScreen.h"
#include "content/screens/Backdrop.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/toasts/ToastService.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ToastSystem;
using Quenlow::Zimbary::Gameplay::TermsAndPrivacy::LegalInfoScreen;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

void BuildLegal(SceneNode& root) {
    SceneNode& column = AddTownCard(root, Localized("LegalTitle"), Localized("LegalText"));
    auto& screen = root.Add<LegalInfoScreen>();
    screen._agreeTermsOfServiceToggle = AddToggle(column, "Terms", Localized("LegalTerms"));
    screen._termsOfServiceButton = AddButton(column, "Read terms", Localized("LegalReadTerms"), Faded);
    screen._agreePrivacyPolicyToggle = AddToggle(column, "Privacy", Localized("LegalPrivacy"));
    screen._privacyPolicyButton = AddButton(column, "Read privacy", Localized("LegalReadPrivacy"), Faded);
    screen._agreePersonalizedAdsToggle = AddToggle(column, "Ads", Localized("LegalAds"));
    screen._submit = AddButton(column, "Submit", Localized("LegalSubmit"), Clay);
    screen._submit->OnInvalidClick().Subscribe([terms = screen._agreeTermsOfServiceToggle] {
        const char* const missing = terms->Selected() ? "LegalPrivacyMissing" : "LegalTermsMissing";
        ServiceLocator::Get<ToastService>()->ShowToast(DefaultToastType::Default, {missing, ""});
    });
}

}

void ConfigureTermsAndPrivacy(AddressableScreenConfig& config) {
    ConfigureScreen(config, "TermsAndPrivacy", BuildLegal);
}

}
