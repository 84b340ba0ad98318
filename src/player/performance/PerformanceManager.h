#pragma once

#include "engine/cameras/FreeLookCamera.h"

namespace Quenlow::Zimbary::Gameplay::Performance {

// Measures the frame rate in short windows and reports each result. Reduces the view distance when the game
// has been slow for a while.
class PerformanceManager final : public Engine::Component {
public:
    // A window with fewer frames per second counts as slow.
    int _targetFPS = 15;
    // The time in slow windows, in seconds, after which the view distance is reduced.
    float _targetFPSIntervalThreshold = 10;
    // The length of a window in seconds.
    float _updateInterval = 0.1f;
    float _minFarClipValue = 200;
    // The delay before the first window, in seconds.
    float _initialIntervalDelay = 20;

    // Raised with the frames per second of each window.
    Engine::EventPort<void(int)>& FPSSampleCallback() { return _fpsSampleCallback; }

    // Sets the view distance of the present and all later free-look cameras. A negative value halves the
    // present distance, but not below _minFarClipValue.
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
    // 0 until a distance is known.
    float _farClipPlane = 0;
    Engine::Handle<Engine::FreeLookCamera> _camera;
    Engine::Event<void(int)> _fpsSampleCallback;
};

}
