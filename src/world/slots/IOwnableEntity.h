#pragma once

#include <string>

namespace Quenlow::Zimbary::Gameplay::Entities {

// A part of a house or vehicle that is an entity of its own, as a seat or a switch. The owner first tells it
// whose it is, then lets it register.
class IOwnableEntity {
public:
    virtual ~IOwnableEntity() = default;
    // The owner's entity id, or an empty text.
    virtual const std::string& Owner() const = 0;
    virtual void SetOwner(std::string owner) = 0;
    // Makes it an entity whose id begins with this one, so that it is the same for everybody.
    virtual void RegisterEntity(const std::string& id) = 0;
};

}
