/*
 * Keeps the retry waits, the join flag and the theme cooldown in one SharedState, shows the popups
 * and toasts for private servers, and maps name errors to their texts. A join checks the server's
 * retry wait, takes the join flag, shows the waiting popup, starts a new wait and then connects;
 * the flag and the popup are released whether the attempt succeeds or throws. CanChangeTheme only
 * reads the cooldown, so the caller has to report a change through UpdateThemeChange.
 */
#include "privateserver/PrivateServerUtils.h"

#include "activities/zones/CurrentRound.h"
#include "engine/core/Clock.h"
#include "engine/tasks/Waits.h"
#include "localization/PrivateServerLocalizationKeyMap.h"
#include "session/connection/ConnectionController.h"
#include "ui/popups/Question.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Service {

using namespace Engine;
using Localization::LocalizationKey;
using Texts = Localization::PrivateServerLocalizationKeyMap;
using ScreenFlow::ScreenManager;
using ToastSystem::DefaultToastType;
using UI::GenericPopup;
using Utils::ServiceLocator;

namespace {

// State that is kept until the game ends.
struct SharedState {
    // Clock::RealTime() at which each server may be tried again, by its id.
    std::map<std::string, double> ServerIdToWaitTime;
    // True while an attempt runs, whichever server it is for.
    bool IsJoining = false;
    // Clock::RealTime() of the last change, if there was one.
    std::optional<double> LastThemeChange;
};

const LocalizationKey WaitForConnectionKey{
    "NoAvailableSlotMessageError", "Oxlund is currently crowded. Please, wait a moment and try again."};

void ShowToast(DefaultToastType type, const LocalizationKey& message) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(type, message);
}

// A server without an entry may be tried at once. The end of the wait is exclusive: an entry of
// 115 still blocks at 114.9 but no longer at 115.
bool IsInRetryWaitPeriod(const std::string& serverId) {
    const auto& waitTimes = Part<SharedState>().ServerIdToWaitTime;
    const auto waitTime = waitTimes.find(serverId);
    return waitTime != waitTimes.end() && Clock::RealTime() < waitTime->second;
}

enum class AfterOk { KeepOpen, Close };

// The keys are held by reference and must outlive the call of ShowGenericOkPopup, which localizes
// them before it returns. The body is an owned string because it can be put together at run time.
struct QuestionTexts {
    const LocalizationKey& Title;
    std::string Body;
    const LocalizationKey& Cancel;
    const LocalizationKey& Confirm;
};

// With Close, the callback is wrapped by question->Answer, which also serves the cancel button.
// With KeepOpen, the callback itself is the button's action.
void ShowGenericOkPopup(const QuestionTexts& texts, Callback<void()> onOkClicked, AfterOk afterOk) {
    const auto question = Make<UI::Question>();
    question->Show({texts.Title.Localize(), texts.Body, {texts.Cancel.Localize(), question->Answer()},
        GenericPopup::Args::ButtonInfo(texts.Confirm.Localize(),
            afterOk == AfterOk::Close ? question->Answer(onOkClicked) : onOkClicked)});
}

}

// --- Invalid names ---

PrivateServerUtils::InvalidNameReason PrivateServerUtils::ToInvalidNameReason(
    Gameplay::Server::Generated::ActivatePrivateServerError serverError) {
    using namespace Gameplay::Server::Generated;
    switch (serverError) {
    case NAME_TOO_SHORT:
        return InvalidNameReason::NameTooShort;
    case NAME_TOO_LONG:
        return InvalidNameReason::NameTooLong;
    case NAME_INVALID_CHARACTERS:
        return InvalidNameReason::InvalidCharacters;
    case NAME_PROFANE:
        return InvalidNameReason::Profane;
    case NAME_ALREADY_USED:
        return InvalidNameReason::NameAlreadyUsed;
    // Codes without a reason of their own end here, so None is never returned.
    default:
        return InvalidNameReason::UnknownError;
    }
}

const LocalizationKey& PrivateServerUtils::ToLocalizedError(InvalidNameReason reason) {
    switch (reason) {
    case InvalidNameReason::NameTooShort:
        return Texts::NameTooShortKey;
    case InvalidNameReason::NameTooLong:
        return Texts::NameTooLongKey;
    case InvalidNameReason::NameAlreadyUsed:
        return Texts::NameAlreadyUsedKey;
    case InvalidNameReason::Profane:
        return Texts::ProfaneNameKey;
    case InvalidNameReason::InvalidCharacters:
        return Texts::InvalidCharactersKey;
    // None and UnknownError share this text, which ShowGenericErrorToast shows too.
    default:
        return Texts::UnknownErrorToastKey;
    }
}

