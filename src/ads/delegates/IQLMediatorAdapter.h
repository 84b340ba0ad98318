#pragma once

#include "ads/configuration/AdConfig.h"
#include "engine/core/Callback.h"

namespace QLCore::Ads::Delegates {

class IQLAdSystemDelegate;

// Connects the library to a mediation SDK, which finds ads in several networks.
class IQLMediatorAdapter {
public:
    virtual ~IQLMediatorAdapter() = default;

    // Starts the SDK, and calls back when it is ready.
    virtual void Setup(IQLAdSystemDelegate& adSystemDelegate,
        const std::vector<Engine::Ref<AdConfig>>& adConfigs,
        Engine::Callback<void()> onInitializationFinish) = 0;

    // Passes the player's consent, age and country on to the SDK.
    virtual void SetPersonalizedAdsPermission(bool allowPersonalizedAds, int userAge,
        bool allowDataUsageByGdpr, const std::string& countryCode) = 0;

    virtual void OpenTestMenu() = 0;
};

}

namespace QLCore::Ads::Controllers {

// An adapter without an SDK: it is ready at once.
class MockMediatorAdapter final : public Engine::Counted, public Delegates::IQLMediatorAdapter {
public:
    void Setup(Delegates::IQLAdSystemDelegate&, const std::vector<Engine::Ref<AdConfig>>&,
        Engine::Callback<void()> onInitializationFinish) override {
        if (onInitializationFinish)
            onInitializationFinish();
    }

    void SetPersonalizedAdsPermission(bool, int, bool, const std::string&) override {}

    void OpenTestMenu() override {}
};

}
