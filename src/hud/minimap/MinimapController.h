#pragma once

#include "foundation/callbacks/CompositeDisposable.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "social/friends/FriendService.h"
#include "things/houses/HouseService.h"
#include "world/entities/components/EnemyStatusComponent.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

class MinimapView;

// Brings what MapService knows onto a map: gives each entity an icon, and moves those that move. Who finds no
// free icon gets none later either.
class MinimapController final : public Engine::Counted, public Engine::IDisposable {
public:
    using LocalPlayerController = Player::LocalPlayerController;

    MinimapController(MinimapView& view, std::vector<Engine::Vector2> worldCorners,
        Engine::Ref<LocalPlayerController> localPlayerController);

    // The map moves so that the local player stays in its middle, as it does at first.
    void EnableFollowPlayer();

    // It stays where it is.
    void DisableFollowPlayer() { _followPlayer = false; }

    void Dispose() override;

private:
    using EntityId = Entities::EntityId;
    using EntityActor = Entities::EntityActor;
    using ActorRef = Engine::Ref<EntityActor>;
    using Subscription = Engine::Ref<Engine::IDisposable>;

    // The icons of one kind: who has which, and which are free.
    struct IconPool {
        // The last one is the next to be taken.
        std::vector<int> Available;
        Engine::OrderedMap<EntityId, int> Taken;

        explicit IconPool(int size);

        // The entity's icon, which it may have already; or none.
        std::optional<int> Take(const EntityId& id);
        // The icon that it had, or none.
        std::optional<int> GiveBack(const EntityId& id);
    };

    // What an entity's icon follows.
    using Subscriptions = Engine::OrderedMap<EntityId, Utils::CompositeDisposable>;

    void FollowMapService();
    // Ends what was followed for this entity, and begins anew.
    static Utils::CompositeDisposable& Renew(Subscriptions& subscriptions, const EntityId& id);
    static void End(Subscriptions& subscriptions, const EntityId& id);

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

    void PutHouse(const EntityId& house, const std::optional<EntityId>& plot);
    // Hides the icon of the plot on which it stood, unless another house stands there by now.
    void LeavePlot(const EntityId& house);
    void ColorHouse(const EntityId& house, const EntityId& owner);
    // Colours an icon by how the local player stands to somebody, now and from then on.
    Subscription FollowFriendship(
        const Player::APlayerController::UserId& user, std::function<void(const Engine::Color&)> paint);

    void Update();
    Engine::Vector2 GetRelativePosition(const Engine::Vector3& position) const;
    Engine::Vector2 PlaceOf(const EntityActor& actor) const;
    Engine::Vector2 PlaceOfLocalPlayer() const;

    const Engine::Handle<MinimapView> _view;
    const std::vector<Engine::Vector2> _worldCorners;
    Engine::Ref<LocalPlayerController> _localPlayerController;
    // Each may be missing.
    const Engine::Handle<Player::PlayerService> _playerService;
    const Engine::Handle<House::HouseService> _houseService;
    const Engine::Handle<Friends::FriendService> _friendService;
    const Engine::Handle<MapService> _mapService;

    IconPool _remotePlayerIcons;
    IconPool _enemyIcons;
    IconPool _deliverySpotIcons;
    IconPool _questIcons;
    // The numbers of the plots.
    Engine::OrderedMap<EntityId, int> _houseIconsDictionary;
    Subscriptions _remotePlayerSubscriptions;
    Subscriptions _enemySubscriptions;
    Subscriptions _houseSubscriptions;
    // How the owners of the houses are known.
    Subscriptions _ownerSubscriptions;
    bool _followPlayer = true;
};

}
