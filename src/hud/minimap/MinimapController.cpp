/*
 * Keeps the icons of the minimap in step with the world. Actors come in from the map service,
 * first those already registered and then through its events; players, enemies, delivery spots and
 * quests each take an icon from a pool of fixed size, while houses use the number of their plot.
 * Subscriptions to names, colours and plots are grouped by actor id, so they can be ended when the
 * actor leaves. Players and enemies are moved on each Update; delivery spots and quests are placed
 * once. Dispose ends the map service's events and all groups.
 */
#include "hud/minimap/MinimapController.h"

#include "foundation/callbacks/LambdaDisposable.h"
#include "foundation/services/ServiceLocator.h"
#include "hud/minimap/MinimapView.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/ViewComponent.h"

#include <numeric>

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;
using namespace Entities::Components;
using FriendsSystem::FriendshipStatus;
using Utils::CompositeDisposable;
using Utils::LambdaDisposable;
using Utils::ServiceLocator;

namespace {

// Calls the handler with the present value and with each new one, until the result is disposed. The result
// keeps the event's owner alive.
template <class Owner, class T>
Ref<IDisposable> SubscribeAndCall(const Ref<Owner>& owner, EventPort<void(const T&)>& changed, T now,
    const Callback<void(const T&)>& handler) {
    changed.Subscribe(handler);
    handler(now);
    // The event is held by reference, which stays valid because the owner is held too. The handler
    // is kept because Unsubscribe needs it to find the subscription.
    return Make<LambdaDisposable>([owner, &changed, handler] { changed.Unsubscribe(handler); });
}

// Converts a world coordinate to one on a map of this size. Values beyond an edge are clamped to it.
float ToMap(float value, float low, float high, float size) {
    // Zero is the middle of the map and the edges are at half its size. With low 0, high 200 and
    // size 400, the value 150 gives (0.75 - 0.5) * 400 = 100.
    return (InverseLerp(low, high, value) - 0.5f) * size;
}

}

MinimapController::IconPool::IconPool(int size)
    : Available(static_cast<std::size_t>(size)) {
    // The free icons are numbered from 0. Take uses the back of the list, so a pool of three hands
    // out 2 first.
    std::iota(Available.begin(), Available.end(), 0);
}

// An id that already has an icon gets the same one again, so a repeated registration uses up no
// second icon. The result is empty when the pool is used up; the callers then leave the actor
// without an icon.
std::optional<int> MinimapController::IconPool::Take(const EntityId& id) {
    if (const int* taken = Taken.Find(id))
        return *taken;
    if (Available.empty())
        return {};
    const int icon = Available.back();
    Available.pop_back();
    return Taken.Set(id, icon);
}

std::optional<int> MinimapController::IconPool::Return(const EntityId& id) {
    const std::optional<int> icon = Taken.Take(id);
    // An id without an icon adds nothing to the free list. Otherwise a second return could put the
    // same number there twice, and two actors would share an icon.
    if (icon)
        Available.push_back(*icon);
    return icon;
}

MinimapController::MinimapController(
    MinimapView& view, std::vector<Vector2> worldCorners, Ref<LocalPlayerController> localPlayerController)
    : _view(view)
    , _worldCorners(std::move(worldCorners))
    , _localPlayerController(std::move(localPlayerController))
    , _playerService(ServiceLocator::TryGet<Player::PlayerService>())
    , _houseService(ServiceLocator::TryGet<House::HouseService>())
    , _friendService(ServiceLocator::TryGet<Friends::FriendService>())
    , _mapService(ServiceLocator::TryGet<MapService>())
    , _remotePlayerIcons(view.RemotePlayerPoolSize())
    , _enemyIcons(view.EnemyPoolSize())
    , _deliverySpotIcons(view.DeliverySpotPoolSize())
    , _questIcons(view.QuestPoolSize()) {
    view.OnViewUpdate().Subscribe(this, &MinimapController::Update);
    view.OnViewEnabled().Subscribe(this, &MinimapController::Update);
    view.UpdateLocalPlayerIcon(view.LocalColor());
    // Without a map service no icons are taken, and Update returns at once.
    if (_mapService)
        SubscribeToMapService();
}

