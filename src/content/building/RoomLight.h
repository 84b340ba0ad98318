#pragma once

#include "engine/graphics/Renderer.h"

namespace Content {

// Marks the triggers on its object as a room that has a light of its own, day and night.
class RoomLight final : public Engine::Component {};

// Whether a figure whose feet are at this place is in such a room.
bool IsInLitRoom(const Engine::Vector3& feet);

// Lets a figure in such a room be as bright as the room is.
class LitByRooms final : public Engine::Component {
public:
    // Its material has the property "_RoomLight": the share of the room's light that reaches the figure.
    Engine::Handle<Engine::Renderer> _renderer;

    void OnFrame() override;

private:
    float _share = 0;
};

}
