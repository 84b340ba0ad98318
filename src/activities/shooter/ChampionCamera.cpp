#include "activities/shooter/ChampionCamera.h"

#include "activities/shooter/ShooterGameService.h"
#include "engine/core/Clock.h"
#include "player/cameras/CameraService.h"
#include "player/hud/HUDService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;
using CameraSystem::CameraService;
using Gameplay::HUD::HUDService;
using Utils::ServiceLocator;

namespace {

// Durations of the ride and of the view at its end.
constexpr float RideSeconds = 2;
constexpr float RestSeconds = 2;

}

void ChampionCamera::OnCreated() {
    ServiceLocator::Get<ShooterGameService>()->RegisterChampionCamera(*this);
    Node().SetActive(false);
}

void ChampionCamera::PlayZoomRoutine() {
    if (std::exchange(_isPlaying, true))
        return;
    ServiceLocator::Get<CameraService>()->RequestCameraChange(*_zoomCamera);
    ServiceLocator::Get<HUDService>()->ShowCinematicState();
    StartRoutine(Zoom());
}

Routine ChampionCamera::Zoom() {
    for (float time = 0; time <= RideSeconds; time += Clock::FrameDuration()) {
        _zoomCart->SetPosition(time / RideSeconds);
        co_await NextFrame();
    }
    _zoomCart->SetPosition(1);
    co_await Delay(RestSeconds);
    ServiceLocator::Get<CameraService>()->TurnOffCamera(_zoomCamera);
}

// If another camera interrupts the ride, this one is activated again when the other is turned off. The ride
// is not resumed.
void ChampionCamera::OnEnabled() {
    if (!_isPlaying)
        ServiceLocator::Get<CameraService>()->TurnOffCamera(_zoomCamera);
}

void ChampionCamera::OnDisabled() {
    if (!std::exchange(_isPlaying, false))
        return;
    if (const auto hud = ServiceLocator::TryGet<HUDService>())
        hud->HideCinematicState();
}

void ChampionCamera::OnDestroyed() {
    // Returns the view to the player at once.
    if (const auto cameras = ServiceLocator::TryGet<CameraService>())
        cameras->TurnOffCamera(_zoomCamera);
    if (const auto service = ServiceLocator::TryGet<ShooterGameService>())
        service->UnregisterChampionCamera();
}

}