// Enters the actors that are already registered through the same methods that later serve the
// events. Houses come last: while the players are entered no house has a plot yet, so
// OnPlayerEnter recolours none, and each house gets its colour when it is placed.
void MinimapController::SubscribeToMapService() {
    MapService& map = *_mapService;
    for (const auto& [id, enemy] : map.GetEnemies())
        OnEnemyEnter(enemy.Actor);
    for (const auto& [id, player] : map.GetRemotes())
        OnPlayerEnter(player.Actor);
    for (const auto& [id, quest] : map.GetQuests())
        OnQuestAdded(quest.Actor);
    for (const auto& [id, spot] : map.GetDeliverySpots())
        OnDeliverySpotAdded(spot.Actor);
    // The owner is passed only to fit the event's signature; PlaceHouse asks the map service for
    // it again.
    for (const auto& [id, house] : map.GetHouses())
        OnHouseAdded(house.Actor, map.GetHouseOwner(id));
    map.OnEnemyRegistered().Subscribe(this, &MinimapController::OnEnemyEnter);
    map.OnEnemyUnregistered().Subscribe(this, &MinimapController::OnEnemyLeave);
    map.OnPlayerRegistered().Subscribe(this, &MinimapController::OnPlayerEnter);
    map.OnPlayerUnregistered().Subscribe(this, &MinimapController::OnPlayerLeave);
    map.OnHouseRegistered().Subscribe(this, &MinimapController::OnHouseAdded);
    map.OnHouseUnregistered().Subscribe(this, &MinimapController::OnHouseRemoved);
    map.OnLocalPlayerUnregistered().Subscribe(this, &MinimapController::OnLocalPlayerRemoved);
    map.OnDeliverySpotRegistered().Subscribe(this, &MinimapController::OnDeliverySpotAdded);
    map.OnDeliverySpotUnregistered().Subscribe(this, &MinimapController::OnDeliverySpotRemoved);
    map.OnQuestRegistered().Subscribe(this, &MinimapController::OnQuestAdded);
    map.OnQuestUnregistered().Subscribe(this, &MinimapController::OnQuestRemoved);
}

void MinimapController::Dispose() {
    // Must mirror the list in SubscribeToMapService: an event added there needs its counterpart
    // here, or it would still call this object after Dispose.
    if (_mapService) {
        MapService& map = *_mapService;
        map.OnEnemyRegistered().Unsubscribe(this, &MinimapController::OnEnemyEnter);
        map.OnEnemyUnregistered().Unsubscribe(this, &MinimapController::OnEnemyLeave);
        map.OnPlayerRegistered().Unsubscribe(this, &MinimapController::OnPlayerEnter);
        map.OnPlayerUnregistered().Unsubscribe(this, &MinimapController::OnPlayerLeave);
        map.OnHouseRegistered().Unsubscribe(this, &MinimapController::OnHouseAdded);
        map.OnHouseUnregistered().Unsubscribe(this, &MinimapController::OnHouseRemoved);
        map.OnLocalPlayerUnregistered().Unsubscribe(this, &MinimapController::OnLocalPlayerRemoved);
        map.OnDeliverySpotRegistered().Unsubscribe(this, &MinimapController::OnDeliverySpotAdded);
        map.OnDeliverySpotUnregistered().Unsubscribe(this, &MinimapController::OnDeliverySpotRemoved);
        map.OnQuestRegistered().Unsubscribe(this, &MinimapController::OnQuestAdded);
        map.OnQuestUnregistered().Unsubscribe(this, &MinimapController::OnQuestRemoved);
    }
    for (Subscriptions* subscriptions :
        {&_remotePlayerSubscriptions, &_enemySubscriptions, &_houseSubscriptions, &_ownerSubscriptions}) {
        // EndSubscriptions removes the entry from the map, so the loop takes the first key until
        // none is left instead of iterating over a map that changes.
        while (!subscriptions->IsEmpty())
            EndSubscriptions(*subscriptions, subscriptions->Keys().front());
    }
    // Update and EnableFollowPlayer test this pointer, so later view events no longer move
    // anything.
    _localPlayerController = nullptr;
}

