#pragma once

#include "foundation/callbacks/CompositeDisposable.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "social/friends/FriendService.h"
#include "things/houses/HouseService.h"
#include "world/entities/components/EnemyStatusComponent.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

class MinimapView;

// Shows the entities of MapService on a map: gives each one an icon and updates the icons' positions. An
// entity that finds no free icon stays without one.
class MinimapController final : public Engine::Counted, public Engine::IDisposable {
public:
    using LocalPlayerController = Player::LocalPlayerController;

    MinimapController(MinimapView& view, std::vector<Engine::Vector2> worldCorners,
        Engine::Ref<LocalPlayerController> localPlayerController);

    // Centres the map on the local player, and keeps it there. This is the initial state.
    void EnableFollowPlayer();

    // Leaves the map at its present position.
    void DisableFollowPlayer() { _followPlayer = false; }

    void Dispose() override;

private:
    using EntityId = Entities::EntityId;
    using EntityActor = Entities::EntityActor;
    using ActorRef = Engine::Ref<EntityActor>;
    using Subscription = Engine::Ref<Engine::IDisposable>;

    // The icons of one kind, by their indices.
    struct IconPool {
        // The last element is taken first.
        std::vector<int> Available;
        Engine::OrderedMap<EntityId, int> Taken;

        explicit IconPool(int size);

        // Returns the entity's icon, which may be taken already, or none if no icon is free.
        std::optional<int> Take(const EntityId& id);
        // Returns the icon that the entity had, or none.
        std::optional<int> Return(const EntityId& id);
    };

    // The subscriptions of each entity's icon.
    using Subscriptions = Engine::OrderedMap<EntityId, Utils::CompositeDisposable>;

    void SubscribeToMapService();
    // Ends the entity's subscriptions and starts an empty group for new ones.
    static Utils::CompositeDisposable& RenewSubscriptions(Subscriptions& subscriptions, const EntityId& id);
    static void EndSubscriptions(Subscriptions& subscriptions, const EntityId& id);

    void OnPlayerEnter(const ActorRef& actor);
    void OnPlayerLeave(const EntityId& id);
    void OnEnemyEnter(const ActorRef& actor);
    void OnEnemyLeave(const EntityId& id);
    void OnHouseAdded(const ActorRef& actor, const EntityId& owner);
    void OnHouseRemoved(const EntityId& id);
    void OnDeliverySpotAdded(const ActorRef& actor);
    void OnDeliverySpotRemoved(const EntityId& id);
    void OnQuestAdded(const ActorRef& actor);
    void OnQuestRemoved(const EntityId& id);

    void OnLocalPlayerRemoved() { _localPlayerController = nullptr; }

    void PlaceHouse(const EntityId& house, const std::optional<EntityId>& plot);
    // Hides the icon of the house's plot, unless another house stands there by now.
    void ClearPlot(const EntityId& house);
    void ColorHouse(const EntityId& house, const EntityId& owner);
    // Colours an icon by the local player's friendship with the user, and again whenever that changes.
    Subscription FollowFriendship(
        const Player::APlayerController::UserId& user, std::function<void(const Engine::Color&)> paint);

    void Update();
    Engine::Vector2 GetRelativePosition(const Engine::Vector3& position) const;
    Engine::Vector2 MapPositionOf(const EntityActor& actor) const;
    Engine::Vector2 MapPositionOfLocalPlayer() const;

    const Engine::Handle<MinimapView> _view;
    const std::vector<Engine::Vector2> _worldCorners;
    Engine::Ref<LocalPlayerController> _localPlayerController;
    // Each service may be missing.
    const Engine::Handle<Player::PlayerService> _playerService;
    const Engine::Handle<House::HouseService> _houseService;
    const Engine::Handle<Friends::FriendService> _friendService;
    const Engine::Handle<MapService> _mapService;

    IconPool _remotePlayerIcons;
    IconPool _enemyIcons;
    IconPool _deliverySpotIcons;
    IconPool _questIcons;
    // The number of each house's plot.
    Engine::OrderedMap<EntityId, int> _houseIconsDictionary;
    Subscriptions _remotePlayerSubscriptions;
    Subscriptions _enemySubscriptions;
    Subscriptions _houseSubscriptions;
    // Subscriptions to the friendship with each house's owner.
    Subscriptions _ownerSubscriptions;
    bool _followPlayer = true;
};

}
