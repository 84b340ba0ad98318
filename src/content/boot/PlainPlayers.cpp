#include "content/boot/PlainPlayers.h"

#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PlayerHealthComponent.h"
#include "world/entities/components/TransformComponent.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities::Components;

Task<> PlainPlayers::Create(PlayerSystem::PlayerKind, PlayerIds ids, CancellationToken) {
    constexpr float FullHealth = 100;
    _players.push_back(ids);
    const auto actor = Utils::ServiceLocator::Get<Entities::EntitySystem>()->RegisterEntity(ids.Entity,
        Entities::EntitySystem::Components{Make<AvatarComponent>(ids.User), Make<TransformComponent>(),
            Make<OccupantComponent>(), Make<GestureComponent>(), Make<PlayerHealthComponent>(FullHealth)});
    actor->Removed().Subscribe(this, [this, user = ids.User] {
        std::erase_if(_players, [&](const PlayerIds& other) { return other.User == user; });
    });
    return CompletedTask();
}

}
