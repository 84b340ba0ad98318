#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Decides which virtual camera is live: whoever needs a view of its own asks for its camera and turns it off
// again. The cameras that were asked for lie on a stack, and only the top one is switched on. Each call first
// drops destroyed cameras from the top.
class CameraService final : public Engine::Counted, public Engine::IDisposable {
public:
    using Camera = Engine::Handle<Engine::VirtualCamera>;

    // Raised with each camera that is asked for.
    Engine::EventPort<void(Engine::VirtualCamera&)>& OnRequestCameraChange() {
        return _onRequestCameraChange;
    }

    // The same camera may be asked for more than once, and is then to be turned off as often.
    void RequestCameraChange(Engine::VirtualCamera& camera);

    // Goes back to the camera below. One that is not on top is left alone.
    void TurnOffCamera(const Camera& camera);

    void ClearCameraStack();

    // The top one, or none.
    Camera GetCurrentCamera();

    // --- The default camera ---

    void SetDefaultCamera(Camera camera) { _defaultCamera = std::move(camera); }

    // Takes the stack's place, if there is one.
    void ResetToDefaultCamera();

    // Puts it right behind its target, if it is a free-look camera.
    void ForceRecenter();

    // Forgets all cameras and switches none off: their world is going.
    void CleanUp();

    void Dispose() override { CleanUp(); }

private:
    // Whether the top is another one now, which has been switched on.
    void DropDestroyed();

    std::vector<Camera> _cameraStack;
    Camera _defaultCamera;
    Engine::Event<void(Engine::VirtualCamera&)> _onRequestCameraChange;
};

}
