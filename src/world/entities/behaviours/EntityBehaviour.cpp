#include "world/entities/behaviours/EntityBehaviour.h"

#include "engine/values/Random.h"
#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/ViewComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

void CollectPartsOf(
    const SceneNode& node, const EntityBehaviour& owner, std::vector<Handle<IEntityPartController>>& parts) {
    const Handle<EntityBehaviour> other = node.Get<EntityBehaviour>();
    if (other && other.Get() != &owner)
        return;
    for (const auto& part : node.GetAll<IEntityPartController>())
        parts.push_back(part);
    for (const Handle<SceneNode>& child : node.Children())
        CollectPartsOf(*child, owner, parts);
}

}

Task<EntityBehaviour::Instance> EntityBehaviour::Instantiate(EntityId id, Components extra) const {
    // The copy gets its id before it starts, so it does not register itself.
    return Copy(*this).Register(std::move(id), std::move(extra));
}

Task<EntityBehaviour::Instance> EntityBehaviour::Register(EntityId id, Components extra) {
    if (!_initialized)
        _id = id.ToString();
    const Ref<EntityActor> actor = co_await RegisterParts(std::move(extra));
    co_return Instance{actor, this};
}

Task<Ref<EntityActor>> EntityBehaviour::CreateOn(EntityId id, Handle<SceneNode> root, Components extra) {
    auto& behaviour = root->Add<EntityBehaviour>();
    behaviour._id = id.ToString();
    return behaviour.RegisterParts(std::move(extra));
}

void EntityBehaviour::RegenerateIdentifier() {
    _id = NewGuid();
}

std::vector<Ref<AEntityComponent>> EntityBehaviour::Construct(const EntityId&) {
    return {Make<Entities::Components::ViewComponent>(Handle(Node()))};
}

void EntityBehaviour::CollectParts() {
    _parts.clear();
    CollectPartsOf(Node(), *this, _parts);
}

void EntityBehaviour::OnStarted() {
    if (_initialized || _manualRegister)
        return;
    if (_id.empty())
        RegenerateIdentifier();
    if (const SceneNode* parent = Node().Parent()) {
        if (const Handle<EntityBehaviour> outer = parent->GetInParents<EntityBehaviour>())
            AddPrefixToId(outer->_id + "_");
    }
    RegisterParts({}).Forget();
}

// Returns one component of each class. Components of parts take precedence over extra ones.
EntityBehaviour::Components EntityBehaviour::ConstructComponents(const Components& extra) const {
    Components components;
    const auto add = [&](const Components& added) {
        for (const Ref<AEntityComponent>& component : added) {
            const auto isSameClass = [&](const Ref<AEntityComponent>& other) {
                const AEntityComponent &a = *component, &b = *other;
                return typeid(a) == typeid(b);
            };
            if (std::ranges::none_of(components, isSameClass))
                components.push_back(component);
        }
    };
    for (const Handle<IEntityPartController>& part : _parts)
        add(part->Construct(Id()));
    add(extra);
    return components;
}

Task<Ref<EntityActor>> EntityBehaviour::RegisterParts(Components extra) {
    if (std::exchange(_initialized, true))
        co_return nullptr;
    _entitySystem = ServiceLocator::Get<EntitySystem>();
    _actor = _entitySystem->RegisterEntity(Id(), ConstructComponents(extra));
    const Ref<EntityActor> actor = _actor;
    actor->Removed().Subscribe(this, [this] {
        if (!IsDestroyed())
            Destroy(Node());
    });
    actor->SetPaused(true);
    for (const Handle<IEntityPartController>& part : _parts)
        part->Initialize(*actor);
    co_await _entitySystem->WaitUntilReady();
    actor->SetPaused(false);
    // The entity may have been removed during the wait, or by a message that has been waiting.
    if (_entitySystem->TryGet(actor->Id()) != actor)
        co_return nullptr;
    actor->Initialized = true;
    _connectionId = _entitySystem->Connection();
    co_return actor;
}

void EntityBehaviour::OnDestroyed() {
    if (!_actor)
        return;
    // Objects of an earlier connection do not remove the entity, since the current connection may use its id
    // again.
    const std::optional<int> current = _entitySystem->Connection();
    if (!current || _connectionId == current)
        _entitySystem->RemoveEntity(_actor);
}

}
