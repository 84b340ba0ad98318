#pragma once

#include "engine/physics/Collider.h"
#include "flow/rooms/RoomChangeService.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Tools {

// A trigger that takes the player to another room. If he is in a paid job, he must confirm first. If he is on
// a round, it waits until that is over. The place where he arrives must lie outside of all such triggers, or
// he is sent on at once.
class ZoneIdentifier final : public Engine::Component {
public:
    using RoomType = Gameplay::RoomChange::RoomType;

    RoomType _type{};
    // The entity at which the player arrives in the other room.
    std::string _spawnId;

    RoomType Type() const { return _type; }

    void OnStarted() override;
    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnTriggerLeft(Engine::Collider& collider) override;
    void OnFrame() override;

private:
    void TakeAway();
    // The zone is destroyed with its room while this is still running.
    Engine::Task<> ChangeZone();
    Engine::Task<> ChangeRoom();

    // True from the player's entering until it is certain that he stays in the room.
    bool _triggered = false;
    // The connection to which the room belongs.
    std::optional<int> _connection;
    // While the player waits in the trigger for the end of his round: for how many seconds it has been over.
    std::optional<float> _secondsSinceRound;
    Engine::Ref<Gameplay::RoomChange::RoomChangeService> _roomChangeService;
};

}
