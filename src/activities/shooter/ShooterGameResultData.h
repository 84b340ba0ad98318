#pragma once

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The result of a round, and the room's record to compare it with.
struct ShooterGameResultData {
    static constexpr int COMMON_ZOMBIE_POINTS = 5;
    static constexpr int ELITE_ZOMBIE_POINTS = 15;
    static constexpr int DEATH_POINTS = -5;

    int HighScore = 0;
    int CommonZombieCount = 0;
    int EliteZombieCount = 0;
    int DeathCount = 0;

    int CommonZombiePoints() const { return CommonZombieCount * COMMON_ZOMBIE_POINTS; }

    int EliteZombiePoints() const { return EliteZombieCount * ELITE_ZOMBIE_POINTS; }

    int DeathPoints() const { return DeathCount * DEATH_POINTS; }

    int Score() const { return CommonZombiePoints() + EliteZombiePoints() + DeathPoints(); }

    bool IsChampion() const { return HighScore < Score(); }
};

}
