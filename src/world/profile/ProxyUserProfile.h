/*
 * Puts a stable object in front of a profile that can be exchanged. Getters read straight through
 * to the current inner profile, while the events belong to the proxy itself, which is why
 * subscriptions outlive an exchange. Private handlers pass on what an inner profile given to
 * SetInner reports. After an exchange, RaiseDifferences reports what changed between the two
 * profiles.
 */
#pragma once

#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// The profile of one user, whose values come from a replaceable inner profile. Subscribers stay subscribed
// when the inner profile is replaced, and are notified of the values that differ.
class ProxyUserProfile final : public IUserProfile {
public:
    // Begins with an inner profile that has an id but no other values. Unlike the constructor
    // below, it doesn't check the id.
    explicit ProxyUserProfile(ProfileSystem::UserId userId);
    // Throws InvalidOperationError for a profile without a user id.
    explicit ProxyUserProfile(Engine::Ref<IUserProfile> userProfile);

    // The reference is to the member itself, so after SetInner it shows the new inner profile.
    // Copy it to keep the old one.
    const Engine::Ref<IUserProfile>& Inner() const { return _inner; }

    // Throws InvalidOperationError for the profile of another user.
    void SetInner(const Engine::Ref<IUserProfile>& value);

    ChangedPort<std::string>& NicknameChanged() override { return NicknameChangedProxy; }

    ChangedPort<std::string>& TempNameChanged() override { return TempNameChangedProxy; }

    ChangedPort<std::optional<RoleId>>& RoleChanged() override { return RoleChangedProxy; }

    ChangedPort<ProfileSystem::Dna>& DnaChanged() override { return DnaChangedProxy; }

    ChangedPort<EquippedItemList>& EquippedItemsChanged() override { return EquippedItemsChangedProxy; }

    Engine::EventPort<void()>& AvatarVisualChanged() override { return AvatarVisualChangedProxy; }

    // This and the other getters that return references hand out the inner profile's data. Such a
    // reference may dangle once SetInner has released that profile, so copy values that must last
    // longer.
    const std::string& Nickname() const override { return _inner->Nickname(); }

    // No event announces a new hash or new traits, so a holder of either has to read it again.
    const std::string& NicknameHash() const override { return _inner->NicknameHash(); }

    const std::string& TempName() const override { return _inner->TempName(); }

    std::optional<RoleId> Role() const override { return _inner->Role(); }

    const std::vector<TraitId>& Traits() const override { return _inner->Traits(); }

    const ProfileSystem::UserId& UserId() const override { return _inner->UserId(); }

    const ProfileSystem::Dna& Dna() const override { return _inner->Dna(); }

    const EquippedItemList& EquippedItems() const override { return _inner->EquippedItems(); }

private:
    // The handlers are members because StopForwarding has to name the same object and method that
    // Forward subscribed.
    void OnNicknameChanged(const std::string& name) { NicknameChangedProxy.Raise(name); }

    void OnTempNameChanged(const std::string& name) { TempNameChangedProxy.Raise(name); }

    void OnRoleChanged(const std::optional<RoleId>& role) { RoleChangedProxy.Raise(role); }

    void OnDnaChanged(const ProfileSystem::Dna& dna) { DnaChangedProxy.Raise(dna); }

    void OnEquippedItemsChanged(const EquippedItemList& items) { EquippedItemsChangedProxy.Raise(items); }

    void StopForwarding(IUserProfile& inner);
    void Forward(IUserProfile& inner);
    // Expects the new profile in _inner and the old one as the argument.
    void RaiseDifferences(const IUserProfile& before);

    // Must not be none, as the getters dereference it without a test. Exchanges keep the user id
    // the same.
    Engine::Ref<IUserProfile> _inner;
    // These events are separate from those of the inner profile. Subscribers are held here and
    // never need to know which profile is behind the proxy.
    Engine::Event<void(const std::string&)> NicknameChangedProxy;
    Engine::Event<void(const std::string&)> TempNameChangedProxy;
    Engine::Event<void(const std::optional<RoleId>&)> RoleChangedProxy;
    Engine::Event<void(const ProfileSystem::Dna&)> DnaChangedProxy;
    Engine::Event<void(const EquippedItemList&)> EquippedItemsChangedProxy;
    Engine::Event<void()> AvatarVisualChangedProxy;
};

}
