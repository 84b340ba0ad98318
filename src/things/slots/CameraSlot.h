#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "things/slots/SlotController.h"
#include "world/entities/components/CameraSlotComponent.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// A seat whose occupant looks through the seat's own camera.
class CameraSlot final : public SlotController {
public:
    Engine::Handle<Engine::VirtualCamera> _camera;

    const Engine::Handle<Engine::VirtualCamera>& Camera() const { return _camera; }

protected:
    Engine::Ref<Entities::Components::SlotComponent> MakeSlotComponent() override {
        return Engine::Make<Entities::Components::CameraSlotComponent>(Transform(), _animationData, _camera);
    }
};

}
