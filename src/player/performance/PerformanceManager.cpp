#include "player/performance/PerformanceManager.h"

#include "engine/core/Clock.h"
#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"

namespace Quenlow::Zimbary::Gameplay::Performance {

using namespace Engine;
using CameraSystem::CameraService;
using Utils::ServiceLocator;

void PerformanceManager::OnStarted() {
    const auto service = ServiceLocator::Get<CameraService>();
    service->OnRequestCameraChange().Subscribe(this, &PerformanceManager::OnRequestCameraChange);
    _camera = dynamic_cast<FreeLookCamera*>(service->GetCurrentCamera().Get());
    _initialTime = _initialIntervalDelay;
    _timeleft = _updateInterval;
    _intervalTimeLeft = _targetFPSIntervalThreshold;
}

void PerformanceManager::OnFrame() {
    const float frame = Clock::FrameDuration();
    if (frame <= 0)
        return;
    _initialTime = std::max(_initialTime - frame, 0.0f);
    if (_initialTime > 0)
        return;
    _timeleft -= frame;
    _accum += Clock::TimeScale() / frame;
    ++_frames;
    if (_timeleft > 0)
        return;

    const float average = _accum / static_cast<float>(_frames);
    _fpsSampleCallback.Raise(std::min(static_cast<int>(std::ceil(average)), Clock::TargetFrameRate()));
    if (average < static_cast<float>(_targetFPS)) {
        // _timeleft is 0 or negative here: the window has lasted longer by that amount.
        _intervalTimeLeft -= _updateInterval - _timeleft;
        if (_intervalTimeLeft <= 0)
            ClipFarDistance(_minFarClipValue);
    } else {
        _intervalTimeLeft = _targetFPSIntervalThreshold;
    }
    _accum = 0;
    _frames = 0;
    _timeleft = _updateInterval;
}

void PerformanceManager::ClipFarDistance(float farClipPlane) {
    if (!_camera)
        return;
    float& farClip = _camera->_lens.FarClip;
    _farClipPlane = farClipPlane >= 0 ? farClipPlane : std::max(farClip * 0.5f, _minFarClipValue);
    farClip = _farClipPlane;
    _intervalTimeLeft = _targetFPSIntervalThreshold;
}

void PerformanceManager::OnRequestCameraChange(VirtualCamera& camera) {
    auto* const freeLook = dynamic_cast<FreeLookCamera*>(&camera);
    if (!freeLook)
        return;
    _camera = freeLook;
    if (_farClipPlane != 0)
        ClipFarDistance(_farClipPlane);
    else
        _farClipPlane = freeLook->_lens.FarClip;
}

}
