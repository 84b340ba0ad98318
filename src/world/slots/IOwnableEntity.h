#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Entities {

// A part of a house or vehicle that is an entity of its own, such as a seat or a switch. The house or vehicle
// first calls SetOwner, then RegisterEntity.
class IOwnableEntity {
public:
    virtual ~IOwnableEntity() = default;
    // The owner's entity id, or an empty text.
    virtual const std::string& Owner() const = 0;
    virtual void SetOwner(std::string owner) = 0;
    // Registers the part as an entity whose id begins with this one, so that it is the same for all players.
    virtual void RegisterEntity(const std::string& id) = 0;
};

}
