#pragma once

#include "engine/values/TypeName.h"
#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// One part of an entity's state, such as its position, its occupant or its colour. It belongs to the entity's
// actor, which passes it the messages for it.
class AEntityComponent : public Engine::Counted {
public:
    // The class's short name.
    std::string ToString() const { return Engine::ShortTypeName(*this); }

    // Applies a message. Throws CastError if the component does not take messages of this class.
    virtual void Execute(const AEntityMessage& message) = 0;
};

template <class T>
class ITypedEntityComponent {
public:
    virtual ~ITypedEntityComponent() = default;
    virtual void Execute(const T& message) = 0;
};

// A component that takes messages of one class.
template <class T>
class AEntityComponentOf : public AEntityComponent, public ITypedEntityComponent<T> {
public:
    void Execute(const AEntityMessage& message) final {
        const auto* own = dynamic_cast<const T*>(&message);
        if (!own)
            throw Engine::CastError("The component takes no " + Engine::FullTypeName(message) + ".");
        Execute(*own);
    }

    void Execute(const T& message) override = 0;
};

// A component whose state is set when it is created. It takes no messages.
class NoMessageComponent : public AEntityComponent {
public:
    void Execute(const AEntityMessage&) final { throw Engine::InvalidOperationError(""); }
};

}
