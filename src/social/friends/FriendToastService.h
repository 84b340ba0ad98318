#pragma once

#include "social/friends/FriendService.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Friends {

// Shows toasts for results of friendship requests, for incoming requests, and for visits to friends. A
// service.
class FriendToastService final : public Engine::Counted, public IFriendServiceToastObserver {
public:
    using ToastConfig = Engine::Handle<ToastSystem::ToastViewConfig>;

    // Replaces the friend service's observer.
    FriendToastService(Engine::Ref<FriendService> friendService,
        Engine::Ref<ToastSystem::ToastService> toastService,
        ToastConfig friendshipInvitationReceivedToastConfig, ToastConfig friendRequestToastConfig);

    void OnFriendshipRequestResult(FriendshipRequestStatus requestStatus) override;
    // The toast's button accepts the request.
    void OnFriendshipInvitationReceived(
        const Engine::Ref<FriendsSystem::IFriendshipEntry>& friendshipEntry) override;
    void OnTryingToTeleportToFriend(const std::string& nickname) override;
    void OnTeleportingToFriendFailed(std::exception_ptr failure) override;

private:
    const Engine::Ref<FriendService> _friendService;
    const Engine::Ref<ToastSystem::ToastService> _toastService;
    const ToastConfig _friendshipInvitationReceivedToastConfig;
    const ToastConfig _friendRequestToastConfig;
    const Localization::LocalizationKey _friendshipInvitationReceivedLocalizationKey{
        "ToastFriendRequestReceived", "<color=#FCD60D>{0}</color> sent you a friend request"};
};

}
