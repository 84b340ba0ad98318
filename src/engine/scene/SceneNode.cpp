/*
 * Keeps the tree of nodes and passes its changes on to their components. Parents own their
 * children and scenes own their roots; a node below a parent has no _scene of its own, so SceneOf
 * asks the root. Changes of activity or place reach SwitchComponents, which turns components off,
 * creates them and turns them on, but not while the node is asleep, as in a template or a scene
 * being built. Callbacks may change the tree at nearly every step, so the methods walk copies,
 * test flags again before each call and hold references to what they use.
 */
#include "engine/scene/SceneNode.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoop.h"

namespace Engine {

// The transform is the first component from the start. Attach relies on this when it replaces
// _components.front().
SceneNode::SceneNode() {
    Ref<Engine::Transform> transform = Make<Engine::Transform>();
    _transform = transform.Get();
    _transform->_node = this;
    _components.push_back(std::move(transform));
}

SceneNode::~SceneNode() = default;

Ref<SceneNode> SceneNode::New(std::string name) {
    auto* node = new SceneNode;
    node->SetName(std::move(name));
    return Ref<SceneNode>::Adopt(node, &node->LifetimeOf());
}

// OnDestroyRequested collects the nodes and components of the tree once, so anything added after
// that would be left out of the destruction.
void SceneNode::ThrowIfBeingDestroyed() const {
    if (_isBeingDestroyed)
        throw InvalidOperationError("The object '" + Name() + "' is being destroyed.");
}

SceneNode& SceneNode::AddChild(std::string name) {
    ThrowIfBeingDestroyed();
    const Ref<SceneNode> child = New(std::move(name));
    // Layer, parent and transform link are set before the child can wake, so that callbacks find
    // it in its place.
    child->_layer = _layer;
    child->_parent = this;
    child->_transform->LinkTo(_transform);
    _children.push_back(child);
    MarkTreeChanged();
    if (!_isAsleep)
        child->Wake();
    return *child;
}

Scene* SceneNode::SceneOf() const {
    return const_cast<SceneNode*>(this)->Root()._scene;
}

bool SceneNode::IsActive() const {
    for (const SceneNode* node = this; node; node = node->_parent) {
        if (!node->_isActive)
            return false;
    }
    return true;
}

// Below an inactive ancestor, setting this to true changes only the flag: IsActive asks the whole
// chain, so no component turns on until the ancestor is active too.
void SceneNode::SetActive(bool isActive) {
    if (_isActive == isActive)
        return;
    _isActive = isActive;
    UpdateActivity();
}

// Children keep their own layers. While the node is asleep, the number changes without a callback.
void SceneNode::SetLayer(int layer) {
    if (layer < 0 || layer > 31)
        throw ArgumentOutOfRangeError("layer");
    if (std::exchange(_layer, layer) != layer && !_isAsleep)
        NotifyComponents(&Component::OnLayerChanged);
}

SceneNode& SceneNode::Root() {
    SceneNode* node = this;
    while (node->_parent)
        node = node->_parent;
    return *node;
}

void SceneNode::SetParent(SceneNode* parent, OnReparent place) {
    // A null parent means no change only for a node that is a scene's root already. The root of a
    // template has neither parent nor scene, so it goes on and is placed in the active scene.
    if ((parent == _parent && (parent || _scene)) || _isBeingDestroyed)
        return;
    if (parent)
        parent->ThrowIfBeingDestroyed();
    // Without this check the chain of parents could become a ring, and loops such as the one in
    // Root would not end.
    if (parent && (parent == this || parent->IsBelow(*this)))
        throw InvalidOperationError("An object cannot be moved below itself.");
    if (parent && parent->_isAsleep && !_isAsleep)
        throw InvalidOperationError("An object that is awake cannot be moved into a template.");
    // The world values are read before Detach, which unlinks the transform from the old parent.
    const Vector3 position = _transform->Position();
    const Quaternion rotation = _transform->Rotation();
    const Vector3 scale = _transform->WorldScale();

    // This too must come before Detach, which clears _scene. A node that loses its parent stays in
    // the scene it was in; one from a template has none and goes to the active scene.
    Scene* const scene = SceneOf();
    const Ref<SceneNode> self = Detach();
    if (parent) {
        PutBelow(*parent);
    } else {
        _scene = scene ? scene : &Part<Scenes>().Active();
        _scene->_roots.push_back(self);
        _transform->OnPlaced();
    }
    if (place == OnReparent::KeepWorldPlace) {
        _transform->SetPlacement(position, rotation);
        const Vector3 outer = parent ? parent->_transform->WorldScale() : Vector3(1);
        const Vector3 old = _transform->LocalScale();
        // A mirrored object stays mirrored.
        const auto scaled = [&](int axis) {
            // The size comes from the quotient and the sign from the old local scale. A world
            // scale of 6 below a parent of scale 2 gives 3, or -3 if the local scale was negative.
            // A parent scale of 0 cannot be divided by, so the size becomes 1.
            return std::copysign(outer[axis] == 0 ? 1 : scale[axis] / outer[axis], old[axis]);
        };
        _transform->SetLocalScale({scaled(0), scaled(1), scaled(2)});
    }
    // A sleeping node wakes if its new surroundings are awake. In a scene that is being built it
    // sleeps on until Build wakes all nodes. A node that is awake already may have moved below an
    // inactive parent or out from under one, so its activity is worked out again.
    if (_isAsleep && !(parent ? parent->_isAsleep : _scene->_isBeingBuilt))
        Wake();
    else
        UpdateActivity();
    NotifyTree(&Component::OnParentChanged);
}

// The node must be detached first, since its entry in an old list is not removed here.
void SceneNode::PutBelow(SceneNode& parent) {
    _parent = &parent;
    _transform->LinkTo(parent._transform);
    parent._children.emplace_back(this);
    parent.MarkTreeChanged();
    _transform->OnPlaced();
}

bool SceneNode::IsBelow(const SceneNode& ancestor) const {
    for (const SceneNode* node = _parent; node; node = node->_parent) {
        if (node == &ancestor)
            return true;
    }
    return false;
}

SceneNode& SceneNode::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw ArgumentOutOfRangeError("index");
    return *_children[static_cast<std::size_t>(index)];
}

