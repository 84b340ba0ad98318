#pragma once

#include "world/entities/components/SlotComponent.h"

namespace Engine {
class VirtualCamera;
}

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// A seat from which the player looks through a camera of its own.
class CameraSlotComponent final : public SlotComponent {
public:
    CameraSlotComponent(Engine::Handle<Engine::Transform> attachment,
        Engine::Handle<AnimatorExtras::IAnimationOverride> overrides,
        Engine::Handle<Engine::VirtualCamera> camera)
        : SlotComponent(std::move(attachment), std::move(overrides))
        , SlotCamera(std::move(camera)) {}

    const Engine::Handle<Engine::VirtualCamera> SlotCamera;
};

}
