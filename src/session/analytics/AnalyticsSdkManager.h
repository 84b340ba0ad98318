#pragma once

#include "engine/core/Counted.h"
#include "session/analytics/IAnalyticsSdk.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// Starts the analytics SDK, and knows whether it can be used.
class AnalyticsSdkManager final : public Engine::Counted {
public:
    // With the SDK of this machine.
    AnalyticsSdkManager();
    explicit AnalyticsSdkManager(Engine::Ref<IAnalyticsSdk> sdk);

    // The running engine's own. Any thread, once the main thread has asked for it.
    static Engine::Ref<AnalyticsSdkManager> Instance();

    // Also ends well if the SDK cannot be used; fails if that cannot even be found out.
    Engine::Task<> Initialize();

    bool IsInitialized() const { return _isInitialized; }

    void SetIsInitialized(bool isInitialized) { _isInitialized = isInitialized; }

    // On desktops, the SDK does not find its files under a path with other letters than English ones.
    bool CantUseAnalyticsSdk() const { return _cantUseAnalyticsSdk; }

    IAnalyticsSdk& Sdk() const { return *_sdk; }

private:
    const Engine::Ref<IAnalyticsSdk> _sdk;
    const bool _cantUseAnalyticsSdk;
    std::atomic<bool> _isInitialized = false;
};

}
