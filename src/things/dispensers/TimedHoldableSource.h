#pragma once

#include "player/players/LocalPlayerController.h"
#include "things/dispensers/ItemCommandData.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// A machine that takes its time: the player has the place at it with something in his hand, and gets the item
// that he has chosen when the time is over. Whoever leaves the place sooner, or closes the bar over his head,
// gets nothing. The place is this object's own, so what one taps on lies beside it.
class TimedHoldableSource final : public Engine::Component,
                                  public AClickableEntity,
                                  public IEntityPartController {
public:
    // In seconds.
    float _lockTime = 10;
    std::vector<Engine::Ref<Shooter::Weapon::ItemCommandData>> _commandData;
    // How one stands there.
    Engine::Handle<AnimatorExtras::AAnimationOverride> _animationData;
    // What one holds meanwhile.
    Engine::Ref<ItemSystem::Holdables::HoldableItem> _animationHoldable;
    std::string _owner;

    // None before the start, then always the same.
    std::vector<Engine::Ref<InteractionCommand>> Commands() override { return _commands; }

    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId& entity) override;

    void OnStarted() override;

private:
    using Optional = Components::SlotComponent::Optional;

    Engine::Task<> FindLocalPlayer();
    // Begins anew if the player already waits for something else.
    void HoldableSelected(int id);
    Engine::Task<> LockPlayer(int id, Engine::CancellationToken cancellation);
    void OnOccupantChanged(const Optional& occupant);
    void OnBarClosed();
    void TakePlace(bool isTaken);
    void GiveUp();

    EntityId _id;
    Engine::Handle<Player::LocalPlayerController> _localPlayer;
    std::vector<Engine::Ref<InteractionCommand>> _commands;
    // Of the item that is being made.
    Engine::CancellationSource _cancellationSource;
    // Whether the local player has the place, and has not given it back.
    bool _isInPlace = false;
};

}
