#pragma once

#include "engine/core/Counted.h"
#include "session/analytics/IAnalyticsSdk.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// Initialises the analytics SDK, and tells whether it can be used.
class AnalyticsSdkManager final : public Engine::Counted {
public:
    // Uses an AnalyticsSdkFile.
    AnalyticsSdkManager();
    explicit AnalyticsSdkManager(Engine::Ref<IAnalyticsSdk> sdk);

    // The manager of the running engine. Any thread may call this after the first call on the main thread.
    static Engine::Ref<AnalyticsSdkManager> Instance();

    // Succeeds even if the SDK cannot be used, which is logged. Fails only if the check itself fails.
    Engine::Task<> Initialize();

    bool IsInitialized() const { return _isInitialized; }

    void SetIsInitialized(bool isInitialized) { _isInitialized = isInitialized; }

    // True on desktops whose data folder has a path with non-ASCII characters: the SDK cannot open its files
    // there.
    bool CantUseAnalyticsSdk() const { return _cantUseAnalyticsSdk; }

    IAnalyticsSdk& Sdk() const { return *_sdk; }

private:
    const Engine::Ref<IAnalyticsSdk> _sdk;
    const bool _cantUseAnalyticsSdk;
    std::atomic<bool> _isInitialized = false;
};

}
