/*
 * Keeps a friendship whose hashtag, status, online state and thumb each sit in an observable
 * value, which supplies both the getter's result and the event. The profile takes another path:
 * SetProfile exchanges what is inside a proxy, so the reference that Profile returns stays the
 * same object. The interface has no event for the profile.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "session/friends/IFriendshipEntry.h"
#include "world/profile/ProxyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

// A friendship whose values can be set one by one. Each change raises the event of the value.
class WritableFriendshipEntry final : public IFriendshipEntry {
public:
    // The argument has been moved into _proxy, so _profile must be copied from _proxy and not from
    // the argument. This works because _proxy is declared first, and members are initialized in
    // the order of their declaration.
    explicit WritableFriendshipEntry(Engine::Ref<ProfileSystem::ProxyUserProfile> profile)
        : _proxy(std::move(profile))
        , _profile(_proxy) {}

    ChangedPort<std::string>& HashtagChanged() override { return _hashtag.Changed(); }

    ChangedPort<FriendshipStatus>& StatusChanged() override { return _status.Changed(); }

    ChangedPort<bool>& IsOnlineChanged() override { return _isOnline.Changed(); }

    ChangedPort<Image>& ThumbChanged() override { return _thumb.Changed(); }

    const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const override { return _profile; }

    // Throws InvalidOperationError for the profile of another user.
    void SetProfile(const Engine::Ref<ProfileSystem::IUserProfile>& profile) { _proxy->SetInner(profile); }

    const std::string& Hashtag() const override { return _hashtag.Value(); }

    void SetHashtag(std::string hashtag) { _hashtag.SetValue(std::move(hashtag)); }

    FriendshipStatus Status() const override { return _status.Value(); }

    void SetStatus(FriendshipStatus status) { _status.SetValue(status); }

    bool IsOnline() const override { return _isOnline.Value(); }

    void SetIsOnline(bool isOnline) { _isOnline.SetValue(isOnline); }

    const Image& Thumb() const override { return _thumb.Value(); }

    void SetThumb(Image thumb) { _thumb.SetValue(std::move(thumb)); }

private:
    // Kept as the concrete type because SetProfile needs SetInner, which is called on the proxy.
    const Engine::Ref<ProfileSystem::ProxyUserProfile> _proxy;
    // The same object as _proxy, as the type that Profile returns.
    const Engine::Ref<ProfileSystem::IUserProfile> _profile;
    Utils::ObservableValue<std::string> _hashtag;
    Utils::ObservableValue<FriendshipStatus> _status;
    Utils::ObservableValue<bool> _isOnline;
    Utils::ObservableValue<Image> _thumb;
};

}
