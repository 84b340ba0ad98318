#include "player/click/ComponentFetcher.h"

#include "engine/physics/Collider.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick {

using Entities::Clickable::IClickableEntity;

Data::InteractionCommands FetchCommands(const Data::IWorldClickInfo& click) {
    std::vector<Engine::Handle<IClickableEntity>> entities;
    for (const Data::RayCastCollisionData& target : click.Targets()) {
        for (const auto& entity : target.CollidedTo->GetAll<IClickableEntity>()) {
            // An entity that several targets lead to gets the data of the last one.
            entity->SetCurrentCollisionData(target);
            if (std::ranges::find(entities, entity) == entities.end())
                entities.push_back(entity);
        }
    }
    Data::InteractionCommands commands;
    for (const auto& entity : entities) {
        for (const auto& command : entity->Commands()) {
            command->CurrentCollisionData = entity->CurrentCollisionData();
            command->Thing = entity->CurrentCollisionData().CollidedTo;
            if (std::ranges::find(commands, command) == commands.end())
                commands.push_back(command);
        }
    }
    return commands;
}

}
