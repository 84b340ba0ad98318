#pragma once

#include "boot/steps/InterfaceInitializers.h"
#include "boot/steps/PlatformInitializers.h"
#include "boot/steps/WorldInitializers.h"

namespace Content {

// Shows the square with its music, as long as nothing leads the player there.
class SquareInitializer final
    : public Quenlow::Zimbary::Gameplay::Initialization::Initializer<SquareInitializer,
          Quenlow::ScreenFlow::ScreenManager, Quenlow::AddressableExtras::AddressableLoadQueue,
          Quenlow::Zimbary::Gameplay::InputSystem::InputManager,
          Quenlow::Zimbary::Gameplay::CameraSystem::CameraService> {
protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

}
