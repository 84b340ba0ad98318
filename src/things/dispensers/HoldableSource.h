#pragma once

#include "world/commands/ASingleCommandEntity.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Puts its item into the hand of each player who taps it.
class HoldableSource final : public ASingleCommandEntity<> {
public:
    Engine::Ref<ItemSystem::Holdables::HoldableItem> _toGive;

    // The command is offered as soon as the object is created.
    void OnCreated() override { ASingleCommandEntity::OnStarted(); }

    void OnStarted() override {}

private:
    void OnPerformed() override;
    MetadataList Metadata() const override;
};

}
