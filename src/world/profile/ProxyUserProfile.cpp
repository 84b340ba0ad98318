/*
 * Replaces the inner profile of a proxy without disturbing the proxy's subscribers. SetInner
 * checks the user id, swaps the reference, moves the proxy's handlers from the old profile to the
 * new one and then raises an event for each observed value that differs. The old profile must stay
 * alive until that comparison is done.
 */
#include "world/profile/ProxyUserProfile.h"

#include "world/profile/WritableUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

using namespace Engine;

namespace {

// Compares the contents and their order, not the pointers: two separate lists {1, 2} are the same,
// {1, 2} and {2, 1} are not. No list equals only no list, so it differs from an empty one.
bool AreSameItems(const EquippedItemList& a, const EquippedItemList& b) {
    return a && b ? *a == *b : !a && !b;
}

}

// Starts with an empty writable profile that carries only the id, so the getters work before real
// values are there.
ProxyUserProfile::ProxyUserProfile(ProfileSystem::UserId userId)
    : _inner(Make<WritableUserProfile>(std::move(userId))) {}

ProxyUserProfile::ProxyUserProfile(Ref<IUserProfile> userProfile)
    : _inner(std::move(userProfile)) {
    // Reads the id from _inner, as the parameter has already been moved from. The id is required
    // because SetInner measures later profiles against it.
    if (_inner->UserId().IsNullOrEmpty())
        throw InvalidOperationError("Trying to create a ProxyUserProfile without an UserId isn't allowed.");
}

void ProxyUserProfile::SetInner(const Ref<IUserProfile>& value) {
    // As its own inner profile the proxy would call its getters without end.
    if (value.Get() == this)
        return;
    if (value->UserId() != _inner->UserId())
        throw InvalidOperationError(
            "Can't set an Inner UserProfile with UserId different from the Inner set in constructor");
    // Holds a reference to the old profile, which may otherwise be destroyed by the swap while it
    // is still needed below.
    const Ref<IUserProfile> before = std::exchange(_inner, value);
    // Unsubscribing comes before subscribing. If the new profile is the same object as the old
    // one, the reverse order would remove the handlers just added.
    StopForwarding(*before);
    Forward(*value);
    // Comes last, so that handlers who query the proxy find the new values and later changes are
    // already forwarded.
    RaiseDifferences(*before);
}

// Must name the same events and handlers as Forward. One left out here would let a replaced
// profile go on raising the proxy's event.
void ProxyUserProfile::StopForwarding(IUserProfile& inner) {
    inner.NicknameChanged().Unsubscribe(this, &ProxyUserProfile::OnNicknameChanged);
    inner.DnaChanged().Unsubscribe(this, &ProxyUserProfile::OnDnaChanged);
    inner.TempNameChanged().Unsubscribe(this, &ProxyUserProfile::OnTempNameChanged);
    inner.RoleChanged().Unsubscribe(this, &ProxyUserProfile::OnRoleChanged);
    inner.EquippedItemsChanged().Unsubscribe(this, &ProxyUserProfile::OnEquippedItemsChanged);
}

void ProxyUserProfile::Forward(IUserProfile& inner) {
    inner.NicknameChanged().Subscribe(this, &ProxyUserProfile::OnNicknameChanged);
    inner.DnaChanged().Subscribe(this, &ProxyUserProfile::OnDnaChanged);
    inner.TempNameChanged().Subscribe(this, &ProxyUserProfile::OnTempNameChanged);
    inner.RoleChanged().Subscribe(this, &ProxyUserProfile::OnRoleChanged);
    inner.EquippedItemsChanged().Subscribe(this, &ProxyUserProfile::OnEquippedItemsChanged);
}

// The unqualified getters read the new inner profile, which is already in place. The nickname hash
// and the traits have no event and aren't compared.
void ProxyUserProfile::RaiseDifferences(const IUserProfile& before) {
    if (before.Nickname() != Nickname())
        NicknameChangedProxy.Raise(Nickname());
    if (before.TempName() != TempName())
        TempNameChangedProxy.Raise(TempName());
    if (before.Role() != Role())
        RoleChangedProxy.Raise(Role());
    const bool isOtherDna = before.Dna() != Dna();
    if (isOtherDna)
        DnaChangedProxy.Raise(Dna());
    const bool areOtherItems = !AreSameItems(before.EquippedItems(), EquippedItems());
    if (areOtherItems)
        EquippedItemsChangedProxy.Raise(EquippedItems());
    // Raised once even if both the DNA and the items differ, and after their own events.
    if (isOtherDna || areOtherItems)
        AvatarVisualChangedProxy.Raise();
}

}
