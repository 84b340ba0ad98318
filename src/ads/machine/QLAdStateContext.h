#pragma once

#include "ads/providers/IAdProvider.h"

namespace QLCore::Ads::AdTypes::Base {

class StateUtils {
public:
    StateUtils() = delete;

    // Seconds to wait before the next attempt. They double with each failure in a row, up to 64.
    static float RetryDelay(int retryCount);
};

// The data that the states of one ad state machine share.
class QLAdStateContext : public Engine::Counted {
public:
    explicit QLAdStateContext(Engine::Ref<AdConfig> config)
        : _config(std::move(config)) {}

    // All events of one ad have the same id.
    std::string OpportunityId;
    // The location that made the latest request.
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

    // Creates data about the ad from the current state.
    virtual Engine::Ref<RawAdData> ConvertToRawAdData() const;

    // Writes the location and the ad format into a provider's data, which has neither.
    void StampLocation(RawAdData& data) const;

    // Writes the opportunity's id as well.
    void StampOpportunity(RawAdData& data) const;

private:
    AdConfig::AdPlacementType PlacementType() const;

    const Engine::Ref<AdConfig> _config;
    int _retries = 0;
};

}
