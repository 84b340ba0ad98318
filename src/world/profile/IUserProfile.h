#pragma once

#include "engine/core/Event.h"
#include "world/profile/Dna.h"
#include "world/profile/RoleId.h"
#include "world/profile/UserId.h"

#include <optional>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

using Server::DataStructures::UserId;

// What a player wears, by global item id; or none. Two lists are the same only if they are one object.
using EquippedItemList = std::shared_ptr<const std::vector<int>>;

// What everybody may know of a player. The events tell the new value.
class IUserProfile : public Engine::Counted {
public:
    template <class T>
    using ChangedPort = Engine::EventPort<void(const T&)>;

    virtual ChangedPort<std::string>& NicknameChanged() = 0;
    virtual ChangedPort<std::string>& TempNameChanged() = 0;
    virtual ChangedPort<std::optional<RoleId>>& RoleChanged() = 0;
    virtual ChangedPort<ProfileSystem::Dna>& DnaChanged() = 0;
    virtual ChangedPort<EquippedItemList>& EquippedItemsChanged() = 0;
    // The avatar looks different.
    virtual Engine::EventPort<void()>& AvatarVisualChanged() = 0;

    virtual const std::string& Nickname() const = 0;
    // What is shown behind "#", beside the nickname.
    virtual const std::string& NicknameHash() const = 0;
    // The name that goes with the role.
    virtual const std::string& TempName() const = 0;
    virtual std::optional<RoleId> Role() const = 0;
    virtual const std::vector<TraitId>& Traits() const = 0;
    virtual const ProfileSystem::UserId& UserId() const = 0;
    virtual const ProfileSystem::Dna& Dna() const = 0;
    virtual const EquippedItemList& EquippedItems() const = 0;
};

}
