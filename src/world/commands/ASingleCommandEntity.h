#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Base of components that offer one command when they are clicked. TBase is the component's own base.
template <class TBase = Engine::Component>
class ASingleCommandEntity : public TBase, public AClickableEntity {
public:
    // May be none: then the component offers no command.
    Engine::Ref<SerializedInteractionCommand> _command;

    std::vector<Engine::Ref<InteractionCommand>> Commands() override {
        if (!_command)
            return {};
        return {_command->GetForComponent(*this, CurrentCollisionData(), Metadata())};
    }

    void OnStarted() override {
        if (_command)
            _command->GetForComponent(*this, CurrentCollisionData())
                ->Performed()
                .Subscribe(this, &ASingleCommandEntity::OnPerformed);
    }

protected:
    // Called when the player has performed the command.
    virtual void OnPerformed() = 0;

    // Metadata of this component, in addition to the command's own.
    virtual MetadataList Metadata() const { return {}; }
};

}
