#pragma once

#include "activities/visibility/AVisibilityRule.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Applies visibility rules to its object. The object must be active at first, or the rules never run. Of
// several rules, the latest change wins.
class ElementVisibility final : public Engine::Component {
public:
    std::vector<Engine::Ref<AVisibilityRule>> _resolvers;

    void OnCreated() override {
        for (const Engine::Ref<AVisibilityRule>& rule : _resolvers)
            rule->Init(Node());
    }

    void OnDestroyed() override {
        for (const Engine::Ref<AVisibilityRule>& rule : _resolvers)
            rule->Dispose();
    }
};

}
