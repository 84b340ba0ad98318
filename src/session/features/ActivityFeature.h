#pragma once

#include "engine/tasks/Task.h"
#include "protocol/activity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/activity/Activity.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Starts and ends the jobs of players, and handles their state. The server runs and pays them.
class ActivityFeature final : public EntityDispatchingFeature {
public:
    using ActivityId = DataStructures::ActivityId;
    using ActivityDescription = ActivitySystem::IActivityDescription;

    explicit ActivityFeature(Engine::Ref<IServer> server);

    Engine::Task<ActivityDescription> DescribeActivity(ActivityId activity) const;

    // Starts a job, or ends the current one if there is no value; the reward is then added to the wallet. A
    // failure is logged.
    void SendChangeActivity(std::optional<ActivityId> activity) const;

private:
    void OnStarted(const Generated::ActivityStartedNotification& notification);
    void OnStatuses(const Generated::ActivityStatuses& statuses);
    void OnEnded(const Generated::ActivityEndedNotification& notification);

    Engine::Task<> StartActivity(ActivityId activity) const;
    Engine::Task<> EndActivity() const;

    const Engine::Ref<ProfileSystem::PrivateProfileService> _profileService =
        Utils::ServiceLocator::Get<ProfileSystem::PrivateProfileService>();
};

}
