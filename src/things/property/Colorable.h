#pragma once

#include "world/entities/AColorableView.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Shows the colour of its entity. When the entity loses its colour, the last one stays visible.
class Colorable final : public Engine::Component, public IEntityPartController {
public:
    Engine::Handle<AColorableView> _colorableView;

    void Initialize(EntityActor& actor) override {
        actor.GetComponent<Components::EntityColorComponent>()->ColorChanged().Subscribe(
            this, &Colorable::OnColorChanged);
    }

private:
    void OnColorChanged(const Components::EntityColorComponent::OptionalColor& color) {
        if (color)
            _colorableView->SetColor(*color);
    }
};

}
