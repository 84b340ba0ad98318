#pragma once

#include "activities/visibility/AVisibilityRule.h"
#include "foundation/values/SerializedValues.h"
#include "world/entities/components/ActivityComponent.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Shows an object by the job that the local player does. Until he is there, it stays as it was.
class ActivityVisibilityRule final : public AVisibilityRule {
public:
    using ActivityId = Server::DataStructures::ActivityId;

    // Without a job, and for jobs that are not listed.
    bool _defaultVisibility = false;
    Utils::SerializedDictionary<ActivityId, bool> _rules;

    void Init(Engine::SceneNode& target) override;
    void Dispose() override;

private:
    Engine::Task<> Follow();
    void Apply(const ActivitySystem::CurrentActivity& activity);

    Engine::Handle<Engine::SceneNode> _target;
    Engine::Ref<Entities::Components::ActivityComponent> _activity;
    const Engine::CancellationSource _disposed;
};

}
