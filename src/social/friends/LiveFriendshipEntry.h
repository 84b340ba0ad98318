#pragma once

#include "session/friends/IFriendshipEntry.h"
#include "world/profile/ProxyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Data {

using FriendsSystem::FriendshipStatus;
using FriendsSystem::IFriendshipEntry;

// The same object for as long as somebody is in the list of friends, however many records come about him.
class LiveFriendshipEntry final : public IFriendshipEntry {
public:
    // The record must have a profile.
    explicit LiveFriendshipEntry(const Engine::Ref<IFriendshipEntry>& record);

    ChangedPort<std::string>& HashtagChanged() override { return _hashtagChanged; }

    ChangedPort<FriendshipStatus>& StatusChanged() override { return _statusChanged; }

    ChangedPort<bool>& IsOnlineChanged() override { return _isOnlineChanged; }

    ChangedPort<Image>& ThumbChanged() override { return _thumbChanged; }

    const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const override { return _profile->Inner(); }

    const std::string& Hashtag() const override { return _inner->Hashtag(); }

    FriendshipStatus Status() const override { return _inner->Status(); }

    bool IsOnline() const override { return _isOnline; }

    const Image& Thumb() const override { return _inner->Thumb(); }

    // Somebody has seen him come or go.
    void SetIsOnline(bool isOnline) {
        if (std::exchange(_isOnline, isOnline) != isOnline)
            _isOnlineChanged.Raise(isOnline);
    }

    // Tells what differs from the former record. Without a profile the present one stays. A record that
    // repeats the former one's online flag changes nothing about what has been seen since.
    void SetInner(const Engine::Ref<IFriendshipEntry>& record);

private:
    // What the record tells by itself is told on.
    void Forward(IFriendshipEntry& record);
    void StopForwarding(IFriendshipEntry& record);

    void OnHashtagChanged(const std::string& hashtag) { _hashtagChanged.Raise(hashtag); }

    void OnStatusChanged(const FriendshipStatus& status) { _statusChanged.Raise(status); }

    void OnIsOnlineChanged(const bool& isOnline) { SetIsOnline(isOnline); }

    void OnThumbChanged(const Image& thumb) { _thumbChanged.Raise(thumb); }

    const Engine::Ref<ProfileSystem::ProxyUserProfile> _profile;
    Engine::Ref<IFriendshipEntry> _inner;
    bool _isOnline;
    Engine::Event<void(const std::string&)> _hashtagChanged;
    Engine::Event<void(const FriendshipStatus&)> _statusChanged;
    Engine::Event<void(const bool&)> _isOnlineChanged;
    Engine::Event<void(const Image&)> _thumbChanged;
};

}
