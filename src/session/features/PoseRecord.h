#pragma once

#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntityId.h"

#include <optional>

// The binary records in which positions are sent to the server: a sequence number, three coordinates and the
// rotation about the vertical axis.
namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour::PoseRecord {

inline constexpr std::size_t PoseSize = 1 + 4 * sizeof(float);

void Write(const Entities::Components::TransformComponent& state, std::span<std::uint8_t> record);

// A record that begins with the entity's id. If the id has more than longestId bytes, receivers could not
// read it: an error is logged, and the result is none.
std::optional<Engine::Bytes> Of(const Entities::EntityId& entity,
    const Entities::Components::TransformComponent& state, std::size_t longestId);

}
