#pragma once

#include "player/players/LocalPlayerController.h"
#include "things/dispensers/ItemCommandData.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// A machine that takes time to make an item. Meanwhile the player occupies the slot in front of it with a
// placeholder in his hand. If he leaves the slot or closes the progress bar, he gets nothing. The slot is at
// this object's own position, so the machine that is tapped lies beside it.
class TimedHoldableSource final : public Engine::Component,
                                  public AClickableEntity,
                                  public IEntityPartController {
public:
    // In seconds.
    float _lockTime = 10;
    std::vector<Engine::Ref<Shooter::Weapon::ItemCommandData>> _commandData;
    // The player's pose while he waits.
    Engine::Handle<AnimatorExtras::AAnimationOverride> _animationData;
    // The placeholder in the player's hand while he waits.
    Engine::Ref<ItemSystem::Holdables::HoldableItem> _animationHoldable;
    std::string _owner;

    // Empty before OnStarted, constant afterwards.
    std::vector<Engine::Ref<InteractionCommand>> Commands() override { return _commands; }

    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId& entity) override;

    void OnStarted() override;

private:
    using Optional = Components::SlotComponent::Optional;

    Engine::Task<> FindLocalPlayer();
    // Starts over if the player already waits for another item.
    void HoldableSelected(int id);
    Engine::Task<> LockPlayer(int id, Engine::CancellationToken cancellation);
    // Removes placeholders that lie somewhere after they have left the player's hand.
    Engine::Task<> ClearAwayPlaceholders(Engine::CancellationToken playerRemoved);
    void OnOccupantChanged(const Optional& occupant);
    void OnBarClosed();
    void SendSlotUpdate(bool isTaken);
    void CancelItem();

    EntityId _id;
    Engine::Ref<Components::SlotComponent> _slot;
    Engine::Handle<Player::LocalPlayerController> _localPlayer;
    std::vector<Engine::Ref<InteractionCommand>> _commands;
    // Cancels the item that is being made.
    Engine::CancellationSource _cancellationSource;
    // The number of the request for the placeholder.
    int _placeholder = 0;
    // Whether the local player occupies the slot, or has asked for it while it was free.
    bool _isInSlot = false;
    // Whether this machine has asked the server to free the slot, and still waits for the answer.
    bool _isReleased = false;
};

}
