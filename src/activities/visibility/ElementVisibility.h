#pragma once

#include "activities/visibility/AVisibilityRule.h"

namespace Quenlow::Zimbary::Gameplay::VisibilityRules {

// Lets rules switch its object. The object must begin switched on, or the rules never run. Of several rules,
// the one that has changed its mind last wins.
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
