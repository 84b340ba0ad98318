#pragma once

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/TransformMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Where an entity is, as the server knows it. While it is locked, because the entity is attached to
// something, changes wait; the last unlock applies them together.
class TransformComponent final : public AEntityComponentOf<Messages::TransformMessage> {
public:
    // What changes; the rest stays.
    struct Batch {
        std::optional<Engine::Vector3> Position = {};
        std::optional<Engine::Vector3> RotationEuler = {};
        std::optional<std::uint8_t> Sequence = {};
        std::optional<bool> IsInitial = {};
    };

    // Holds changes back for as long as it exists.
    class [[nodiscard]] LockHandle {
    public:
        LockHandle() = default;
        LockHandle(LockHandle&&) noexcept = default;

        LockHandle& operator=(LockHandle&& other) noexcept {
            std::swap(_transform, other._transform);
            return *this;
        }

        ~LockHandle() {
            // No failure of a listener may leave a destructor.
            if (_transform)
                Engine::Log::Guard([this] { _transform->Unlock(); });
        }

    private:
        friend class TransformComponent;

        explicit LockHandle(TransformComponent& transform)
            : _transform(&transform) {}

        Engine::Ref<TransformComponent> _transform;
    };

    // In the world.
    const Engine::Vector3& Position() const { return _position; }

    const Engine::Vector3& RotationEuler() const { return _rotationEuler; }

    std::uint8_t Sequence() const { return _sequence; }

    // The source is told to whoever listens: it knows its own changes by it.
    void Apply(const Engine::Counted& source, const Batch& batch);

    LockHandle Lock();

    // Only the yaw comes from the server.
    void Execute(const Messages::TransformMessage& message) override;

    // The component itself is the source of what the last unlock has changed.
    Engine::EventPort<void(const Engine::Counted& source)>& AnythingChanged() { return _anythingChanged; }

    // In place of the other event, for where the entity stood when the player came.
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