// Ends the group that the id had before, then returns a new, empty one for the caller to fill. An
// actor that is entered twice therefore does not have two sets of handlers.
CompositeDisposable& MinimapController::RenewSubscriptions(Subscriptions& subscriptions, const EntityId& id) {
    EndSubscriptions(subscriptions, id);
    return subscriptions.Set(id, {});
}

void MinimapController::EndSubscriptions(Subscriptions& subscriptions, const EntityId& id) {
    // Take removes the group from the map before it is disposed. An unknown id is ignored, so
    // callers need not check whether the actor ever had a group.
    if (auto group = subscriptions.Take(id))
        group->Dispose();
}

MinimapController::Subscription MinimapController::FollowFriendship(
    const Player::APlayerController::UserId& user, std::function<void(const Color&)> paint) {
    // The default colour comes first, so the icon has a defined colour until a status arrives, and
    // also when there is no friend service.
    paint(_view->DefaultColor());
    if (!_friendService)
        return Make<LambdaDisposable>([] {});
    return _friendService->SubscribeToStatus(user,
        {this, [this, paint = std::move(paint)](const FriendshipStatus& status) {
             // Any status other than ESTABLISHED, such as a mere request, is painted like a
             // stranger.
             paint(status == FriendshipStatus::ESTABLISHED ? _view->FriendColor() : _view->DefaultColor());
         }});
}

// --- Players and enemies ---

void MinimapController::OnPlayerEnter(const ActorRef& actor) {
    // The player's house may have been added before him, so its colour must be updated.
    for (const auto& [house, record] : _mapService->GetHouses()) {
        // ColorHouse reads the plot's number from the dictionary, so houses that have not been
        // placed are left out; PlaceHouse colours them later.
        if (_mapService->GetHouseOwner(house) == actor->Id() && _houseIconsDictionary.Contains(house))
            ColorHouse(house, actor->Id());
    }
    // Comes after the houses, so that a player's house gets its colour even if the pool has no
    // icon left for him.
    const std::optional<int> icon = _remotePlayerIcons.Take(actor->Id());
    if (!icon)
        return;
    _view->UpdateRemotePlayerIcon(*icon, true);
    // One group holds both the nickname and the friendship, so OnPlayerLeave ends them together.
    CompositeDisposable& group = RenewSubscriptions(_remotePlayerSubscriptions, actor->Id());
    const auto profile = actor->GetComponent<AvatarComponent>()->Profile();
    group.Add(SubscribeAndCall<ProfileSystem::IUserProfile, std::string>(profile, profile->NicknameChanged(),
        profile->Nickname(), {this, [this, icon](const std::string& nickname) {
                                  _view->UpdateRemotePlayerIcon(*icon, nickname);
                              }}));
    group.Add(FollowFriendship(profile->UserId(),
        [this, icon](const Color& color) { _view->UpdateRemotePlayerIcon(*icon, color); }));
}

void MinimapController::OnPlayerLeave(const EntityId& id) {
    // The handlers hold the icon's number. They must end before the number goes back to the pool,
    // or a late change of name or status could be drawn on the icon of another player.
    EndSubscriptions(_remotePlayerSubscriptions, id);
    if (const std::optional<int> icon = _remotePlayerIcons.Return(id))
        _view->UpdateRemotePlayerIcon(*icon, false);
}

