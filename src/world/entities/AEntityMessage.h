#pragma once

#include "world/entities/ComponentType.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// A change of one entity, for one of its components. See EntityMessageDispatcher.
class AEntityMessage : public Engine::Counted {
public:
    const EntityId& Subject() const { return _subject; }

    // The call stack that created the message; empty unless the settings request it.
    const std::string& SourceStackTrace() const { return _sourceStackTrace; }

    // The type of the component that receives the message.
    virtual ComponentType GetComponentType() const = 0;

protected:
    explicit AEntityMessage(EntityId subject);

private:
    const EntityId _subject;
    const std::string _sourceStackTrace;
};

}
