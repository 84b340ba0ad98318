#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/ui/WorldText.h"
#include "world/entities/EntitySystem.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Shows who lives in a house, and the number of the plot that it stands on.
class HouseNameBillboard final : public Engine::Component {
public:
    using EntityId = Entities::EntityId;

    Engine::Handle<Engine::WorldText> _playerName;
    Engine::Handle<Engine::WorldText> _terrainNumber;

    // Shows the owner and the plot of this house from here on.
    void Initialize(const EntityId& house);

    void OnDestroyed() override;

private:
    using OptionalId = std::optional<EntityId>;

    Engine::Task<> UpdateTerrainNumber(EntityId house);
    Engine::Task<> UpdatePlayerName(EntityId house);

    void ShowTerrainNumber(const OptionalId& vessel);
    void ShowName(const OptionalId& owner);
    Engine::Task<> FollowName(EntityId owner, Engine::CancellationToken token);
    void SetNameFromProfile();

    void OnNicknameChanged(const std::string&) { SetNameFromProfile(); }

    void UnsubscribeFromOwner();

    // The current owner's profile. None until his avatar exists.
    Engine::Ref<ProfileSystem::IUserProfile> _userProfile;
    // Cancels the wait for the current owner's avatar.
    Engine::CancellationSource _cancellationSource;
};

}
