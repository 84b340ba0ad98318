#pragma once

#include "engine/physics/Collider.h"
#include "flow/rooms/RoomChangeService.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Tools {

// A trigger that takes the player to another room. Whoever is at work is asked first. Where he arrives must
// lie outside of all such zones, or he is sent on at once.
class ZoneIdentifier final : public Engine::Component {
public:
    using RoomType = Gameplay::RoomChange::RoomType;

    RoomType _type{};
    // The entity at whose place he begins there.
    std::string _spawnId;

    RoomType Type() const { return _type; }

    void OnStarted() override;
    void OnTriggerEntered(Engine::Collider& collider) override;

private:
    // The zone goes with its room while this still runs.
    Engine::Task<> ChangeZone();
    Engine::Task<> ChangeRoom();

    // From when somebody enters until it is certain that he stays.
    bool _triggered = false;
    Engine::Ref<Gameplay::RoomChange::RoomChangeService> _roomChangeService;
};

}
