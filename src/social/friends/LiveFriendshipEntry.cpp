#include "social/friends/LiveFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Data {

using namespace Engine;

LiveFriendshipEntry::LiveFriendshipEntry(const Ref<IFriendshipEntry>& record)
    : _profile(Make<ProfileSystem::ProxyUserProfile>(record->Profile()))
    , _inner(record)
    , _isOnline(record->IsOnline()) {
    Forward(*record);
}

void LiveFriendshipEntry::Forward(IFriendshipEntry& record) {
    record.HashtagChanged().Subscribe(this, &LiveFriendshipEntry::OnHashtagChanged);
    record.StatusChanged().Subscribe(this, &LiveFriendshipEntry::OnStatusChanged);
    record.IsOnlineChanged().Subscribe(this, &LiveFriendshipEntry::OnIsOnlineChanged);
    record.ThumbChanged().Subscribe(this, &LiveFriendshipEntry::OnThumbChanged);
}

void LiveFriendshipEntry::StopForwarding(IFriendshipEntry& record) {
    record.HashtagChanged().Unsubscribe(this, &LiveFriendshipEntry::OnHashtagChanged);
    record.StatusChanged().Unsubscribe(this, &LiveFriendshipEntry::OnStatusChanged);
    record.IsOnlineChanged().Unsubscribe(this, &LiveFriendshipEntry::OnIsOnlineChanged);
    record.ThumbChanged().Unsubscribe(this, &LiveFriendshipEntry::OnThumbChanged);
}

void LiveFriendshipEntry::SetInner(const Ref<IFriendshipEntry>& record) {
    const Ref<IFriendshipEntry> former = std::exchange(_inner, record);
    StopForwarding(*former);
    Forward(*record);
    if (record->Profile())
        _profile->SetInner(record->Profile());
    if (former->Hashtag() != record->Hashtag())
        _hashtagChanged.Raise(record->Hashtag());
    if (former->Status() != record->Status())
        _statusChanged.Raise(record->Status());
    if (former->IsOnline() != record->IsOnline()) {
        _isOnline = record->IsOnline();
        _isOnlineChanged.Raise(_isOnline);
    }
    if (former->Thumb() != record->Thumb())
        _thumbChanged.Raise(record->Thumb());
}

}
