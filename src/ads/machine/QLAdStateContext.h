#pragma once

#include "ads/providers/IAdProvider.h"

namespace QLCore::Ads::AdTypes::Base {

class StateUtils {
public:
    StateUtils() = delete;

    // Seconds to wait after so many failures in a row: twice as long each time, up to 64.
    static float RetryDelay(int retryCount);
};

// What the states of one machine share.
class QLAdStateContext : public Engine::Counted {
public:
    explicit QLAdStateContext(Engine::Ref<AdConfig> config)
        : _config(std::move(config)) {}

    // Ties the events of one ad together.
    std::string OpportunityId;
    // The place in the game that has asked last.
    Engine::Ref<AdLocationConfig> CurrentAdLocationConfig;

    const Engine::Ref<AdConfig>& Config() const { return _config; }

    void CreateOpportunityId();

    void ResetOpportunityId() { OpportunityId.clear(); }

    void UpdateLocation(Engine::Ref<AdLocationConfig> location) {
        CurrentAdLocationConfig = std::move(location);
    }

    int RetriesCount() const { return _retries; }

    void TrackRetry() { ++_retries; }

    void ResetRetries() { _retries = 0; }

    virtual void ApplyToAllProviders(const Engine::Callback<void(IAdProvider&)>& callback) = 0;

    // New data about the ad as it is now.
    virtual Engine::Ref<RawAdData> ConvertToRawAdData() const;

    // Writes the place in the game and the format into a provider's data, which knows neither.
    void StampLocation(RawAdData& data) const;

    // The same with the id of the opportunity.
    void StampOpportunity(RawAdData& data) const;

private:
    AdConfig::AdPlacementType PlacementType() const;

    const Engine::Ref<AdConfig> _config;
    int _retries = 0;
};

}
