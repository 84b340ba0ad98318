#pragma once

#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntityId.h"

#include <optional>

// The small binary records that tell the server where something is: a sequence number, three coordinates and
// the turn about the vertical axis.
namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour::PoseRecord {

inline constexpr std::size_t PoseSize = 1 + 4 * sizeof(float);

void Write(const Entities::Components::TransformComponent& state, std::span<std::uint8_t> record);

// A record that names its entity first. None, and an error in the log, if the name is longer than its
// receivers can read, in bytes.
std::optional<Engine::Bytes> Of(const Entities::EntityId& entity,
    const Entities::Components::TransformComponent& state, std::size_t longestId);

}
