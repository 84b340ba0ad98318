#pragma once

#include "engine/scene/Component.h"
#include "world/commands/AClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Base of components that offer one command where they are tapped. TBase is the component's own base.
template <class TBase = Engine::Component>
class ASingleCommandEntity : public TBase, public AClickableEntity {
public:
    // None for what is only to be looked at.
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
    // The player has done it.
    virtual void OnPerformed() = 0;

    // What the command's label says of this very thing.
    virtual MetadataList Metadata() const { return {}; }
};

}