// --- Joining a server ---

void PrivateServerUtils::AllocateAndConnectToServer(std::string privateServerId) {
    AllocateAndConnectToServerAsync(std::move(privateServerId)).Forget();
}

Task<> PrivateServerUtils::AllocateAndConnectToServerAsync(std::string privateServerId) {
    // Checked before the flag is taken, so this return has nothing to reset.
    if (IsInRetryWaitPeriod(privateServerId)) {
        ShowToast(DefaultToastType::Error, WaitForConnectionKey);
        co_return;
    }
    // Sets the flag and reads its old value in one step. If it was set already, it stays set for
    // the running attempt, which clears it.
    if (std::exchange(Part<SharedState>().IsJoining, true))
        co_return;
    // Declared outside the try block so that it can still be disposed of after an error.
    Ref<IDisposable> waitingPopup;
    try {
        waitingPopup = co_await Utils::Extensions::ScreenManagerExtensions::ShowControlledPopup(
            ServiceLocator::Get<ScreenManager>(), ServiceLocator::Get<Main::ScreenRegistry>()->Waiting());
        // Set before connecting, so the wait counts from the start of the attempt and also holds
        // if that fails. An attempt at 100 blocks this server until 115, even if it ends at 106.
        Part<SharedState>().ServerIdToWaitTime[privateServerId] = Clock::RealTime() + RETRY_WAIT_SECONDS;
        co_await ServiceLocator::Get<Connection::ConnectionController>()->AllocateAndConnectPlayer(
            privateServerId);
    } catch (const CancelledError&) {
        // The player has chosen another server meanwhile.
    } catch (...) {
        // Logged and not rethrown, so that the cleanup below is reached and callers of the task
        // see no failure.
        Log::Exception(std::current_exception());
    }
    Part<SharedState>().IsJoining = false;
    // Empty if showing the popup has thrown.
    if (waitingPopup)
        waitingPopup->Dispose();
}

// --- Changing the theme ---

bool PrivateServerUtils::CanChangeTheme() {
    const std::optional<double>& last = Part<SharedState>().LastThemeChange;
    // Without an earlier change there is no cooldown. The comparison is strict: after a change at
    // 100, the next one is possible just after 120, not at 120 itself.
    return !last || Clock::RealTime() - *last > THEME_UPDATE_COOLDOWN;
}

void PrivateServerUtils::UpdateThemeChange() {
    Part<SharedState>().LastThemeChange = Clock::RealTime();
}

// --- Popups and toasts ---

void PrivateServerUtils::ShowLeaveServerGenericPopup(Callback<void()> onOkClicked) {
    std::string body = Texts::LeaveServerBodyKey.Localize();
    // The warning is added on a new line, and only if the player is busy when the popup opens; the
    // text is not updated later.
    if (ActivitySystem::IsPlayerBusy())
        body += "\n" +
                LocalizationKey("RoundWarning", "If you go there now, your round or shift ends.").Localize();
    ShowGenericOkPopup({Texts::LeaveServerTitleKey, std::move(body), Texts::LeaveServerCancelButtonKey,
                           Texts::LeaveServerConfirmButtonKey},
        std::move(onOkClicked), AfterOk::KeepOpen);
}

void PrivateServerUtils::ShowDeleteServerGenericPopup(Callback<void()> onOkClicked) {
    ShowGenericOkPopup({Texts::UnjoinServerTitleKey, Texts::UnjoinServerBodyKey.Localize(),
                           Texts::UnjoinServerCancelButtonKey, Texts::UnjoinServerConfirmButtonKey},
        std::move(onOkClicked), AfterOk::Close);
}

void PrivateServerUtils::ShowGenericErrorToast() {
    ShowToast(DefaultToastType::Error, Texts::UnknownErrorToastKey);
}

void PrivateServerUtils::ShowThemeChangedSuccess() {
    ShowToast(DefaultToastType::Success, Texts::ToastServerThemeChangedKey);
}

void PrivateServerUtils::ShowInviteSentSuccessToast() {
    ShowToast(DefaultToastType::Success, Texts::ToastSentInvitationKey);
}

}
