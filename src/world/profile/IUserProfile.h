#pragma once

#include "engine/core/Event.h"
#include "world/profile/Dna.h"
#include "world/profile/RoleId.h"
#include "world/profile/UserId.h"

#include <optional>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

using Server::DataStructures::UserId;

// The global ids of the items that a player wears, or none. Two lists are equal only if they are the same
// object.
using EquippedItemList = std::shared_ptr<const std::vector<int>>;

// The public profile of a player. The events pass the new value.
class IUserProfile : public Engine::Counted {
public:
    template <class T>
    using ChangedPort = Engine::EventPort<void(const T&)>;

    virtual ChangedPort<std::string>& NicknameChanged() = 0;
    virtual ChangedPort<std::string>& TempNameChanged() = 0;
    virtual ChangedPort<std::optional<RoleId>>& RoleChanged() = 0;
    virtual ChangedPort<ProfileSystem::Dna>& DnaChanged() = 0;
    virtual ChangedPort<EquippedItemList>& EquippedItemsChanged() = 0;
    // Raised when the look of the avatar has changed.
    virtual Engine::EventPort<void()>& AvatarVisualChanged() = 0;

    virtual const std::string& Nickname() const = 0;
    // The text that is shown after "#", beside the nickname.
    virtual const std::string& NicknameHash() const = 0;
    // The name that the player has in his role.
    virtual const std::string& TempName() const = 0;
    virtual std::optional<RoleId> Role() const = 0;
    virtual const std::vector<TraitId>& Traits() const = 0;
    virtual const ProfileSystem::UserId& UserId() const = 0;
    virtual const ProfileSystem::Dna& Dna() const = 0;
    virtual const EquippedItemList& EquippedItems() const = 0;
};

}
