#include "player/cameras/CameraService.h"

#include "engine/cameras/FreeLookCamera.h"

#include <ranges>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

using namespace Engine;

void CameraService::DropDestroyed() {
    const std::size_t count = _cameraStack.size();
    while (!_cameraStack.empty() && !_cameraStack.back())
        _cameraStack.pop_back();
    if (_cameraStack.size() < count && !_cameraStack.empty())
        _cameraStack.back()->Node().SetActive(true);
}

void CameraService::RequestCameraChange(VirtualCamera& camera) {
    DropDestroyed();
    if (!_cameraStack.empty())
        _cameraStack.back()->Node().SetActive(false);
    _cameraStack.emplace_back(camera);
    camera.Node().SetActive(true);
    _onRequestCameraChange.Raise(camera);
}

void CameraService::TurnOffCamera(const Camera& camera) {
    DropDestroyed();
    if (_cameraStack.empty() || _cameraStack.back() != camera)
        return;
    camera->Node().SetActive(false);
    _cameraStack.pop_back();
    DropDestroyed();
    if (!_cameraStack.empty())
        _cameraStack.back()->Node().SetActive(true);
}

void CameraService::ReplaceCamera(const Camera& former, VirtualCamera& camera) {
    DropDestroyed();
    const auto place = std::ranges::find(_cameraStack, former);
    if (!former || place == _cameraStack.end()) {
        RequestCameraChange(camera);
        return;
    }
    *place = camera;
    if (_cameraStack.back() != camera)
        return;
    former->Node().SetActive(false);
    camera.Node().SetActive(true);
    _onRequestCameraChange.Raise(camera);
}

void CameraService::ClearCameraStack() {
    for (const Camera& camera : std::exchange(_cameraStack, {})) {
        if (camera)
            camera->Node().SetActive(false);
    }
}

void CameraService::RemoveCamera(const Camera& camera) {
    const auto last = std::ranges::find(_cameraStack | std::views::reverse, camera);
    if (last == _cameraStack.rbegin())
        TurnOffCamera(camera);
    else if (last != _cameraStack.rend())
        _cameraStack.erase(std::next(last).base());
}

CameraService::Camera CameraService::GetCurrentCamera() {
    DropDestroyed();
    return _cameraStack.empty() ? nullptr : _cameraStack.back();
}

void CameraService::ResetToDefaultCamera() {
    ClearCameraStack();
    if (_defaultCamera)
        RequestCameraChange(*_defaultCamera);
}

void CameraService::ForceRecenter() {
    DropDestroyed();
    auto* const camera = dynamic_cast<FreeLookCamera*>(_defaultCamera.Get());
    if (!camera)
        return;
    camera->DropFormerState();
    camera->SetHeight(0.5f);
    camera->SetHeading(0);
}

void CameraService::CleanUp() {
    _defaultCamera = nullptr;
    _cameraStack.clear();
}

}
