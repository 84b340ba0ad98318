#include "boot/connection/LoginPopup.h"
#include "boot/connection/ResetPasswordPopup.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Connection;

namespace {

void BuildLogin(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 700, Localized("LoginTitle"));
    auto& popup = root.Add<LoginPopup>();
    popup._group = column.Add<CanvasGroup>();
    auto& form = column.Add<LoginForm>();
    form._emailInput = AddField(column, "Email", Localized("AccountEmail"));
    form._passwordInput = AddField(column, "Password", Localized("AccountPassword"), TextContent::Masked);
    form._submit = AddButton(column, "Submit", Localized("LoginSubmit"), Clay);
    popup._signInForm = form;
    popup._resetPassword = AddButton(column, "Reset", Localized("LoginReset"), Leaf);
    popup._resetPasswordPopup = AssetOf(ConfigureResetPassword);
    popup._back = AddButton(column, "Back", Localized("Back"), Faded);
}

void BuildResetPassword(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 700, Localized("ResetPasswordTitle"));
    auto& popup = root.Add<ResetPasswordPopup>();
    AddText(column, "Text", Localized("ResetPasswordText"), 28, Faded);
    popup._emailInput = AddField(column, "Email", Localized("AccountEmail"));
    popup._sendButton = AddButton(column, "Send", Localized("ResetPasswordSend"), Clay);
    popup._closeButton = AddButton(column, "Close", Localized("Back"), Faded);
}

}

void ConfigureLogin(AddressablePopupConfig& config) {
    config.SetName("Login");
    config._asset->_assetReference = BuildLogin;
}

void ConfigureResetPassword(AddressablePopupConfig& config) {
    config.SetName("ResetPassword");
    config._asset->_assetReference = BuildResetPassword;
}

}
