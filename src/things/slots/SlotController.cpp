#include "things/slots/SlotController.h"

#include "physics/Physics.h"
#include "player/players/PlayerService.h"
#include "ui/toasts/ToastService.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/messages/SlotMessage.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

using namespace Engine;

bool SlotController::ValidateSitCommand() const {
    return !GetInParents<Entities::Behaviours::EntityBehaviour>() || _command;
}

void SlotController::Sit() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    RequestSlot(_owner);
    _isRequested = !IsOccupied();
}

Handle<Engine::Transform> SlotController::SafeRespawn() const {
    const auto isOpen = [this](const Handle<Engine::Transform>& place) {
        constexpr float Radius = 0.3f;
        constexpr float Height = 0.6f;
        const SceneNode& vehicle = *place->Node().Parent();
        const CastFilter others{.Accepts = [&](Collider& part) {
            return &part.Node() != &vehicle && !part.Node().IsBelow(vehicle);
        }};
        // A wall may be so close to the seat that the sphere would begin in it.
        const Vector3 middle = vehicle.Transform().ToWorld(
            vehicle.Transform().ToLocal(Transform().Position()) * Vector3(0, 1, 1));
        const Vector3 way = place->Position() - middle + Axis::Up * Height;
        return !Physics::SphereCast({middle, Normalized(way)}, Radius, Length(way), others);
    };
    if (_otherRespawns.empty() || isOpen(_safeRespawn))
        return _safeRespawn;
    const auto open = std::ranges::find_if(_otherRespawns, isOpen);
    return open == _otherRespawns.end() ? _otherRespawns.back() : *open;
}

void SlotController::NotifyOccupantChanged(const OptionalId& occupant) {
    // Another player's request may have reached the server first.
    const auto& localPlayer = Players()->TryGetLocalPlayer();
    if (occupant && std::exchange(_isRequested, false) && localPlayer &&
        occupant != localPlayer->Entity()->Id())
        Utils::ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            ToastSystem::DefaultToastType::Default, {"SeatTaken", "This place is taken"});
    _onOccupantChanged.Raise(occupant);
}

// --- The entity ---

std::vector<Ref<Entities::AEntityComponent>> SlotController::Construct(const EntityId& entity) {
    const auto parts = ASlotController::Construct(entity);
    Slot()->OccupantChanged().Subscribe(this, &SlotController::NotifyOccupantChanged);
    return parts;
}

// The id must be the same on all clients: the owner's id, directly followed by the seat's own.
void SlotController::RegisterEntity(const std::string& parentId) {
    _entity->Register(EntityId(parentId + _entity->Id().ToString())).Forget();
}

// --- Removal ---

void SlotController::Dispose() {
    if (!IsOccupied())
        return;
    try {
        MoveOut(EntityId(*Occupant()));
    } catch (const std::exception&) {
        // The local player or the occupant does not exist.
    }
}

void SlotController::MoveOut(const EntityId& occupant) {
    const auto& localPlayer = Players()->GetLocalPlayer();
    if (occupant == localPlayer->Entity()->Id())
        localPlayer->ForcePlayerOutOfSlot();
    const auto [slot, occupy] = Entities::Messages::SlotMessage::CreatePair(Id(), occupant, false);
    Slot()->Execute(*slot);
    EntitySystem()->Get(occupant)->GetComponent<Entities::Components::OccupantComponent>()->Execute(*occupy);
}

}
