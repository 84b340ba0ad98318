#include "social/friends/FriendToastService.h"

#include "foundation/helpers/StringExtension.h"
#include "session/friends/FriendExceptions.h"

namespace Quenlow::Zimbary::Gameplay::Friends {

using namespace Engine;
using Localization::LocalizationKey;
using ToastSystem::DefaultToastType;
using Vostra::VXCore::Utils::Extensions::EscapeTags;

namespace {

bool IsRefusal(const std::exception_ptr& failure) {
    if (!failure)
        return false;
    try {
        std::rethrow_exception(failure);
    } catch (const Exceptions::TeleportToFriendException&) {
        return true;
    } catch (...) {
        return false;
    }
}

}

FriendToastService::FriendToastService(Ref<FriendService> friendService,
    Ref<ToastSystem::ToastService> toastService, ToastConfig friendshipInvitationReceivedToastConfig,
    ToastConfig friendRequestToastConfig)
    : _friendService(std::move(friendService))
    , _toastService(std::move(toastService))
    , _friendshipInvitationReceivedToastConfig(std::move(friendshipInvitationReceivedToastConfig))
    , _friendRequestToastConfig(std::move(friendRequestToastConfig)) {
    _friendService->ToastObserver = *this;
}

void FriendToastService::OnFriendshipRequestResult(FriendshipRequestStatus requestStatus) {
    switch (requestStatus) {
    case FriendshipRequestStatus::Success:
        _toastService->ShowToast(DefaultToastType::Default, _friendRequestToastConfig,
            LocalizationKey("FriendRequestSentToast", "Friend request sent"));
        return;
    case FriendshipRequestStatus::NoNameFound:
        _toastService->ShowToast(
            DefaultToastType::Error, LocalizationKey("FriendRequestErrorToast", "Didn't find user"));
        return;
    case FriendshipRequestStatus::AlreadyFriends:
        _toastService->ShowToast(DefaultToastType::Error,
            LocalizationKey("PlayerInfoScreenButtonAlreadyFriends", "Already friends"));
        return;
    case FriendshipRequestStatus::ListIsFull:
        _toastService->ShowToast(DefaultToastType::Error,
            LocalizationKey("FriendListFullToast", "Your list of friends and requests is full"));
        return;
    }
    throw ArgumentOutOfRangeError("requestStatus");
}

void FriendToastService::OnFriendshipInvitationReceived(
    const Ref<FriendsSystem::IFriendshipEntry>& friendshipEntry) {
    // The request may be answered in the list of friends, or withdrawn, while the toast is visible.
    const auto isOpen = [service = _friendService, user = friendshipEntry->Profile()->UserId()] {
        const auto current = (*service)[user];
        return current && current->Status() == FriendsSystem::FriendshipStatus::RECEIVED_REQUEST;
    };
    const auto toast = Make<ToastSystem::InteractableToastIntent>(_friendshipInvitationReceivedToastConfig,
        _friendshipInvitationReceivedLocalizationKey,
        std::vector{EscapeTags(friendshipEntry->Profile()->Nickname())},
        Callback<void()>(
            [service = _friendService, friendshipEntry] { service->Accept(friendshipEntry).Forget(); }),
        isOpen);
    toast->Subject = friendshipEntry->Profile()->UserId().ToString();
    _toastService->ShowToast(toast);
}

void FriendToastService::OnTryingToTeleportToFriend(const std::string& nickname) {
    _toastService->ShowToast(DefaultToastType::Default,
        LocalizationKey("PreparingTeleportMessageKey", "Preparing to teleport to {0}"),
        {EscapeTags(nickname)});
}

void FriendToastService::OnTeleportingToFriendFailed(std::exception_ptr failure) {
    _toastService->ShowToast(DefaultToastType::Error,
        IsRefusal(failure) ? LocalizationKey("VisitFriendErrorToast", "Unable to visit friend")
                           : LocalizationKey("FailedTeleportMessageKey", "Unable to teleport"));
}

}
