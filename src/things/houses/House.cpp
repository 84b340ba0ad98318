#include "things/houses/House.h"

#include "engine/tasks/Waits.h"
#include "physics/Physics.h"
#include "player/players/PlayerService.h"
#include "things/houses/HouseService.h"
#include "things/items/Droppable.h"
#include "world/entities/components/ItemComponent.h"
#include "world/entities/components/OccupantComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using Utils::ServiceLocator;

void House::SetColor(const Color& color) {
    for (const Handle<Renderer>& renderer : _renderers)
        renderer->OwnMaterial().SetMainColor(color);
}

void House::OnStarted() {
    const auto actor = ServiceLocator::Get<Entities::EntitySystem>()->TryGet(Id());
    // The entity is already gone if the owner leaves just as the house appears.
    if (!actor)
        return;
    _ownership = actor->GetComponent<Entities::Components::PublicOwnerComponent>();
    actor->Removed().Subscribe(this, &House::Dispose);
    SetStartedAfterDelay().Forget();
    const std::string id = Id().ToString();
    for (const Handle<SceneNode>& node : _ownables) {
        const auto ownable = node->Get<Entities::IOwnableEntity>();
        ownable->SetOwner(id);
        ownable->RegisterEntity(id);
    }
    _billboard->Initialize(Id());
}

Task<> House::SetStartedAfterDelay() {
    co_await Delay(StartDelay, _cancellationTokenSource.Token());
    const auto actor = ServiceLocator::Get<Entities::EntitySystem>()->TryGet(Id());
    const auto item = actor ? actor->GetComponent<Entities::Components::ItemComponent>() : nullptr;
    if (item)
        item->SetStarted();
}

void House::ClearSite() const {
    // A sphere around the feet of a player who stands in the house touches its foundation.
    constexpr float Radius = 0.3f;
    const auto players = ServiceLocator::Get<Player::PlayerService>();
    const auto& player = players->TryGetLocalPlayer();
    if (!player)
        return;
    const Vector3 place = player->Root()->Transform().Position();
    const CastFilter ownParts{.Accepts = [this](Collider& part) { return part.Node().IsBelow(Node()); }};
    std::array<Handle<Collider>, 1> inTheWay;
    // He may also be jumping, or sitting in his car.
    if (_tracker->Holds(place) ||
        Physics::OverlapSphere(place + Axis::Up * Radius, Radius, inTheWay, ownParts) > 0)
        players->TeleportLocalPlayerToPosition(_safeRespawn->Position(), _safeRespawn->Forward());
}

std::vector<Entities::EntityId> House::LooseThings() const {
    // A thing's foot is on the surface below it, or slightly inside.
    constexpr float Margin = 0.1f;
    const auto entities = ServiceLocator::TryGet<Entities::EntitySystem>();
    if (!entities)
        return {};
    const CastFilter ownParts{.Accepts = [this](Collider& part) { return part.Node().IsBelow(Node()); }};
    std::vector<Entities::EntityId> things;
    for (const auto& thing : FindAll<Entities::Behaviours::Droppable>()) {
        const auto actor = entities->TryGet(thing->Get<Entities::Behaviours::EntityBehaviour>()->Id());
        if (!actor || actor->GetComponent<Entities::Components::OccupantComponent>()->Vessel())
            continue;
        const Vector3 foot = actor->GetComponent<Entities::Components::TransformComponent>()->Position();
        if (Physics::Raycast({foot + Axis::Up * Margin, -Axis::Up}, 2 * Margin, ownParts))
            things.push_back(actor->Id());
    }
    return things;
}

bool House::LetOut() const {
    const auto players = ServiceLocator::Get<Player::PlayerService>();
    // The local player is already gone if the whole world is being removed.
    if (!_tracker->LocalPlayerIsInside() || !players->TryGetLocalPlayer())
        return false;
    players->TeleportLocalPlayerToPosition(_safeRespawn->Position(), _safeRespawn->Forward());
    return true;
}

void House::Dispose() {
    if (const auto houses = ServiceLocator::TryGet<HouseService>())
        houses->ClearAway(_ownership->Owner(), LooseThings()).Forget();
    LetOut();
    for (const Handle<SlotSystem::SlotController>& seat : _slots) {
        seat->UpdateSafeRespawn(_safeRespawn);
        seat->Dispose();
    }
}

}
