#include "boot/connection/AccountHelper.h"

#include "flow/GameController.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using namespace ScreenFlow;
using Localization::LocalizationKey;
using Main::GameController;
using Main::ScreenRegistry;
using UI::GenericPopup;
using Utils::ServiceLocator;

namespace {

using LoginType = ConnectionController::LoginType;

struct Text {
    const char* Key;
    const char* Fallback;

    std::string Localize() const { return LocalizationKey(Key, Fallback).Localize(); }
};

constexpr Text ACCOUNT_SIGN_OUT_TITLE = {"AccountSignOutTitle", "SignOut Title"};
constexpr Text ACCOUNT_SIGN_OUT_BODY = {"AccountSignOutBody", "SignOut Body"};
constexpr Text ACCOUNT_SIGN_OUT_BUTTON = {"AccountSignOutButton", "OK"};
constexpr Text ACCOUNT_SIGN_OUT_NO_REGISTER_TITLE = {"AccountSignOutNoRegisterTitle", "SignOut Title"};
constexpr Text ACCOUNT_SIGN_OUT_NO_REGISTER_BODY = {"AccountSignOutNoRegisterBody", "SignOut Body"};
constexpr Text ACCOUNT_SIGN_OUT_NO_REGISTER_MAIN_BUTTON = {"AccountSignOutNoRegisterMainButton", "OK"};
constexpr Text ACCOUNT_SIGN_OUT_NO_REGISTER_SECONDARY_BUTTON = {
    "AccountSignOutNoRegisterSecondaryButton", "CANCEL"};

}

bool AccountHelper::IsAnonymous() {
    const auto controller = ServiceLocator::TryGet<ConnectionController>();
    return !controller || controller->UserLoginType() == LoginType::Anonymous;
}

void AccountHelper::ShowSignOutConfirmationPopup(Callback<void()> onConfirmed) {
    const Handle<ScreenManager> screens(ServiceLocator::Get<ScreenManager>());
    const auto close = [screens] { screens->CloseForegroundPopup(); };
    const bool hasEmail = ServiceLocator::Get<ConnectionController>()->UserLoginType() == LoginType::Email;
    const GenericPopup::Args args =
        hasEmail ? GenericPopup::Args(ACCOUNT_SIGN_OUT_TITLE.Localize(), ACCOUNT_SIGN_OUT_BODY.Localize(),
                       {ACCOUNT_SIGN_OUT_BUTTON.Localize(), onConfirmed}, {}, close)
                 : GenericPopup::Args(ACCOUNT_SIGN_OUT_NO_REGISTER_TITLE.Localize(),
                       ACCOUNT_SIGN_OUT_NO_REGISTER_BODY.Localize(),
                       {ACCOUNT_SIGN_OUT_NO_REGISTER_MAIN_BUTTON.Localize(), close},
                       GenericPopup::Args::ButtonInfo(
                           ACCOUNT_SIGN_OUT_NO_REGISTER_SECONDARY_BUTTON.Localize(), onConfirmed),
                       close);
    screens->SendTrigger(ServiceLocator::Get<ScreenRegistry>()->Generic(), args);
}

Task<> AccountHelper::SignOut() {
    const auto game = ServiceLocator::Get<GameController>();
    const Handle<ScreenManager> screens(ServiceLocator::Get<ScreenManager>());
    game->SetLogOut(true);
    screens->SendTrigger(ServiceLocator::Get<ScreenRegistry>()->Loading(), {}, WhenBusy::Enqueue);
    co_await WaitWhile([screens] { return screens->IsTransiting(); });
    const Task<> leaving = ServiceLocator::Get<ConnectionController>()->SignOut();
    // Without a connection there is no disconnection that leads to the connection screen.
    if (game->IsLogOut()) {
        game->SetLogOut(false);
        co_await game->GoToConnection();
    }
    co_await leaving;
}

}
