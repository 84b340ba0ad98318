#include "world/commands/InteractionCommand.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

using namespace Engine;

int InteractionCommand::SortOrder() const {
    return _source->SortOrder();
}

InteractionType InteractionCommand::Type() const {
    return _source->Type();
}

FilterStatus InteractionCommand::GetStatus(const IWorldClickInfo& click) const {
    const auto guard = Thing ? Thing->GetInParents<ICommandGuard>() : nullptr;
    const FilterStatus access = guard ? guard->GetStatus(*Thing) : FilterStatus::Valid();
    return access.IsValid() ? _source->GetStatus(click, _metadata) : access;
}

std::string InteractionCommand::GetLocalizedLabel() const {
    return _source->GetLocalizedLabel(AMetadata::LocalizationParameters::GetOrDefault(_metadata));
}

Color InteractionCommand::GetButtonBgColor() const {
    return GetMetadata<AMetadata::ColorParameter>() ? AMetadata::ColorParameter::GetOrDefault(_metadata)
                                                    : _source->GetColor();
}

void InteractionCommand::Perform(const IWorldClickInfo& click) {
    const FilterStatus status = GetStatus(click);
    if (!status.IsValid())
        Log::Warning(Format("Attempted to perform {0}, but it was invalid: {1}", GetLocalizedLabel(),
            status.LocalizedReasonKey().Localize()));
    else if (!Blocked)
        _performed.Raise();
}

Ref<InteractionCommand> SerializedInteractionCommand::GetForComponent(
    const Component& owner, const RayCastCollisionData& collisionData, const MetadataList& metadata) {
    if (owner.IsDestroyed())
        throw MissingReferenceError("What has been destroyed offers no commands.");
    Owned& owned = _commandsForObjects[owner.Id()];
    if (!owned.Command) {
        owned.Command =
            Make<InteractionCommand>(Ref<const SerializedInteractionCommand>(this), _interactionDistance);
        owned.OwnerDestroyed =
            owner.LifeToken().Register({this, [this, id = owner.Id()] { _commandsForObjects.erase(id); }});
    }
    const Ref<InteractionCommand> command = owned.Command;
    command->_metadata.Clear();
    command->_metadata.AddRange(_metadata);
    command->_metadata.AddRange(metadata);
    command->CurrentCollisionData = collisionData;
    return command;
}

}
