#pragma once

#include "foundation/services/ServiceLocator.h"
#include "session/features/Feature.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// A feature that passes events of the server on to entities as messages.
class EntityDispatchingFeature : public Feature {
protected:
    explicit EntityDispatchingFeature(Engine::Ref<IServer> server)
        : Feature(std::move(server)) {}

    // Ignores messages while the player is between two rooms.
    template <class T, class M>
    void OnRoom(std::string_view key, void (T::*handler)(const M&)) {
        Feature::OnRoom(key, handler, [entities = _entitySystem] { return entities->IsBetweenRooms(); });
    }

    template <class T, class... Arguments>
    void Dispatch(Arguments&&... arguments) const {
        _entitySystem->Dispatcher().Dispatch(Engine::Make<T>(std::forward<Arguments>(arguments)...));
    }

    const Engine::Ref<Entities::EntitySystem> _entitySystem =
        Utils::ServiceLocator::Get<Entities::EntitySystem>();
};

}
