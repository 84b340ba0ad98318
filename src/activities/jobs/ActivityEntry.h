#pragma once

#include "activities/jobs/ActivityDescriptionScreenConfig.h"
#include "engine/physics/Collider.h"
#include "engine/tasks/Task.h"
#include "world/activity/Activity.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

using Server::DataStructures::ActivityId;

// The place of work: whoever comes into its trigger is told about the job, and can take it.
class ActivityEntry final : public Engine::Component {
public:
    ActivityId _activity{};
    // Of the screen that describes the job.
    std::string _screenKey;
    Engine::Handle<ActivitySystem::ActivityDescriptionScreenConfig> _screenConfig;

    void OnTriggerEntered(Engine::Collider& collider) override;

private:
    // In seconds of real time.
    static constexpr double LongestRequest = 10;

    // Ends when the player sees the description, or fails if there is none to be had.
    Engine::Task<> Describe();
    // A popup keeps the player from doing anything else meanwhile.
    Engine::Task<ActivitySystem::IActivityDescription> Ask() const;

    bool _isDescribing = false;
};

}