std::vector<Handle<SceneNode>> SceneNode::Children() const {
    return {_children.begin(), _children.end()};
}

std::vector<Ref<SceneNode>>& SceneNode::Siblings() {
    if (!_parent && !_scene)
        throw InvalidOperationError("The root of a template has no siblings.");
    return _parent ? _parent->_children : _scene->_roots;
}

int SceneNode::SiblingIndex() const {
    const auto& siblings = const_cast<SceneNode*>(this)->Siblings();
    const auto place = std::ranges::find(siblings, this, &Ref<SceneNode>::Get);
    return static_cast<int>(place - siblings.begin());
}

void SceneNode::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    // The nodes between the two places move by one. In A, B, C, D, moving A to index 2 gives B, C,
    // A, D, and moving D to index 1 gives A, D, B, C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (_parent)
        _parent->_transform->OnChildrenChanged();
}

// Direct children come first, then the whole tree below each child in turn. A deep match below the
// first child therefore wins over a nearer one below the second.
Handle<SceneNode> SceneNode::FindDescendant(std::string_view name) const {
    for (const Ref<SceneNode>& child : _children) {
        if (child->Name() == name)
            return child;
    }
    for (const Ref<SceneNode>& child : _children) {
        if (auto found = child->FindDescendant(name))
            return found;
    }
    return nullptr;
}

