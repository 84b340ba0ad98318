#pragma once

#include "engine/physics/Collider.h"
#include "flow/rooms/RoomChangeService.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Tools {

// A trigger that takes the player to another room. If he is in a paid job, he must confirm first. The place
// where he arrives must lie outside of all such triggers, or he is sent on at once.
class ZoneIdentifier final : public Engine::Component {
public:
    using RoomType = Gameplay::RoomChange::RoomType;

    RoomType _type{};
    // The entity at which the player arrives in the other room.
    std::string _spawnId;

    RoomType Type() const { return _type; }

    void OnStarted() override;
    void OnTriggerEntered(Engine::Collider& collider) override;

private:
    // The zone is destroyed with its room while this is still running.
    Engine::Task<> ChangeZone();
    Engine::Task<> ChangeRoom();

    // True from the player's entering until it is certain that he stays in the room.
    bool _triggered = false;
    Engine::Ref<Gameplay::RoomChange::RoomChangeService> _roomChangeService;
};

}
