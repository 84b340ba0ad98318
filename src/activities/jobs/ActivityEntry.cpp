#include "activities/jobs/ActivityEntry.h"

#include "activities/jobs/ActivityDescriptionScreenController.h"
#include "engine/tasks/Waits.h"
#include "session/connection/ConnectionController.h"
#include "session/features/ActivityFeature.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/screenconfigs/ScreenRegistry.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

using namespace Engine;
using ActivitySystem::IActivityDescription;
using Main::ScreenRegistry;
using ScreenFlow::ScreenManager;
using Utils::ServiceLocator;

namespace {

// None once the connection has ended.
Ref<Server::Features::ActivityFeature> Jobs() {
    const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    return connection ? connection->Activity : nullptr;
}

void Take(Server::DataStructures::ActivityId activity) {
    if (const auto jobs = Jobs())
        jobs->SendChangeActivity(activity);
}

}

void ActivityEntry::OnTriggerEntered(Collider& collider) {
    if (collider.Node().Tag() == "Player")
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
        _screenConfig, description, {this, [activity = _activity] { Take(activity); }}};
    co_await ServiceLocator::Get<ScreenManager>()->Show(screen, args, ScreenFlow::WhenBusy::Enqueue);
}

Task<IActivityDescription> ActivityEntry::RequestDescription() const {
    const auto jobs = Jobs();
    const Ref<IDisposable> popup = co_await Utils::Extensions::ScreenManagerExtensions::ShowControlledPopup(
        ServiceLocator::Get<ScreenManager>(), ServiceLocator::Get<ScreenRegistry>()->Waiting());
    const Task<IActivityDescription> description =
        AttachToken(jobs->DescribeActivity(_activity), CancelledAfter(RequestTimeout));
    description.Then([popup] { popup->Dispose(); });
    co_return co_await description;
}

}
