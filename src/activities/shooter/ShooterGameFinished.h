#pragma once

#include "activities/shooter/ShooterGameResultData.h"
#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

struct ShooterGameFinishedParameters {
    ShooterGameResultData Result;
    // The rounds since the zone was loaded, including this one.
    int TotalSessionsPlayed = 0;
    bool UsedPistol = false;
    bool UsedMachineGun = false;
    bool UsedShotgun = false;
    bool HasArmorEquipped = false;
};

// Sent when the time of a round has run out.
class ShooterGameFinished final : public Vostra::VXCore::Analytics::BaseAnalyticsEvent {
public:
    explicit ShooterGameFinished(const ShooterGameFinishedParameters& parameters) {
        const auto number = Vostra::VXCore::Analytics::AnalyticsExtensions::IntToParameterString;
        const auto flag = Vostra::VXCore::Analytics::AnalyticsExtensions::BooleanToParameterString;
        Parameters = {
            {"totalSessionsPlayed", number(parameters.TotalSessionsPlayed)},
            {"zombiesKilled", number(parameters.Result.CommonZombieCount)},
            {"eliteZombiesKilled", number(parameters.Result.EliteZombieCount)},
            {"playerDeaths", number(parameters.Result.DeathCount)},
            {"score", number(parameters.Result.Score())},
            {"usedPistol", flag(parameters.UsedPistol)},
            {"usedMachineGun", flag(parameters.UsedMachineGun)},
            {"usedShotgun", flag(parameters.UsedShotgun)},
            {"armorEquipped", flag(parameters.HasArmorEquipped)},
            {"champion", flag(parameters.Result.IsChampion())},
        };
    }

    std::string Name() const override { return "shooter_game_finished"; }
};

}
