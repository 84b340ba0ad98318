#pragma once

#include "boot/steps/Initializer.h"
#include "session/players/IPlayerService.h"
#include "world/entities/EntitySystem.h"

namespace Content {

// The players in a room, as long as nothing makes them avatars: an entity for each, which nobody sees.
class PlainPlayers final : public Engine::Counted,
                           public Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService {
public:
    using PlayerIds = Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerIds;

    bool PlayerAlreadyExists(
        const Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId& userId) const override {
        return Find(userId, &PlayerIds::User).has_value();
    }

    Engine::Task<> Create(Quenlow::Zimbary::Gameplay::PlayerSystem::PlayerKind kind, PlayerIds ids,
        Engine::CancellationToken hasLeft = {}) override;

    std::optional<PlayerIds> TryGetIds(
        const Quenlow::Zimbary::Gameplay::Entities::EntityId& entity) const override {
        return Find(entity, &PlayerIds::Entity);
    }

    std::optional<PlayerIds> TryGetIds(
        Quenlow::Zimbary::Gameplay::Server::DataStructures::RoomUserId roomUser) const override {
        return Find(roomUser, &PlayerIds::RoomUser);
    }

private:
    template <class T>
    std::optional<PlayerIds> Find(const T& value, T PlayerIds::* member) const {
        const auto found = std::ranges::find(_players, value, member);
        return found == _players.end() ? std::nullopt : std::optional(*found);
    }

    std::vector<PlayerIds> _players;
};

class PlainPlayersInitializer final : public Quenlow::Zimbary::Gameplay::Initialization::ServiceInitializer<
                                          Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService,
                                          Quenlow::Zimbary::Gameplay::Entities::EntitySystem> {
protected:
    Engine::Ref<Quenlow::Zimbary::Gameplay::PlayerSystem::IPlayerService> MakeService() override {
        return Engine::Make<PlainPlayers>();
    }
};

}
