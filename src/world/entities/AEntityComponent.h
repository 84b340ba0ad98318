#pragma once

#include "engine/values/TypeName.h"
#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// One side of an entity's state: where it is, who sits in it, which colour it has. It belongs to the entity's
// actor, which hands it the messages for it.
class AEntityComponent : public Engine::Counted {
public:
    // The class's short name.
    std::string ToString() const { return Engine::ShortTypeName(*this); }

    // Applies a message; throws CastError for one of another class than it takes.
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

// A component that only tells what it was made with.
class NoMessageComponent : public AEntityComponent {
public:
    void Execute(const AEntityMessage&) final { throw Engine::InvalidOperationError(""); }
};

}
