#pragma once

#include "session/friends/IFriendshipEntry.h"
#include "world/profile/ProxyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Data {

using FriendsSystem::FriendshipStatus;
using FriendsSystem::IFriendshipEntry;

// A user's entry in the list of friends. It stays the same object while newer records replace its data, and
// raises events for the differences.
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

    // Call this when the user's player appears in or leaves the local player's room.
    void SetIsOnline(bool isOnline) {
        if (std::exchange(_isOnline, isOnline) != isOnline)
            _isOnlineChanged.Raise(isOnline);
    }

    // Replaces the record and raises an event for each difference. If the record has no profile, the present
    // one stays. The online state changes only if it differs between the two records.
    void SetInner(const Engine::Ref<IFriendshipEntry>& record);

private:
    // Forwards the record's own events.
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
