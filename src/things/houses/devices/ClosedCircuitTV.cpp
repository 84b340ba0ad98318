#include "things/houses/devices/ClosedCircuitTV.h"

#include "session/connection/ConnectionController.h"
#include "session/features/ModeFeature.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using Entities::EntityId;
using Entities::Components::ModeComponent;

void ClosedCircuitTV::OnCreated() {
    // The connection may have ended while the world was loading.
    if (const auto& connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        _feature = connection->Mode;
    for (const Handle<Camera>& camera : _cameras) {
        camera->SetTargetTexture(_renderTexture);
        camera->Node().SetActive(false);
    }
    for (const Handle<CCTVInteraction>& button : _interactions)
        button->ChannelChanged().Subscribe(this, &ClosedCircuitTV::RequestNextChannel);
}

std::vector<Ref<Entities::AEntityComponent>> ClosedCircuitTV::Construct(const EntityId&) {
    return {Make<ModeComponent>()};
}

void ClosedCircuitTV::Initialize(Entities::EntityActor& actor) {
    constexpr int Priority = 1;
    _modeComponent = actor.GetComponent<ModeComponent>();
    if (!_modeComponent)
        return;
    _modeComponent->ModeChanged().Add(Priority, {this, &ClosedCircuitTV::OnChannelChanged});
    Show(_modeComponent->Mode());
}

Task<> ClosedCircuitTV::OnChannelChanged(int mode) {
    Show(mode);
    return CompletedTask();
}

void ClosedCircuitTV::Show(int channel) {
    // The channel was sent by another client and may be out of range.
    if (channel < 0 || channel >= static_cast<int>(_cameras.size()))
        return;
    _cameras[static_cast<std::size_t>(_currentCamera)]->Node().SetActive(false);
    _currentCamera = channel;
    _cameras[static_cast<std::size_t>(channel)]->Node().SetActive(true);
}

void ClosedCircuitTV::OnFrame() {
    constexpr float Reach = 15;
    if (!_screen || _cameras.empty())
        return;
    const Handle<Camera> viewer = Camera::Main();
    _cameras[static_cast<std::size_t>(_currentCamera)]->SetEnabled(
        viewer && _screen->WasSeen() &&
        Distance(viewer->Transform().Position(), Transform().Position()) < Reach);
}

void ClosedCircuitTV::RequestNextChannel() {
    const int next = _currentCamera + 1 < static_cast<int>(_cameras.size()) ? _currentCamera + 1 : 0;
    _feature->SendInteractableModeChange(_entity->Id(), next, Owner());
}

}
