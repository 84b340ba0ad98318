#include "engine/cameras/CameraDirector.h"

#include "engine/cameras/CameraOrder.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

// The view blends over at most this distance, in units; beyond it, the view cuts.
constexpr float LongestBlend = 200;

}

void CameraDirector::OnEnabled() {
    _updating.emplace(Phase::Cameras, [this] { UpdateView(); });
}

void CameraDirector::OnDisabled() {
    _updating.reset();
}

void CameraDirector::UpdateView() {
    if (!IsOn())
        return;
    const auto& enabled = Part<CameraOrder>().Enabled;
    const Handle<VirtualCamera> latest = enabled.empty() ? nullptr : enabled.back();
    // The live camera is applied even if another one replaces it in this frame, so that the blend begins
    // where the view would be by now.
    if (_live && latest)
        ApplyView(Clock::FrameDuration());
    if (latest && latest.Get() != _live.Get())
        SwitchTo(*latest);
    else
        _live = latest;
}

void CameraDirector::SwitchTo(VirtualCamera& camera) {
    const View former = CurrentView();
    camera.DropFormerState();
    camera.UpdatePlacement(0);
    const bool isBlended =
        _hasView && Distance(former.Position, camera.Transform().Position()) <= LongestBlend;
    _hasView = true;
    _blend = {_blend.To, camera, isBlended ? _blendSeconds : 0, 0};
    _live = camera;
    Log::Guard([&] { camera._becameLive.Raise(camera, _blend.From); });
    if (!_live || !_live->IsOn())
        return;
    _live->UpdatePlacement(0);
    const Vector3 euler = _live->Transform().Euler();
    const Lens& lens = _live->_lens;
    _startOffset = {former.Position - _live->Transform().Position(),
        {AngleDifference(euler.x, former.Euler.x), AngleDifference(euler.y, former.Euler.y),
            AngleDifference(euler.z, former.Euler.z)},
        {former.Lens.FieldOfView - lens.FieldOfView, former.Lens.NearClip - lens.NearClip,
            former.Lens.FarClip - lens.FarClip}};
    ApplyView(0);
}

void CameraDirector::ApplyView(float seconds) {
    _live->HandleInput(seconds);
    _live->UpdatePlacement(seconds);
    _blend.Elapsed += seconds;
    const float rest = 1 - _blend.Weight();
    const Engine::Transform& place = _live->Transform();
    const Lens& lens = _live->_lens;
    Transform().SetPlacement(place.Position() + _startOffset.Position * rest,
        rest > 0 ? FromEuler(place.Euler() + _startOffset.Euler * rest) : place.Rotation());
    Camera& camera = Node().Require<Camera>();
    camera.SetFieldOfView(lens.FieldOfView + _startOffset.Lens.FieldOfView * rest);
    camera.SetNearClip(lens.NearClip + _startOffset.Lens.NearClip * rest);
    camera.SetFarClip(lens.FarClip + _startOffset.Lens.FarClip * rest);
}

CameraDirector::View CameraDirector::CurrentView() const {
    const Camera& camera = Node().Require<Camera>();
    return {Transform().Position(), Transform().Euler(),
        {camera.FieldOfView(), camera.NearClip(), camera.FarClip()}};
}

}
