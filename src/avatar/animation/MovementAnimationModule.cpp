#include "avatar/animation/MovementAnimationModule.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

using namespace Engine;

void MovementAnimationModule::UseDefaultProviders() {
    CurrentVelocityProvider =
        _defaultVelocityProvider ? _defaultVelocityProvider->Get<IVelocityProvider>() : nullptr;
    CurrentGroundingInfoProvider = _defaultGroundingInfoProvider
                                       ? _defaultGroundingInfoProvider->Get<IGroundingInfoProvider>()
                                       : nullptr;
}

void MovementAnimationModule::OnFrame() {
    if (CurrentVelocityProvider)
        _state.SetVelocity(CurrentVelocityProvider->Velocity());
    if (!CurrentGroundingInfoProvider)
        return;
    const GroundingInfo ground = CurrentGroundingInfoProvider->GroundingInfo();
    _state.SetIsOnGround(ground.IsGrounded);
    _state.SetCurrentSurface(ground.SurfaceType);
}

}
