#pragma once

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/TransformMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The position and rotation of an entity, as the server knows them. The component is locked while the entity
// is attached to something. Changes are collected then, and the last unlock applies them together.
class TransformComponent final : public AEntityComponentOf<Messages::TransformMessage> {
public:
    // The values that change. The others stay.
    struct Batch {
        std::optional<Engine::Vector3> Position = {};
        std::optional<Engine::Vector3> RotationEuler = {};
        std::optional<std::uint8_t> Sequence = {};
        std::optional<bool> IsInitial = {};
    };

    // Locks the component for as long as it exists.
    class [[nodiscard]] LockHandle {
    public:
        LockHandle() = default;
        LockHandle(LockHandle&&) noexcept = default;

        LockHandle& operator=(LockHandle&& other) noexcept {
            std::swap(_transform, other._transform);
            return *this;
        }

        ~LockHandle() {
            // A destructor must not throw, so the failure of a subscriber is logged.
            if (_transform)
                Engine::Log::Guard([this] { _transform->Unlock(); });
        }

    private:
        friend class TransformComponent;

        explicit LockHandle(TransformComponent& transform)
            : _transform(&transform) {}

        Engine::Ref<TransformComponent> _transform;
    };

    // The position in world space.
    const Engine::Vector3& Position() const { return _position; }

    // The rotation in world space, as Euler angles in degrees.
    const Engine::Vector3& RotationEuler() const { return _rotationEuler; }

    std::uint8_t Sequence() const { return _sequence; }

    // The events pass the source on, by which subscribers recognize their own changes.
    void Apply(const Engine::Counted& source, const Batch& batch);

    LockHandle Lock();

    // Of the rotation, a message changes only the yaw.
    void Execute(const Messages::TransformMessage& message) override;

    // Raised after a change. The last unlock raises it even if nothing has changed, with this component as
    // the source.
    Engine::EventPort<void(const Engine::Counted& source)>& AnythingChanged() { return _anythingChanged; }

    // Raised instead of AnythingChanged for the state that the entity had when the player joined.
    Engine::EventPort<void(const Engine::Counted& source)>& InitialState() { return _initialState; }

private:
    void Unlock();
    void Write(const Batch& batch);

    Engine::Event<void(const Engine::Counted&)> _anythingChanged;
    Engine::Event<void(const Engine::Counted&)> _initialState;
    Engine::Vector3 _position;
    Engine::Vector3 _rotationEuler;
    std::uint8_t _sequence = 0;
    int _lockCount = 0;
    std::vector<Batch> _pendingChanges;
};

}
