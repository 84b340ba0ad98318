#include "player/click/WorldClickHandler.h"

#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/Physics.h"
#include "player/click/InteractionContext.h"
#include "player/click/SeenRay.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

using namespace Engine;
using namespace Data;
using Entities::Components::TransformComponent;
using Utils::ServiceLocator;

namespace {

// The largest number of hits along the ray, and of colliders around each hit.
constexpr std::size_t MaxHits = 8;

// Returns an empty label if the command fails to provide one.
std::string LabelOf(const InteractionCommand& command) {
    try {
        return command.GetLocalizedLabel();
    } catch (const std::exception&) {
        return "";
    }
}

// Sorts by the sort order, highest first, then by label.
void Rank(InteractionCommands& commands) {
    std::vector<std::pair<std::string, Ref<InteractionCommand>>> labelled;
    for (const Ref<InteractionCommand>& command : commands)
        labelled.emplace_back(LabelOf(*command), command);
    std::ranges::stable_sort(labelled, [](const auto& a, const auto& b) {
        if (a.second->SortOrder() != b.second->SortOrder())
            return a.second->SortOrder() > b.second->SortOrder();
        return Collate(a.first, b.first) < 0;
    });
    std::ranges::transform(labelled, commands.begin(), [](const auto& entry) { return entry.second; });
}

}

Ref<IWorldClickInteraction> WorldClickHandler::Begin(
    Handle<Camera> camera, const Ray& ray, WorldClickInteractiveSelectCommandHandler selectHandler) {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // The HUD stays for a moment after the player has left the room.
    if (!player)
        return nullptr;
    _playerTransform = player->Entity()->GetComponent<TransformComponent>();
    const ContextRef former = std::exchange(_current, nullptr);
    _current = Build(std::move(camera), ray);
    Perform(_current, former, std::move(selectHandler)).Forget();
    return _current;
}

WorldClickHandler::ContextRef WorldClickHandler::Build(Handle<Camera> camera, const Ray& ray) {
    std::array<RaycastHit, MaxHits> buffer;
    const SeenRay seen{camera, ray};
    const auto isShown = [&](const Collider& collider) { return seen.Shows(collider); };
    const int count =
        Physics::Raycast(seen.Line(), buffer, _raycastLength, {_targetLayers, Triggers::Included, isShown});
    if (count == 0)
        return nullptr;
    const std::span hits(buffer.data(), static_cast<std::size_t>(count));
    const auto click = Make<InteractionContext>(std::move(camera), FindTargets(hits));
    _asking = click;
    click->SetResults(FindCandidates(*click));
    _asking = nullptr;
    return click;
}

void WorldClickHandler::Refuse(const RayCastCollisionData& target, Callback<void()> giveReason) {
    constexpr float Reach = InteractionCommand::DEFAULT_DISTANCE * InteractionCommand::WORLD_CONVERSION_FACTOR;
    if (!_asking)
        giveReason();
    else if (Distance(target.RaycastHit.Point, _playerTransform->Position()) <= Reach)
        _asking->GiveReason = std::move(giveReason);
}

std::vector<RayCastCollisionData> WorldClickHandler::FindTargets(std::span<const RaycastHit> hits) const {
    std::vector<RayCastCollisionData> targets;
    for (const RaycastHit& hit : hits) {
        if (Distance(hit.Point, _playerTransform->Position()) > _maxDistanceFromPlayer)
            continue;
        std::array<Handle<Collider>, MaxHits> colliders;
        const int count =
            Physics::OverlapSphere(hit.Point, _raycastMargin, colliders, {_targetLayers, Triggers::Included});
        for (int i = 0; i < count; ++i)
            targets.push_back({colliders[static_cast<std::size_t>(i)], hit});
    }
    return targets;
}

InteractionCommands WorldClickHandler::FindCandidates(const IWorldClickInfo& click) const {
    InteractionCommands candidates;
    for (const InteractionCommands& offered : _clicked.Raise(click)) {
        for (const Ref<InteractionCommand>& command : offered) {
            if (std::ranges::find(candidates, command) == candidates.end() && IsInReach(*command))
                candidates.push_back(command);
        }
    }
    Rank(candidates);
    return candidates;
}

bool WorldClickHandler::IsInReach(const InteractionCommand& command) const {
    return Distance(command.CurrentCollisionData.RaycastHit.Point, _playerTransform->Position()) <=
           command.InteractionDistance();
}

Task<> WorldClickHandler::Perform(
    ContextRef click, ContextRef former, WorldClickInteractiveSelectCommandHandler selectHandler) {
    if (!click)
        co_return;
    Ref<InteractionCommand> command = co_await click->Click();
    if (former)
        former->Dispose();
    if (!command && !click->Candidates().empty())
        command = co_await selectHandler(click, click->Candidates());
    if (command && IsInReach(*command))
        command->Perform(*click);
    click->Dispose();
}

}
