#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Manages the live virtual camera as a stack: classes that need their own view request their camera and turn
// it off again. Only the top camera is active. Each call first removes destroyed cameras from the top.
class CameraService final : public Engine::Counted, public Engine::IDisposable {
public:
    using Camera = Engine::Handle<Engine::VirtualCamera>;

    // Raised for each requested camera.
    Engine::EventPort<void(Engine::VirtualCamera&)>& OnRequestCameraChange() {
        return _onRequestCameraChange;
    }

    // A camera may be requested several times. It must then be turned off as often.
    void RequestCameraChange(Engine::VirtualCamera& camera);

    // Returns to the camera below. Does nothing if the camera is not on top.
    void TurnOffCamera(const Camera& camera);

    // Puts a camera in the place of a former one, also below others, which then keep the view. Requests the
    // camera if the former one is not on the stack.
    void ReplaceCamera(const Camera& former, Engine::VirtualCamera& camera);

    void ClearCameraStack();

    // Takes back the last request for this camera. A camera that is not on top won't come back, either.
    void RemoveCamera(const Camera& camera);

    // The top camera, or none.
    Camera GetCurrentCamera();

    // --- The default camera ---

    void SetDefaultCamera(Camera camera) { _defaultCamera = std::move(camera); }

    // Clears the stack and activates the default camera, if there is one.
    void ResetToDefaultCamera();

    // Moves the default camera behind its target, if it is a free-look camera.
    void ForceRecenter();

    // Removes all cameras without deactivating them, for when their scene is unloaded.
    void CleanUp();

    void Dispose() override { CleanUp(); }

private:
    // Removes destroyed cameras from the top, and activates the new top camera if any were removed.
    void DropDestroyed();

    std::vector<Camera> _cameraStack;
    Camera _defaultCamera;
    Engine::Event<void(Engine::VirtualCamera&)> _onRequestCameraChange;
};

}
