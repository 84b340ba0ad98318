#pragma once

#include "activities/jobs/ActivityDescriptionScreenConfig.h"
#include "engine/physics/Collider.h"
#include "engine/tasks/Task.h"
#include "world/activity/Activity.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

using Server::DataStructures::ActivityId;

// The entrance of a workplace. The local player is shown the job's description when he enters the trigger or
// taps its sign, and can take the job.
class ActivityEntry final : public Engine::Component {
public:
    ActivityId _activity{};
    // Key of the screen that describes the job.
    std::string _screenKey;
    Engine::Handle<ActivitySystem::ActivityDescriptionScreenConfig> _screenConfig;

    void OnTriggerEntered(Engine::Collider& collider) override;

    // Shows the job's description, unless it is about to be shown already.
    void Offer();

private:
    // Timeout of the description's request, in seconds of real time.
    static constexpr double RequestTimeout = 10;

    // A player who is nearer than this stands at the entrance already.
    static constexpr float ReachedDistance = 1.5f;

    // Ends when the description is shown, or fails if the server sends none.
    Engine::Task<> ShowDescription();
    // Requests the description from the server. A popup blocks the player's input meanwhile.
    Engine::Task<ActivitySystem::IActivityDescription> RequestDescription() const;

    void Take();
    // Turns the player and his view to the entrance: he may have tapped its sign from afar.
    void LookHere() const;

    bool _isDescribing = false;
};

}
