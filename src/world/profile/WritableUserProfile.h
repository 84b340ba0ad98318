/*
 * Holds a user's profile values and lets them be changed one by one. Values with an event live in
 * an ObservableValue, which stores the value and notifies its subscribers, so setter, getter and
 * event of such a value all go to the same member. The nickname hash and the traits are plain
 * members and change silently. The user id is fixed at construction.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// A profile whose values can be set. An event is raised only if the new value differs.
class WritableUserProfile final : public IUserProfile {
public:
    // Everything but the id starts at its default: empty texts, no role, no traits.
    // ProxyUserProfile relies on this for a user whose values aren't there yet.
    explicit WritableUserProfile(ProfileSystem::UserId userId)
        : _userId(std::move(userId)) {}

    ChangedPort<std::string>& NicknameChanged() override { return _nickname.Changed(); }

    ChangedPort<std::string>& TempNameChanged() override { return _tempName.Changed(); }

    ChangedPort<std::optional<RoleId>>& RoleChanged() override { return _role.Changed(); }

    ChangedPort<ProfileSystem::Dna>& DnaChanged() override { return _dna.Changed(); }

    ChangedPort<EquippedItemList>& EquippedItemsChanged() override { return _equippedItems.Changed(); }

    // Never raised.
    Engine::EventPort<void()>& AvatarVisualChanged() override { return _avatarVisualChanged; }

    const std::string& Nickname() const override { return _nickname.Value(); }

    void SetNickname(std::string nickname) { _nickname.SetValue(std::move(nickname)); }

    const std::string& NicknameHash() const override { return _nicknameHash; }

    // Raises nothing. A handler of NicknameChanged that reads the hash finds the new one only if
    // this is called before SetNickname.
    void SetNicknameHash(std::string hash) { _nicknameHash = std::move(hash); }

    const std::string& TempName() const override { return _tempName.Value(); }

    void SetTempName(std::string name) { _tempName.SetValue(std::move(name)); }

    std::optional<RoleId> Role() const override { return _role.Value(); }

    // An empty optional takes the role away. It isn't the same as the role with number 0.
    void SetRole(std::optional<RoleId> role) { _role.SetValue(role); }

    const std::vector<TraitId>& Traits() const override { return _traits; }

    // Replaces all traits without an event. Whoever shows them has to read them again.
    void SetTraits(std::vector<TraitId> traits) { _traits = std::move(traits); }

    const ProfileSystem::UserId& UserId() const override { return _userId; }

    const ProfileSystem::Dna& Dna() const override { return _dna.Value(); }

    void SetDna(const ProfileSystem::Dna& dna) { _dna.SetValue(dna); }

    const EquippedItemList& EquippedItems() const override { return _equippedItems.Value(); }

    // The list is shared and its elements are constant, so a change of clothes means passing a new
    // list, not editing the current one.
    void SetEquippedItems(EquippedItemList items) { _equippedItems.SetValue(std::move(items)); }

private:
    // Constant, so a proxy that has checked the id once can rely on it.
    const ProfileSystem::UserId _userId;
    Utils::ObservableValue<std::string> _nickname;
    std::string _nicknameHash;
    Utils::ObservableValue<std::string> _tempName;
    Utils::ObservableValue<std::optional<RoleId>> _role;
    std::vector<TraitId> _traits;
    Utils::ObservableValue<ProfileSystem::Dna> _dna;
    Utils::ObservableValue<EquippedItemList> _equippedItems;
    Engine::Event<void()> _avatarVisualChanged;
};

}
