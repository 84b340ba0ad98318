#pragma once

#include "activities/visibility/AVisibilityRule.h"
#include "foundation/values/SerializedValues.h"
#include "world/entities/components/ActivityComponent.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Shows or hides an object by the local player's job. Until the player exists, the object keeps its state.
class ActivityVisibilityRule final : public AVisibilityRule {
public:
    using ActivityId = Server::DataStructures::ActivityId;

    // Applies without a job, and to jobs that _rules lacks.
    bool _defaultVisibility = false;
    Utils::SerializedDictionary<ActivityId, bool> _rules;

    void Init(Engine::SceneNode& target) override;
    void Dispose() override;

private:
    Engine::Task<> SubscribeToActivity();
    void Apply(const ActivitySystem::CurrentActivity& activity);

    Engine::Handle<Engine::SceneNode> _target;
    Engine::Ref<Entities::Components::ActivityComponent> _activity;
    const Engine::CancellationSource _disposed;
};

}
