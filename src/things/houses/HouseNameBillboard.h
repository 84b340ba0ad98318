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

    // The house says whose board this is.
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

    void ForgetOwner();

    // The present owner's; none until he is there.
    Engine::Ref<ProfileSystem::IUserProfile> _userProfile;
    // Cancels the wait for the present owner.
    Engine::CancellationSource _cancellationSource;
};

}
