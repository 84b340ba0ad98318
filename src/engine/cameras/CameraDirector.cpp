#include "engine/cameras/CameraDirector.h"

#include "engine/cameras/CameraOrder.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Engine {

void CameraDirector::OnEnabled() {
    _directing.emplace(Phase::Cameras, [this] { Direct(); });
}

void CameraDirector::OnDisabled() {
    _directing.reset();
}

void CameraDirector::Direct() {
    if (!IsOn())
        return;
    const auto& on = Part<CameraOrder>().On;
    const Handle<VirtualCamera> latest = on.empty() ? nullptr : on.back();
    // Also a camera that has just been left: the blend begins where the view would be by now.
    if (_live && latest)
        Show(Clock::FrameDuration());
    if (latest && latest.Get() != _live.Get())
        GoTo(*latest);
    else
        _live = latest;
}

void CameraDirector::GoTo(VirtualCamera& camera) {
    const View former = Shown();
    camera.DropFormerState();
    camera.Place(0);
    const bool isFlight =
        _hasShown && Distance(former.Position, camera.Transform().Position()) <= _longestFlight;
    _hasShown = true;
    _blend = {_blend.To, camera, isFlight ? _blendSeconds : 0, 0};
    _live = camera;
    Log::Guard([&] { camera._becameLive.Raise(camera, _blend.From); });
    if (!_live || !_live->IsOn())
        return;
    _live->Place(0);
    const Vector3 euler = _live->Transform().Euler();
    const Lens& lens = _live->_lens;
    _distance = {former.Position - _live->Transform().Position(),
        {AngleDifference(euler.x, former.Euler.x), AngleDifference(euler.y, former.Euler.y),
            AngleDifference(euler.z, former.Euler.z)},
        {former.Lens.FieldOfView - lens.FieldOfView, former.Lens.NearClip - lens.NearClip,
            former.Lens.FarClip - lens.FarClip}};
    Show(0);
}

void CameraDirector::Show(float seconds) {
    _live->Steer(seconds);
    _live->Place(seconds);
    _blend.Passed += seconds;
    const float rest = 1 - _blend.Weight();
    const Engine::Transform& place = _live->Transform();
    const Lens& lens = _live->_lens;
    Transform().SetPlacement(place.Position() + _distance.Position * rest,
        rest > 0 ? FromEuler(place.Euler() + _distance.Euler * rest) : place.Rotation());
    Camera& camera = Node().Require<Camera>();
    camera.SetFieldOfView(lens.FieldOfView + _distance.Lens.FieldOfView * rest);
    camera.SetNearClip(lens.NearClip + _distance.Lens.NearClip * rest);
    camera.SetFarClip(lens.FarClip + _distance.Lens.FarClip * rest);
}

CameraDirector::View CameraDirector::Shown() const {
    const Camera& camera = Node().Require<Camera>();
    return {Transform().Position(), Transform().Euler(),
        {camera.FieldOfView(), camera.NearClip(), camera.FarClip()}};
}

}
