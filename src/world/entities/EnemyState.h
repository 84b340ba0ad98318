#pragma once

#include <cstdint>

// The modes and types of zombies. The server has fewer modes, with numbers of its own: EnemyShooterFeature
// translates them.
namespace Quenlow::Zimbary::Gameplay::Shooter {

enum class EnemyMode : std::int32_t { Wandering, Aggro, Attack, Death, Respawning, None };

enum class EnemyType : std::int32_t { Common, Elite };

}
