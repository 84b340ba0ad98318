#include "boot/onboarding/ChooseNicknameOnboardingPopup.h"
#include "boot/onboarding/RegisterAccountPopup.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Onboarding;

namespace {

void BuildNickname(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 740, Localized("NicknameTitle"));
    auto& popup = root.Add<ChooseNicknameOnboardingPopup>();
    popup._inputGroup = column.Add<CanvasGroup>();
    popup._nickname = AddField(column, "Nickname", Localized("NicknameField"));
    popup._play = AddButton(column, "Play", Localized("NicknamePlay"), Clay);
    popup._playAsGuest = AddButton(column, "Play as guest", Localized("NicknamePlayAsGuest"), Clay);
    popup._registerAccount = AddButton(column, "Register", Localized("NicknameRegister"), Leaf);
    popup._backButton = AddButton(column, "Back", Localized("Back"), Faded);
    popup._registerAccountPopup = AssetOf(ConfigureRegisterAccount);
}

void BuildRegisterAccount(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 760, Localized("RegisterTitle"));
    auto& popup = root.Add<RegisterAccountPopup>();
    popup._group = column.Add<CanvasGroup>();
    auto& form = column.Add<RegisterAccountForm>();
    form._emailInput = AddField(column, "Email", Localized("AccountEmail"));
    form._confirmEmail = AddField(column, "Email again", Localized("AccountEmailAgain"));
    form._passwordInput = AddField(column, "Password", Localized("AccountPassword"), TextContent::Masked);
    form._confirmPassword =
        AddField(column, "Password again", Localized("AccountPasswordAgain"), TextContent::Masked);
    form._submit = AddButton(column, "Submit", Localized("RegisterSubmit"), Clay);
    popup._registerForm = form;
    popup._closeButton = AddButton(column, "Close", Localized("Back"), Faded);
}

}

void ConfigureNickname(AddressablePopupConfig& config) {
    config.SetName("Nickname");
    config._asset->_assetReference = BuildNickname;
}

void ConfigureRegisterAccount(AddressablePopupConfig& config) {
    config.SetName("RegisterAccount");
    config._asset->_assetReference = BuildRegisterAccount;
}

}
