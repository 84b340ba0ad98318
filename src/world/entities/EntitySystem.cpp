#include "world/entities/EntitySystem.h"

#include "engine/tasks/Waits.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

using namespace Engine;

namespace {

// The shared logger of the running game.
struct SharedLogger {
    const EntitySystemLogger Logger{Configuration::Settings::Get<EntitySystemSettings>()};
};

std::string NamesOf(const EntitySystem::Components& components) {
    std::string names;
    for (const Ref<AEntityComponent>& component : components)
        names += (names.empty() ? "" : ", ") + component->ToString();
    return names;
}

}

EntitySystem::EntitySystem()
    : _dispatcher(_actors, [this](const EntityId& id) { return RegisterEntity(id); }) {}

const EntitySystemLogger& EntitySystem::Logger() {
    return Part<SharedLogger>().Logger;
}

Ref<EntityActor> EntitySystem::TryGet(const EntityId& id) const {
    const Ref<EntityActor>* actor = _actors.Find(id);
    return actor ? *actor : nullptr;
}

Ref<EntityActor> EntitySystem::RegisterEntity(
    const EntityId& id, const std::optional<Components>& components) {
    Ref<EntityActor> actor = TryGet(id);
    if (!actor) {
        actor = Make<EntityActor>(id);
        _actors.Add(id, actor);
        actor->Start().Forget();
        _entityAddedPending.Raise(actor);
    }
    if (!components) {
        if (actor->_components.empty())
            Logger().LogFormat(LogLevel::Info, id, "Created with no components", nullptr);
    } else if (!components->empty()) {
        actor->_components.insert(actor->_components.end(), components->begin(), components->end());
        if (Logger().IsWanted(LogLevel::Info, nullptr))
            Logger().LogFormat(
                LogLevel::Info, id, "Created with components {0}", nullptr, NamesOf(*components));
        _entityReady.Raise(actor);
        if (const auto waiting = _waiting.extract(id))
            waiting.mapped().TrySetResult(actor);
    }
    actor->SetPaused(_dispatcher.IsPaused());
    return actor;
}

void EntitySystem::RemoveEntity(const EntityId& id) {
    const Ref<EntityActor> actor = TryGet(id);
    if (!actor)
        return;
    _actors.Remove(id);
    actor->Dispose();
    Logger().LogFormat(LogLevel::Info, actor->Id(), "Removed from system", nullptr);
}

void EntitySystem::RemoveEntity(const Ref<EntityActor>& actor) {
    if (TryGet(actor->Id()) == actor)
        RemoveEntity(actor->Id());
}

void EntitySystem::RemoveAllEntities() {
    for (const Ref<EntityActor>& actor : _actors.Values())
        RemoveEntity(actor);
}

Task<> EntitySystem::WaitUntilReady() {
    // The condition holds the system, since callers may wait for longer than it is used.
    return WaitUntilTask([self = Ref(this)] { return !self->_dispatcher.IsPaused(); });
}

Task<Ref<EntityActor>> EntitySystem::WaitForComponents(const EntityId& entity) {
    const Ref<EntityActor> known = TryGet(entity);
    if (known && !known->Components().empty())
        return CompletedTask(known);
    return _waiting[entity].Task();
}

void EntitySystem::Dispose() {
    for (const Ref<EntityActor>& actor : _actors.Values())
        actor->Dispose();
    _actors.Clear();
    _waiting.clear();
}

}
