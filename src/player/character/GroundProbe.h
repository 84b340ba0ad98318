#pragma once

#include "avatar/IGroundingInfoProvider.h"

namespace Quenlow::Zimbary {

// Looks at the ground below its object several times a second. It finds solid colliders, no triggers.
class GroundProbe final : public Engine::Component, public IGroundingInfoProvider {
public:
    // Probes a second.
    int _probeFrequency = 15;
    // The probe is a ball of this radius that falls so far.
    float _probeRadius = 0.2f;
    float _maximumProbingDistance = 2;
    // Nearer ground than this counts as being on it.
    float _maximumAcceptableGroundDistance = 0.2f;

    Zimbary::GroundingInfo GroundingInfo() const override { return _groundingInfo; }

    // Looks at once, and then again and again.
    void StartProbing();
    void StopProbing();

    void OnCreated() override { StartProbing(); }

    void OnDestroyed() override { StopProbing(); }

private:
    double RefreshPeriod() const { return 1.0 / _probeFrequency; }

    Engine::Task<> Probe(Engine::CancellationToken token);
    void UpdateGround();

    Zimbary::GroundingInfo _groundingInfo;
    std::optional<Engine::CancellationSource> _probing;
};

}
