#include "player/click/WorldClickHandler.h"

#include "engine/device/DeviceInfo.h"
#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/Physics.h"
#include "player/click/InteractionContext.h"
#include "player/click/SeenRay.h"
#include "player/players/PlayerService.h"

#include <ranges>

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

using namespace Engine;
using namespace Data;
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
    const std::string& language = Part<DeviceInfo>().SystemLanguage();
    std::ranges::stable_sort(labelled, [&](const auto& a, const auto& b) {
        if (a.second->SortOrder() != b.second->SortOrder())
            return a.second->SortOrder() > b.second->SortOrder();
        return Collate(a.first, b.first, language) < 0;
    });
    std::ranges::transform(labelled, commands.begin(), [](const auto& entry) { return entry.second; });
}

}

Ref<IWorldClickInteraction> WorldClickHandler::Begin(
    Handle<Camera> camera, const Ray& ray, WorldClickInteractiveSelectCommandHandler selectHandler) {
    const auto& player = ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    // The HUD stays for a moment after the player has left the room.
    if (!player || !player->Root())
        return nullptr;
    _playerTransform = player->Root()->Transform();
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
    const auto click = Make<InteractionContext>(std::move(camera), FindTargets(hits, seen));
    _asking = click;
    click->SetResults(FindCommands(*click));
    _asking = nullptr;
    return click;
}

void WorldClickHandler::Refuse(const Ref<const SerializedInteractionCommand>& command,
    const RayCastCollisionData& target, const Callback<void()>& giveReason) {
    if (!_asking) {
        giveReason();
        return;
    }
    const auto refused = Make<InteractionCommand>(command, command->InteractionDistance());
    refused->CurrentCollisionData = target;
    refused->Performed().Subscribe(giveReason);
    _asking->Refused.push_back(refused);
}

std::vector<RayCastCollisionData> WorldClickHandler::FindTargets(
    std::span<const RaycastHit> hits, const SeenRay& seen) const {
    const auto isShown = [&](const Collider& collider) { return seen.Shows(collider); };
    std::vector<RayCastCollisionData> targets;
    for (const RaycastHit& hit : hits) {
        if (Distance(hit.Point, _playerTransform->Position()) > _maxDistanceFromPlayer)
            continue;
        std::array<Handle<Collider>, MaxHits> colliders;
        const int count = Physics::OverlapSphere(
            hit.Point, _raycastMargin, colliders, {_targetLayers, Triggers::Included, isShown});
        for (int i = 0; i < count; ++i)
            targets.push_back({colliders[static_cast<std::size_t>(i)], hit});
    }
    return targets;
}

InteractionCommands WorldClickHandler::FindCommands(const InteractionContext& click) const {
    std::vector<InteractionCommands> found = _clicked.Raise(click);
    found.push_back(click.Refused);
    InteractionCommands commands;
    for (const Ref<InteractionCommand>& command : found | std::views::join) {
        if (std::ranges::find(commands, command) == commands.end() && IsInReach(*command))
            commands.push_back(command);
    }
    Rank(commands);
    return commands;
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
    // He may have left the room meanwhile.
    if (command && _playerTransform && IsInReach(*command))
        command->Perform(*click);
    click->Dispose();
}

}
