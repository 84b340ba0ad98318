/*
 * Holds a friendship as a fixed record behind the same interface as an entry that can change. The
 * constructor moves its arguments into const fields, and the getters return those fields. The four
 * events exist because the interface returns references to them, so code that subscribes works
 * with either kind of entry.
 */
#pragma once

#include "session/friends/IFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::FriendsSystem {

// The state of a friendship at one moment, as received from the server. Its events are never raised.
class ReadOnlyFriendshipEntry final : public IFriendshipEntry {
public:
    // The thumb may be left out and is then null, so callers of Thumb must expect that.
    ReadOnlyFriendshipEntry(Engine::Ref<ProfileSystem::IUserProfile> profile, std::string hashtag,
        FriendshipStatus status, bool isOnline, Image thumb = nullptr)
        : _profile(std::move(profile))
        , _hashtag(std::move(hashtag))
        , _status(status)
        , _isOnline(isOnline)
        , _thumb(std::move(thumb)) {}

    ChangedPort<std::string>& HashtagChanged() override { return _hashtagChanged; }

    ChangedPort<FriendshipStatus>& StatusChanged() override { return _statusChanged; }

    ChangedPort<bool>& IsOnlineChanged() override { return _isOnlineChanged; }

    ChangedPort<Image>& ThumbChanged() override { return _thumbChanged; }

    const Engine::Ref<ProfileSystem::IUserProfile>& Profile() const override { return _profile; }

    const std::string& Hashtag() const override { return _hashtag; }

    FriendshipStatus Status() const override { return _status; }

    bool IsOnline() const override { return _isOnline; }

    const Image& Thumb() const override { return _thumb; }

private:
    const Engine::Ref<ProfileSystem::IUserProfile> _profile;
    const std::string _hashtag;
    const FriendshipStatus _status;
    const bool _isOnline;
    const Image _thumb;
    // Not const, unlike the values above, because the getters hand out non-const references for
    // subscribing.
    Engine::Event<void(const std::string&)> _hashtagChanged;
    Engine::Event<void(const FriendshipStatus&)> _statusChanged;
    Engine::Event<void(const bool&)> _isOnlineChanged;
    Engine::Event<void(const Image&)> _thumbChanged;
};

}
