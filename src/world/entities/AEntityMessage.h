#pragma once

#include "world/entities/ComponentType.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// News about one entity, for one of its components. See EntityMessageDispatcher.
class AEntityMessage : public Engine::Counted {
public:
    const EntityId& Subject() const { return _subject; }

    // The calls that led to the message; empty unless the settings ask for them.
    const std::string& SourceStackTrace() const { return _sourceStackTrace; }

    // The component that it is for.
    virtual ComponentType GetComponentType() const = 0;

protected:
    explicit AEntityMessage(EntityId subject);

private:
    const EntityId _subject;
    const std::string _sourceStackTrace;
};

}
