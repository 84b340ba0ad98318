#include "world/entities/AEntityMessage.h"

#include "engine/core/Log.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

AEntityMessage::AEntityMessage(EntityId subject)
    : _subject(std::move(subject))
    , _sourceStackTrace(EntitySystem::Logger().Settings().StoreTraces ? Engine::CallTrace() : "") {}

}
