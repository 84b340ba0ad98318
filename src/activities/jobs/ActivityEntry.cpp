/*
 * Offers a job at a workplace and takes it if the player confirms. The trigger and other callers
 * meet in Offer, which lets one description at a time be prepared. ShowDescription waits for the
 * server's answer, then opens the screen with Take as its confirm callback. Offer and Take each
 * fetch the server feature afresh, since the connection can end between them.
 */
#include "activities/jobs/ActivityEntry.h"

#include "activities/jobs/ActivityDescriptionScreenController.h"
#include "activities/shooter/hud/CurrentZone.h"
#include "engine/tasks/Waits.h"
#include "player/cameras/CameraService.h"
#include "player/players/PlayerService.h"
#include "session/connection/ConnectionController.h"
#include "session/features/ActivityFeature.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "world/entities/components/OccupantComponent.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

using namespace Engine;
using ActivitySystem::IActivityDescription;
using Entities::Components::OccupantComponent;
using Main::ScreenRegistry;
using ScreenFlow::ScreenManager;
using Utils::ServiceLocator;

namespace {

// None once the connection has ended.
Ref<Server::Features::ActivityFeature> Jobs() {
    const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    return connection ? connection->Activity : nullptr;
}

}

void ActivityEntry::OnTriggerEntered(Collider& collider) {
    // During a round, the screen would hide the sleepwalkers from a player who only runs past.
    const auto hunt = Shooter::HUD::CurrentZone();
    if (collider.Node().Tag() == "Player" && !(hunt && hunt->IsGameRunning()))
        Offer();
}

void ActivityEntry::Offer() {
    if (_isDescribing || !Jobs())
        return;
    _isDescribing = true;
    ShowDescription().Then([self = Ref(this)] { self->_isDescribing = false; });
}

Task<> ActivityEntry::ShowDescription() {
    const auto screen = ServiceLocator::Get<ScreenRegistry>()->GetScreenConfig(_screenKey);
    const IActivityDescription description = co_await RequestDescription();
    const ActivitySystem::ActivityDescriptionScreenController::Args args{
        _screenConfig, description, {this, &ActivityEntry::Take}};
    co_await ServiceLocator::Get<ScreenManager>()->Show(screen, args, ScreenFlow::WhenBusy::Enqueue);
}

void ActivityEntry::Take() {
    const auto jobs = Jobs();
    // The connection may have ended while the player was reading.
    if (!jobs)
        return;
    jobs->SendChangeActivity(_activity);
    LookHere();
}

void ActivityEntry::LookHere() const {
    const auto player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // A player who occupies a vessel is not turned.
    if (!player || player->Entity()->GetComponent<OccupantComponent>()->Vessel())
        return;
    const Vector3 place = player->CharacterController()->Transform().Position();
    // The factor (1, 0, 1) drops the height: an entrance 3 to the side, 2 up and 4 ahead gives (3,
    // 0, 4), whose length of 5 is beyond ReachedDistance.
    const Vector3 way = (Transform().Position() - place) * Vector3(1, 0, 1);
    if (Length(way) < ReachedDistance)
        return;
    // The target is where the player already stands, so only his direction changes.
    player->TeleportTo(place, way).Forget();
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
}

Task<IActivityDescription> ActivityEntry::RequestDescription() const {
    // Held across the waits below. Offer has checked just before that there is one.
    const auto jobs = Jobs();
    const Ref<IDisposable> popup = co_await Utils::Extensions::ScreenManagerExtensions::ShowControlledPopup(
        ServiceLocator::Get<ScreenManager>(), ServiceLocator::Get<ScreenRegistry>()->Waiting());
    const Task<IActivityDescription> description =
        AttachToken(jobs->DescribeActivity(_activity), CancelledAfter(RequestTimeout));
    // Attached to the task, because a line after the co_await would be skipped if the request
    // failed.
    description.Then([popup] { popup->Dispose(); });
    co_return co_await description;
}

}
