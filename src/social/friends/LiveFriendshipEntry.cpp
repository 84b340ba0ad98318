#include "social/friends/LiveFriendshipEntry.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Data {

using namespace Engine;

LiveFriendshipEntry::LiveFriendshipEntry(const Ref<IFriendshipEntry>& record)
    : _profile(Make<ProfileSystem::ProxyUserProfile>(record->Profile()))
    , _inner(record)
    , _isOnline(record->IsOnline()) {}

// The server's records never change by themselves, so only the difference between them is news.
void LiveFriendshipEntry::SetInner(const Ref<IFriendshipEntry>& record) {
    const Ref<IFriendshipEntry> former = std::exchange(_inner, record);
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
