#pragma once

#include "player/activities/ActivityJourneyTracker.h"
#include "player/click/IWorldClick.h"
#include "player/movement/TransformBroadcast.h"
#include "player/players/APlayerController.h"
#include "player/players/LocalSlotModule.h"
#include "player/shooter/LocalShooterModule.h"
#include "world/analytics/HoldablesEvent.h"
#include "world/items/OutfitItem.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::Weapon {
class AWeapon;
}

namespace Quenlow::Zimbary::Gameplay::Player {

// The player on this device. Changes that concern others, such as seats and clothes, are only requested here
// and applied with the server's answer. His position is decided here and sent to the server.
class LocalPlayerController final : public APlayerController,
                                    public IPlayerHealthModuleDelegate,
                                    public IShooterModeDelegate {
public:
    using TransformComponent = Entities::Components::TransformComponent;
    using OutfitItem = ItemSystem::Outfit::OutfitItem;

    // Parts of his scene object.
    struct Body {
        Engine::Handle<Character::CharacterController> CharacterController;
        Engine::Handle<Engine::Transform> TextAboveHead;
        // The particle effect for hits that his clothes reduce; may be none.
        Engine::Handle<Engine::SceneNode> ArmorParent;
    };

    // Throws InvalidOperationError for an entity without an activity component.
    LocalPlayerController(UserId userId, Server::DataStructures::RoomUserId roomUserId,
        const Engine::Ref<Entities::EntityActor>& entity, Body body, PowerUp::PowerUpList powerUps,
        ShooterModuleSerializedConfig shooterConfig);

    const Engine::Handle<Character::CharacterController>& CharacterController() const {
        return _body.CharacterController;
    }

    const Engine::Ref<ActivitySystem::JourneyTracker::ActivityJourneyTracker>& ActivityTracker() const {
        return _activityTracker;
    }

    const Engine::Ref<Player::LocalShooterModule>& LocalShooterModule() const { return _localShooterModule; }

    // --- The thing in his hand: requests, applied with the server's answer ---

    using HoldableComponent = Entities::Components::HoldableComponent;
    using HoldablesEvent = Analytics::GameAnalyticsEvent::HoldablesEvent;
    using HoldableOriginType = HoldablesEvent::HoldableOriginType;
    using HoldableState = Holdables::HoldableContainerDelegate::State;

    bool IsHoldingSomething() const { return Holdable()->IsHoldingSomething(); }

    // The held thing, or none.
    Engine::Ref<HoldableComponent> HoldableInHand() const;

    // Waits until the held thing is visible and returns it if it is a weapon; none if he holds nothing or
    // something else.
    Engine::Task<Engine::Handle<Shooter::Weapon::AWeapon>> GetWeapon();

    // Requests a new thing of this item. If it can't be overridden, it stays in the hand until it is
    // destroyed by force. Returns the request's number for TakeBack.
    int Hold(int templateItemId, HoldableOriginType origin, bool canOverride);
    // Requests a thing that exists in the world.
    void Hold(const EntityId& existing, HoldableOriginType origin);

    // Takes back what a call of Hold has brought or will still bring, unless he has taken something else.
    void TakeBack(int request) { Holdable()->TakeBack(request); }

    void SetState(const HoldableState* state) { Holdable()->SetState(state); }

    void SetStateImmediate(const HoldableState* state) { Holdable()->SetStateImmediate(state); }

    void ReleaseHeldAt(const Engine::Vector3& worldPosition) { Holdable()->Release(worldPosition); }

    void DestroyHoldable(bool force) { Holdable()->DestroyHoldable(force); }

    // --- The progress bar over his head ---

    // The callback is called if he closes the bar early.
    void StartInteractionProgress(float totalTime, Engine::Callback<void()> onClose) {
        CharacterView()->StartInteractionProgress(totalTime, std::move(onClose));
    }

    void CloseProgressBar() { CharacterView()->CloseProgressBar(); }

    // --- Position ---

    // Sets the vehicle that he drives, or none. While he drives, the vehicle's position is sent instead of
    // his own.
    void Driving(
        const Engine::Ref<TransformComponent>& component, Engine::Handle<Engine::Transform> transform);

    // Moves him immediately. If he sits, he first requests to leave the seat and waits for the server's
    // answer, however long that takes.
    Engine::Task<> TeleportTo(Engine::Vector3 position, Engine::Vector3 forward);
    Engine::Task<> TeleportTo(Engine::Vector3 position, Engine::Quaternion rotation);

    // Moves him to his spawn point.
    void RespawnPlayer() override;

    void SetSpawnEntityId(EntityId spawnId) { _spawnId = std::move(spawnId); }

    // Makes him leave the seat without asking the server, for a seat that is about to be removed.
    void ForcePlayerOutOfSlot() { _slotModule->ForcePlayerOutOfSlot(); }

    // --- Clothes ---

    // Requests that the outfit replaces his clothes in the same slots.
    void OutfitSelected(const OutfitItem& item) const;

    // Whether he wears all parts of the outfit.
    bool IsPlayerUsingOutfit(const OutfitItem& item) const;

    // --- Callbacks ---

    void ApplyDamageReduction(float value) override;
    void OnPlayerHealthIsZero(const Engine::Vector3& deathSourcePosition) override;

    void OnPlayerHealthMoveFromZero() override {}

    void Dispose() override;

private:
    // The targets of the follow camera for players without a special walk.
    static constexpr Engine::Vector3 DEFAULT_TARGET_TOP_RIG_POSITION{0, 1.65f, 0};
    static constexpr Engine::Vector3 DEFAULT_TARGET_MIDDLE_RIG_POSITION{0, 1.65f, 0};
    static constexpr Engine::Vector3 DEFAULT_TARGET_BOTTOM_RIG_POSITION{0, 2.05f, 0};

    // Moves him immediately, without interpolation.
    void MoveTo(const Engine::Vector3& position, const Engine::Quaternion& rotation) const;

    // --- The thing in his hand ---

    using IWorldClickInfo = InputSystem::WorldClick::Data::IWorldClickInfo;
    using InteractionCommands = InputSystem::WorldClick::Data::InteractionCommands;

    static void LogHoldEvent(int itemId, HoldableOriginType origin);
    InteractionCommands OnSurfaceClick(const IWorldClickInfo& click);
    void Drop();

    // --- Movement ---

    void OnMovementStep(std::uint8_t sequence);
    void OnOwnTransformChanged(const Engine::Counted& source);
    void BroadcastTransform(const Engine::Counted& source);

    // --- Other ---

    void SetPlayerOnSlot(const std::optional<Seat>& seat, const Engine::Vector3& offset) override;
    void OnGestureExitState();
    std::vector<int> EquippedItems() const;
    std::vector<int> MergeItems(const OutfitItem& outfit) const;
    Engine::Task<> ReturnRentedClothes() const;
    void OnProfileOnEquippedItemsChanged(const ProfileSystem::EquippedItemList& items) override;
    void OnCustomWalkItemChanged(const Engine::Ref<CustomWalk::CustomWalkItem>& item) override;

    bool IsSeenTalking() const override { return true; }

    const Body _body;
    const Engine::Ref<Server::ServerConnection> _connection;
    const Engine::Ref<TransformComponent> _transformComponent;
    Engine::Ref<ActivitySystem::JourneyTracker::ActivityJourneyTracker> _activityTracker;
    Engine::Ref<LocalSlotModule> _slotModule;
    Engine::Ref<Player::LocalShooterModule> _localShooterModule;

    // The drop command for the latest click.
    Engine::Ref<Entities::Clickable::InteractionCommand> _dropCommand;

    MovementController::TransformBroadcast _broadcast;
    // The vehicle that he drives, or none.
    Engine::Ref<TransformComponent> _vehicleTransformComponent;
    Engine::Handle<Engine::Transform> _vehicleTransform;
    EntityId _spawnId;
};

}
