#pragma once

#include <cstdint>

// The modes and types of zombies, numbered like the server's.
namespace Quenlow::Zimbary::Gameplay::Shooter {

enum class EnemyMode : std::int32_t { Wandering, Aggro, Attack, Death, Respawning, None };

enum class EnemyType : std::int32_t { Common, Elite };

}
