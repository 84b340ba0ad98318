#pragma once

#include "world/activity/ActivityId.h"
#include "world/wallet/Money.h"

#include <variant>

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using Server::DataStructures::ActivityId;

// What a job pays.
struct IActivityDescription {
    WalletSystem::Money RewardPerMinute;
    std::int32_t MaxRewardingMinutes = 0;

    friend bool operator==(const IActivityDescription&, const IActivityDescription&) = default;
};

// The job that a player does.
struct Activity {
    ActivityId Id{};

    friend bool operator==(const Activity&, const Activity&) = default;
};

// A job with its times and pay, for players whose details the server sends. Times are the server's, in
// seconds.
struct DetailedActivity : Activity, IActivityDescription {
    std::int32_t StartTimestamp = 0;
    std::int32_t ExpectedEndTimestamp = 0;

    friend bool operator==(const DetailedActivity&, const DetailedActivity&) = default;
};

// No job, a job, or one with details. Two values can be equal only if both have details or neither has.
using CurrentActivity = std::variant<std::monostate, Activity, DetailedActivity>;

// The id of the job, or none.
inline std::optional<ActivityId> IdOf(const CurrentActivity& activity) {
    if (const auto* detailed = std::get_if<DetailedActivity>(&activity))
        return detailed->Id;
    const auto* plain = std::get_if<Activity>(&activity);
    return plain ? std::optional(plain->Id) : std::nullopt;
}

}