Handle<SceneNode> SceneNode::FindPath(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const Ref<SceneNode>& child : _children) {
        if (child->Name() != name)
            continue;
        if (slash == std::string_view::npos)
            return child;
        // Several children may share a name. If the rest of the path is not found below this one,
        // the loop goes on to the next: "Arm/Hand" finds a Hand below the second Arm if the first
        // has none.
        if (auto found = child->FindPath(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

void SceneNode::SendMessage(std::string_view method, const std::string& text) {
    // The index advances only if the same component is still in its slot. With A, B and C, if B
    // removes itself or A during its call, index 1 then holds C, which is called next.
    for (std::size_t i = 0; i < _components.size();) {
        Component* const component = _components[i].Get();
        Log::Guard([&] { component->OnMessage(method, text); }, component);
        // The callback may have removed this component, or one before it.
        if (i < _components.size() && _components[i].Get() == component)
            ++i;
    }
}

void SceneNode::Attach(Ref<Component> component) {
    ThrowIfBeingDestroyed();
    component->_node = this;
    _hasWillRender |= (component->_callbacks & Component::WillRender) != 0;
    if (auto* transform = dynamic_cast<Engine::Transform*>(component.Get())) {
        // A special kind of transform takes the place of the plain one.
        transform->Replace(*_transform);
        // Replace has run by now, while the old transform was still valid. From here on handles to
        // the old one read as none, but its memory stays until the frame ends.
        _transform->MarkDestroyed();
        Part<SceneLoop>().KeepUntilFrameEnds(std::exchange(_components.front(), component));
        _transform = transform;
        transform->OnPlaced();
    } else {
        _components.push_back(component);
    }
    MarkTreeChanged();
    if (!_isAsleep)
        SwitchComponents({component});
}

void SceneNode::Wake() {
    // The whole tree is marked awake before the first callback, so a child that a callback adds to
    // any of these nodes wakes at once.
    VisitTree([](const SceneNode& node) {
        const_cast<SceneNode&>(node)._isAsleep = false;
        return false;
    });
    UpdateActivity();
}

std::vector<Ref<Component>> SceneNode::ComponentsOfTree() const {
    std::vector<Ref<Component>> components;
    VisitTree([&](const SceneNode& node) {
        components.insert(components.end(), node._components.begin(), node._components.end());
        return false;
    });
    return components;
}

void SceneNode::UpdateActivity() {
    if (!_isAsleep)
        SwitchComponents(ComponentsOfTree());
}

// The conditions are tested in each pass, because a callback may destroy other components or
// change activity. Components on inactive nodes are not created until their node is active;
// disabled ones are created but not turned on. TurnOff and TurnOn are also called for components
// that are in that state already, so both have to accept this.
void SceneNode::SwitchComponents(const std::vector<Ref<Component>>& components) {
    for (const Ref<Component>& component : components) {
        if (!component->IsDestroyed() && !component->_node->IsActive()) {
            component->TurnOff();
            component->StopAllRoutines();
        }
    }
    // All components are created before the first is enabled, so that each can use the others.
    for (const Ref<Component>& component : components) {
        if (component->IsDestroyed() || component->_isCreated || !component->_node->IsActive())
            continue;
        // The flag is set before the call, so that a nested switch, for instance after SetActive
        // in OnCreated, does not create the component twice.
        component->_isCreated = true;
        Log::Guard([&] { component->OnCreated(); }, component.Get());
    }
    for (const Ref<Component>& component : components) {
        if (!component->IsDestroyed() && component->_isCreated && component->_isEnabled &&
            component->_node->IsActive())
            component->TurnOn();
    }
}

void SceneNode::NotifyComponents(void (Component::*callback)()) const {
    // A callback may remove its own component or others.
    const std::vector<Ref<Component>> components = _components;
    for (const Ref<Component>& component : components) {
        if (component->_isCreated)
            Log::Guard([&] { (component.Get()->*callback)(); }, component.Get());
    }
}

void SceneNode::NotifyComponents(
    void (Component::*callback)(Collider&), const Handle<Collider>& collider) const {
    // The handles read as none once an earlier callback has destroyed the component or the
    // collider, and the remaining calls are then skipped.
    for (const Handle<Component>& component : Components()) {
        if (component && component->_isOn && component->_isStarted && collider)
            Log::Guard([&] { (component.Get()->*callback)(*collider); }, component.Get());
    }
}

void SceneNode::NotifyTree(void (Component::*callback)()) const {
    // A callback may change the tree.
    for (const Ref<Component>& component : ComponentsOfTree()) {
        if (component->_isCreated)
            Log::Guard([&] { (component.Get()->*callback)(); }, component.Get());
    }
}

void SceneNode::CallWillRender(Camera& camera) const {
    // A callback may add and remove components.
    const std::vector<Ref<Component>> components = _components;
    for (const Ref<Component>& component : components) {
        if (component->_isOn && (component->_callbacks & Component::WillRender))
            Log::Guard([&] { component->OnWillRender(camera); }, component.Get());
    }
}

Ref<SceneNode> SceneNode::Detach() {
    // Taken first, because erasing the list entry may drop the last other reference. The caller
    // gets it and either places the node elsewhere or lets it go.
    const Ref<SceneNode> self(this);
    // Scene::OnDestroyRequested removes such roots together at its end.
    const bool staysListed = _isBeingDestroyed && _scene && _scene->_isBeingUnloaded;
    if ((_parent || _scene) && !staysListed) {
        // The search begins at the end, because most objects that are destroyed were added recently.
        auto& siblings = Siblings();
        // The base of a reverse iterator is the element after the one it refers to, hence the step
        // by one. If the search in A, B, C stops at B, its base is C, and the base of the next
        // iterator is B.
        siblings.erase(std::next(std::find(siblings.rbegin(), siblings.rend(), self)).base());
    }
    SceneNode* const parent = std::exchange(_parent, nullptr);
    _scene = nullptr;
    _transform->LinkTo(nullptr);
    if (parent) {
        parent->MarkTreeChanged();
        parent->_transform->OnChildrenChanged();
    }
    return self;
}

// A change here also changes the tree of each ancestor, so the versions up to the root are raised.
// Nodes below keep theirs.
void SceneNode::MarkTreeChanged() {
    for (SceneNode* node = this; node; node = node->_parent)
        ++node->_treeVersion;
}

void SceneNode::OnDestroyRequested() {
    // A callback of this object, or of one above it, may have asked for its destruction again.
    if (_isBeingDestroyed)
        return;
    // The whole tree is marked before any callback runs. From then on AddChild and Attach throw
    // and SetParent does nothing for these nodes, so nothing can join or leave by those ways.
    std::vector<SceneNode*> nodes;
    VisitTree([&](const SceneNode& node) {
        nodes.push_back(const_cast<SceneNode*>(&node));
        nodes.back()->_isBeingDestroyed = true;
        return false;
    });
    const std::vector<Ref<Component>> components = ComponentsOfTree();
    for (const Ref<Component>& component : components) {
        component->TurnOff();
        component->StopAllRoutines();
    }
    // By now all components are off, but none is marked destroyed, so handles among them still
    // work inside OnDestroyed. Only components that were created get this call, and the exchange
    // makes sure it comes once.
    for (const Ref<Component>& component : components) {
        if (std::exchange(component->_isCreated, false))
            Log::Guard([&] { component->OnDestroyed(); }, component.Get());
    }
    for (const Ref<Component>& component : components)
        component->MarkDestroyed();
    for (SceneNode* node : nodes) {
        node->MarkDestroyed();
        node->_transform->LinkTo(nullptr);
    }
    // A function of one of these objects may still be running, so the memory is kept. The
    // descendants remain in their parents' _children, and this one reference therefore holds the
    // whole tree.
    Part<SceneLoop>().KeepUntilFrameEnds(Detach());
}

}