void MinimapController::OnEnemyEnter(const ActorRef& actor) {
    const std::optional<int> icon = _enemyIcons.Take(actor->Id());
    if (!icon)
        return;
    _view->UpdateEnemyIcon(*icon, true);
    using Status = EnemyStatusComponent::Status;
    const auto component = actor->GetComponent<EnemyStatusComponent>();
    // The handler is called at once with the current status, so the icon has its colour from the
    // start.
    RenewSubscriptions(_enemySubscriptions, actor->Id())
        .Add(SubscribeAndCall<EnemyStatusComponent, Status>(component, component->StatusChanged(),
            component->CurrentStatus(), {this, [this, icon](const Status& status) {
                                             const bool attacks = status.Mode == Shooter::EnemyMode::Aggro;
                                             _view->UpdateEnemyIcon(*icon,
                                                 attacks ? _view->EnemyColor() : _view->DefaultColor());
                                         }}));
}

void MinimapController::OnEnemyLeave(const EntityId& id) {
    // As with players, the handler ends before its icon can be given to another enemy.
    EndSubscriptions(_enemySubscriptions, id);
    if (const std::optional<int> icon = _enemyIcons.Return(id))
        _view->UpdateEnemyIcon(*icon, false);
}

// --- Houses ---

void MinimapController::OnHouseAdded(const ActorRef& actor, const EntityId&) {
    using Vessel = OccupantComponent::Optional;
    const auto component = actor->GetComponent<OccupantComponent>();
    // The first placing and each later move go through PlaceHouse, as the handler is called at
    // once with the present plot and then on each change.
    RenewSubscriptions(_houseSubscriptions, actor->Id())
        .Add(SubscribeAndCall<OccupantComponent, Vessel>(component, component->VesselChanged(),
            component->Vessel(),
            {this, [this, house = actor->Id()](const Vessel& plot) { PlaceHouse(house, plot); }}));
}

void MinimapController::OnHouseRemoved(const EntityId& id) {
    // With this group ended PlaceHouse can no longer run for the house. The owner's group goes
    // next, because its handler would still paint the plot that ClearPlot gives up.
    EndSubscriptions(_houseSubscriptions, id);
    EndSubscriptions(_ownerSubscriptions, id);
    ClearPlot(id);
}

void MinimapController::PlaceHouse(const EntityId& house, const std::optional<EntityId>& plot) {
    if (!plot)
        return;
    // Gives up the old plot first. A house that moves from plot 3 to plot 5 hides 3, unless
    // another house stands there, and then shows 5.
    ClearPlot(house);
    const int number = _houseService ? _houseService->GetTerrainNumber(*plot) : -1;
    // Must be set before ColorHouse, which looks the number up.
    _houseIconsDictionary.Set(house, number);
    ColorHouse(house, _mapService->GetHouseOwner(house));
    _view->UpdateHouse(number, true);
}

void MinimapController::ClearPlot(const EntityId& house) {
    // The house's own entry is removed before the search, so it cannot count as standing there. If
    // two houses are entered on plot 4, removing one leaves the icon visible and removing the
    // other hides it.
    const std::optional<int> number = _houseIconsDictionary.Take(house);
    const auto standsThere = [&](const auto& entry) { return entry.second == number; };
    if (number && std::ranges::none_of(_houseIconsDictionary, standsThere))
        _view->UpdateHouse(*number, false);
}

void MinimapController::ColorHouse(const EntityId& house, const EntityId& owner) {
    const int number = _houseIconsDictionary.At(house);
    // Done before the owner is examined, even if no new subscription follows: the friendship
    // handler of an earlier owner must not repaint the house.
    CompositeDisposable& group = RenewSubscriptions(_ownerSubscriptions, house);
    if (_localPlayerController && _localPlayerController->Entity()->Id() == owner) {
        _view->UpdateHouse(number, _view->LocalColor());
        return;
    }
    // An owner who is not known yet gives the default colour; OnPlayerEnter calls this method
    // again when he arrives.
    const auto player = _playerService ? _playerService->TryGet(owner) : nullptr;
    if (player)
        group.Add(FollowFriendship(
            player->Id(), [this, number](const Color& color) { _view->UpdateHouse(number, color); }));
    else
        _view->UpdateHouse(number, _view->DefaultColor());
}

