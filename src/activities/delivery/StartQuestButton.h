/*
 * Turns the tap command into a plain event. A tap passes from the command to ButtonClicked, from
 * there to DeliveryStart and on to DeliveryActivity.
 */
#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

// The button that the player taps to ask for a round.
class StartQuestButton final : public Engine::Component, public Entities::Clickable::AClickableEntity {
public:
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _startCommand;

    Engine::EventPort<void()>& ButtonClicked() { return _buttonClicked; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override {
        return {_startCommand->GetForComponent(*this, CurrentCollisionData())};
    }

    void OnCreated() override {
        // Relies on GetForComponent returning the same command in later calls to Commands(), as
        // only this one is subscribed to.
        Commands().front()->Performed().Subscribe(this, [this] { _buttonClicked.Raise(); });
    }

private:
    Engine::Event<void()> _buttonClicked;
};

}
