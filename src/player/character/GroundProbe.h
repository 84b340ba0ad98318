#pragma once

#include "avatar/IGroundingInfoProvider.h"

namespace Quenlow::Zimbary {

// Probes the ground below its object several times per second. It detects solid colliders, not triggers.
class GroundProbe final : public Engine::Component, public IGroundingInfoProvider {
public:
    // Probes per second.
    int _probeFrequency = 15;
    // The radius of the sphere that is cast down, and the length of the cast.
    float _probeRadius = 0.2f;
    float _maximumProbingDistance = 2;
    // The object is grounded if the ground is nearer than this.
    float _maximumAcceptableGroundDistance = 0.2f;

    Zimbary::GroundingInfo GroundingInfo() const override { return _groundingInfo; }

    // Probes immediately, then repeatedly.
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
