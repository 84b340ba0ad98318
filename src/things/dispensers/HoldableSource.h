#pragma once

#include "world/commands/ASingleCommandEntity.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Gives one thing to whoever taps it, again and again.
class HoldableSource final : public ASingleCommandEntity<> {
public:
    Engine::Ref<ItemSystem::Holdables::HoldableItem> _toGive;

    // It gives from the moment it is there.
    void OnCreated() override { ASingleCommandEntity::OnStarted(); }

    void OnStarted() override {}

private:
    void OnPerformed() override;
    MetadataList Metadata() const override;
};

}
