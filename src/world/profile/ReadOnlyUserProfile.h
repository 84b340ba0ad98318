/*
 * Freezes the values of a profile at one moment. The values are given directly or read from
 * another profile through its interface, and are constant afterwards. The events exist only
 * because the interface demands them, so subscribing is possible but has no effect.
 */
#pragma once

#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// All values of a profile but the user's id.
struct UserProfileValues {
    // The copying constructor fills this struct by position. The first three fields are all
    // strings, so a changed order would still compile and mix them up.
    std::string Nickname;
    std::string NicknameHash;
    std::string TempName;
    std::optional<RoleId> Role;
    std::vector<TraitId> Traits;
    ProfileSystem::Dna Dna;
    // Copying shares the list instead of duplicating it. Its elements are constant, so the
    // snapshot isn't affected when the source gets another list.
    EquippedItemList EquippedItems;
};

// A snapshot of a profile. Its events are never raised.
class ReadOnlyUserProfile final : public IUserProfile {
public:
    // Without values the profile has empty texts, no role, no traits and no item list.
    explicit ReadOnlyUserProfile(ProfileSystem::UserId userId, UserProfileValues values = {})
        : _userId(std::move(userId))
        , _values(std::move(values)) {}

    // Works for every kind of profile. From a proxy it takes the values of the inner profile of
    // that moment, and a later exchange there doesn't show here.
    explicit ReadOnlyUserProfile(const IUserProfile& toCopy)
        : ReadOnlyUserProfile(
              toCopy.UserId(), {toCopy.Nickname(), toCopy.NicknameHash(), toCopy.TempName(), toCopy.Role(),
                                   toCopy.Traits(), toCopy.Dna(), toCopy.EquippedItems()}) {}

    // Nickname and temporary name share one event, which is possible only as long as it is never
    // raised. Otherwise subscribers of one would be told of the other.
    ChangedPort<std::string>& NicknameChanged() override { return _textChanged; }

    ChangedPort<std::string>& TempNameChanged() override { return _textChanged; }

    ChangedPort<std::optional<RoleId>>& RoleChanged() override { return _roleChanged; }

    ChangedPort<ProfileSystem::Dna>& DnaChanged() override { return _dnaChanged; }

    ChangedPort<EquippedItemList>& EquippedItemsChanged() override { return _equippedItemsChanged; }

    Engine::EventPort<void()>& AvatarVisualChanged() override { return _avatarVisualChanged; }

    const std::string& Nickname() const override { return _values.Nickname; }

    const std::string& NicknameHash() const override { return _values.NicknameHash; }

    const std::string& TempName() const override { return _values.TempName; }

    std::optional<RoleId> Role() const override { return _values.Role; }

    const std::vector<TraitId>& Traits() const override { return _values.Traits; }

    const ProfileSystem::UserId& UserId() const override { return _userId; }

    const ProfileSystem::Dna& Dna() const override { return _values.Dna; }

    const EquippedItemList& EquippedItems() const override { return _values.EquippedItems; }

private:
    const ProfileSystem::UserId _userId;
    // Constant, so references from the getters stay valid and unchanged for as long as this object
    // lives.
    const UserProfileValues _values;
    Engine::Event<void(const std::string&)> _textChanged;
    Engine::Event<void(const std::optional<RoleId>&)> _roleChanged;
    Engine::Event<void(const ProfileSystem::Dna&)> _dnaChanged;
    Engine::Event<void(const EquippedItemList&)> _equippedItemsChanged;
    Engine::Event<void()> _avatarVisualChanged;
};

}
