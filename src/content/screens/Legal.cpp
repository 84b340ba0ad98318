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
    SceneNode& column = AddTownCard(root, Say("LegalTitle"), Say("LegalText"));
    auto& screen = root.Add<LegalInfoScreen>();
    screen._agreeTermsOfServiceToggle = AddTick(column, "Terms", Say("LegalTerms"));
    screen._termsOfServiceButton = AddButton(column, "Read terms", Say("LegalReadTerms"), Faded);
    screen._agreePrivacyPolicyToggle = AddTick(column, "Privacy", Say("LegalPrivacy"));
    screen._privacyPolicyButton = AddButton(column, "Read privacy", Say("LegalReadPrivacy"), Faded);
    screen._agreePersonalizedAdsToggle = AddTick(column, "Ads", Say("LegalAds"));
    screen._submit = AddButton(column, "Submit", Say("LegalSubmit"), Clay);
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
