#pragma once

#include "engine/cameras/FreeLookCamera.h"

namespace Quenlow::Zimbary::Gameplay::Performance {

// Measures the frame rate in short windows, tells each result, and lets the player see less far once the game
// has been slow for a while.
class PerformanceManager final : public Engine::Component {
public:
    // A window with fewer frames a second is a slow one.
    int _targetFPS = 15;
    // Seconds of slow windows until the view is cut.
    float _targetFPSIntervalThreshold = 10;
    // The length of a window in seconds.
    float _updateInterval = 0.1f;
    float _minFarClipValue = 200;
    // Seconds until measuring begins.
    float _initialIntervalDelay = 20;

    // Raised with the frames a second of each window.
    Engine::EventPort<void(int)>& FPSSampleCallback() { return _fpsSampleCallback; }

    // How far the free-look cameras see from now on, also those to come. A negative distance stands for half
    // of what it is, though not less than the minimum.
    void ClipFarDistance(float farClipPlane);

    void OnStarted() override;
    void OnFrame() override;

private:
    void OnRequestCameraChange(Engine::VirtualCamera& camera);

    float _accum = 0;
    int _frames = 0;
    float _timeleft = 0;
    float _intervalTimeLeft = 0;
    float _initialTime = 0;
    // 0 as long as no distance is known.
    float _farClipPlane = 0;
    Engine::Handle<Engine::FreeLookCamera> _camera;
    Engine::Event<void(int)> _fpsSampleCallback;
};

}