// --- Delivery spots and quests ---

void MinimapController::OnDeliverySpotAdded(const ActorRef& actor) {
    if (const std::optional<int> icon = _deliverySpotIcons.Take(actor->Id())) {
        _view->UpdateDeliverySpot(*icon, true);
        // Update does not touch these icons, so this position holds until the spot is removed.
        _view->UpdateDeliverySpot(*icon, MapPositionOf(*actor));
    }
}

void MinimapController::OnDeliverySpotRemoved(const EntityId& id) {
    if (const std::optional<int> icon = _deliverySpotIcons.Return(id))
        _view->UpdateDeliverySpot(*icon, false);
}

void MinimapController::OnQuestAdded(const ActorRef& actor) {
    if (const std::optional<int> icon = _questIcons.Take(actor->Id())) {
        _view->UpdateQuest(*icon, true);
        // Set once, like the position of a delivery spot.
        _view->UpdateQuest(*icon, MapPositionOf(*actor));
    }
}

void MinimapController::OnQuestRemoved(const EntityId& id) {
    if (const std::optional<int> icon = _questIcons.Return(id))
        _view->UpdateQuest(*icon, false);
}

// --- Positions ---

void MinimapController::EnableFollowPlayer() {
    _followPlayer = true;
    // Centres the map now; the flag makes Update keep it so. The map moves against the player: if
    // he is at (100, -30) on it, the map goes to (-100, 30).
    if (_localPlayerController)
        _view->CenterMap(-MapPositionOfLocalPlayer());
}

void MinimapController::Update() {
    if (!_mapService || !_localPlayerController)
        return;
    const Vector2 position = MapPositionOfLocalPlayer();
    // The heading is a turn about the world's vertical axis. On the flat icon it becomes a turn
    // about the forward axis with the opposite sign, so a yaw of 90 gives -90.
    const float yaw = _localPlayerController->CharacterController()->Transform().Euler().y;
    _view->UpdateLocalPlayerIcon(position, AngleAxis(-yaw, Axis::Forward));
    if (_followPlayer)
        _view->UpdateMapPosition(-position);
    // Relies on each id in Taken still being listed by the map service, which At looks up. The
    // leave handlers keep the two in step by returning the icon.
    for (const auto& [id, icon] : _remotePlayerIcons.Taken)
        _view->UpdateRemotePlayerIcon(icon, MapPositionOf(*_mapService->GetRemotes().At(id).Actor));
    for (const auto& [id, icon] : _enemyIcons.Taken)
        _view->UpdateEnemyIcon(icon, MapPositionOf(*_mapService->GetEnemies().At(id).Actor));
}

Vector2 MinimapController::GetRelativePosition(const Vector3& position) const {
    // Needs at least three corners: x runs from corner 0 to corner 1, and z from corner 2 to
    // corner 1. The corners are flat, so their y stands for the world's z; the height is ignored.
    const Vector2 size = _view->MapSize();
    return {ToMap(position.x, _worldCorners[0].x, _worldCorners[1].x, size.x),
        ToMap(position.z, _worldCorners[2].y, _worldCorners[1].y, size.y)};
}

Vector2 MinimapController::MapPositionOf(const EntityActor& actor) const {
    return GetRelativePosition(actor.GetComponent<ViewComponent>()->Root->Transform().Position());
}

Vector2 MinimapController::MapPositionOfLocalPlayer() const {
    // The pointer is not tested here; both callers do so first.
    return GetRelativePosition(_localPlayerController->CharacterController()->Transform().Position());
}

}
