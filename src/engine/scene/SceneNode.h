#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Engine {

class Scene;
struct Placement;
class SceneNode;

// Builds an object: adds components and children, and sets their fields. Nothing wakes before the function
// returns.
using BuildFunction = void (*)(SceneNode& root);

// Whether a search includes inactive objects.
enum class Inactive : bool { Excluded, Included };

// Which place an object keeps when it gets another parent: the one in the world, or the one relative to the
// parent.
enum class OnReparent : bool { KeepWorldPlace, KeepLocalPlace };

// An object of a scene, or of a template: a name, a place, components, and children that move with it.
class SceneNode final : public Object {
public:
    static constexpr bool StaysUntilFrameEnds = true;

    // --- Building ---

    // Adds a child after the others.
    SceneNode& AddChild(std::string name);

    // Adds a component. On an object that is awake, OnCreated runs inside this call. If the class declares
    // another component class as Needs, the object gets that one first, unless it has it already.
    template <class T>
    T& Add();

    // The T of the object, which is added if there is none.
    template <class T>
    T& Ensure();

    // --- Itself ---

    Engine::Transform& Transform() const { return *_transform; }

    Scene* SceneOf() const;

    // Whether the object is a template or still being built: nothing in it has woken.
    bool IsAsleep() const { return _isAsleep; }

    bool IsActiveSelf() const { return _isActive; }

    // Whether the object and all above it are active.
    bool IsActive() const;
    void SetActive(bool isActive);

    const std::string& Tag() const { return _tag; }

    void SetTag(std::string tag) { _tag = std::move(tag); }

    // From 0 to 31; Layers has their names.
    int Layer() const { return _layer; }

    void SetLayer(int layer);

    // --- Family ---

    SceneNode* Parent() const { return _parent; }

    SceneNode& Root();
    // Moves the object to the end of the parent's children, or to the end of its scene's root objects if the
    // parent is null. An object that is being destroyed stays where it is.
    void SetParent(SceneNode* parent, OnReparent place = OnReparent::KeepWorldPlace);
    bool IsBelow(const SceneNode& ancestor) const;

    // Increases whenever an object or component is added or removed here or anywhere below. Callers can use
    // it to cache the results of searches.
    unsigned TreeVersion() const { return _treeVersion; }

    int ChildCount() const { return static_cast<int>(_children.size()); }

    SceneNode& Child(int index) const;
    // The children as they are now, for walks that may change them.
    std::vector<Handle<SceneNode>> Children() const;

    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // The first child, or else descendant, of this name; none if there is none.
    Handle<SceneNode> FindDescendant(std::string_view name) const;
    // The object at the end of a path of names, as in "Panel/Title"; none if there is none.
    Handle<SceneNode> FindPath(std::string_view path) const;

    // --- Components, by class, base class or interface ---

    template <class T>
    Handle<T> Get() const {
        Handle<T> found;
        Visit<T>([&](T& component) {
            found = Handle<T>(component);
            return true;
        });
        return found;
    }

    template <class T>
    std::vector<Handle<T>> GetAll() const {
        std::vector<Handle<T>> found;
        Visit<T>([&](T& component) {
            found.emplace_back(component);
            return false;
        });
        return found;
    }

    // The T of this object, or else of the nearest ancestor that has one; none if there is none.
    template <class T>
    Handle<T> GetInParents() const {
        for (const SceneNode* node = this; node; node = node->_parent) {
            if (auto component = node->Get<T>())
                return component;
        }
        return nullptr;
    }

    // The first T on this object or its descendants, depth first; none if there is none.
    template <class T>
    Handle<T> GetInChildren(Inactive inactive = Inactive::Excluded) const {
        Handle<T> found;
        VisitTree([&](const SceneNode& node) { return static_cast<bool>(found = node.Get<T>()); }, inactive);
        return found;
    }

    template <class T>
    std::vector<Handle<T>> GetAllInChildren(Inactive inactive = Inactive::Excluded) const {
        std::vector<Handle<T>> found;
        VisitTree(
            [&](const SceneNode& node) {
                for (auto& component : node.GetAll<T>())
                    found.push_back(std::move(component));
                return false;
            },
            inactive);
        return found;
    }

    // The first T of the object, which must have one. This also works on an object that was destroyed in this
    // frame.
    template <class T>
    T& Require() const {
        T* found = nullptr;
        Visit<T>([&](T& component) {
            found = &component;
            return true;
        });
        if (!found)
            throw MissingReferenceError("The object '" + Name() + "' has no such component.");
        return *found;
    }

    std::vector<Handle<Component>> Components() const { return GetAll<Component>(); }

    // Calls visit(component) for each T of the object until it returns true. Allocates nothing.
    template <class T, class F>
    void Visit(const F& visit) const;

    // Calls visit(node) for this object and all below, depth first, until it returns true.
    template <class F>
    bool VisitTree(const F& visit, Inactive inactive = Inactive::Included) const {
        if (inactive == Inactive::Excluded && !IsActive())
            return false;
        return VisitActiveTree(visit, inactive);
    }

    // Sends a message to the object's components.
    void SendMessage(std::string_view method, const std::string& text);

    // Calls a callback of the object's components, except those that have not been created yet. For the parts
    // of the engine that raise these callbacks.
    void NotifyComponents(void (Component::*callback)()) const;
    // Like NotifyComponents, for this object and all objects below it.
    void NotifyTree(void (Component::*callback)()) const;

    // Calls OnWillRender of the components that override it. Costs nothing if there are none.
    void NotifyWillRender(Camera& camera) const {
        if (_hasWillRender)
            CallWillRender(camera);
    }

    // Calls a callback for a collider that has touched the object, on those components that are turned on and
    // have started. Stops when the collider is destroyed.
    void NotifyComponents(void (Component::*callback)(Collider&), const Handle<Collider>& collider) const;

    ~SceneNode() override;

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend SceneNode& TemplateOf(BuildFunction);
    friend SceneNode& Copy(const SceneNode&, const Placement&);
    friend class SceneLoop;

    SceneNode();
    static Ref<SceneNode> New(std::string name);
    void BuildBy(BuildFunction build);

    template <class F>
    bool VisitActiveTree(const F& visit, Inactive inactive) const {
        if (visit(*this))
            return true;
        for (const Ref<SceneNode>& child : _children) {
            if ((inactive == Inactive::Included || child->_isActive) &&
                child->VisitActiveTree(visit, inactive))
                return true;
        }
        return false;
    }

    // Throws if the object is being destroyed: an object or component that is added now would not be
    // destroyed with it.
    void ThrowIfBeingDestroyed() const;
    void Attach(Ref<Component> component);
    void CallWillRender(Camera& camera) const;
    void PutBelow(SceneNode& parent);
    // Turns components on or off as their objects are active or not, and creates those that have not been
    // created yet.
    static void SwitchComponents(const std::vector<Ref<Component>>& components);
    // Wakes the whole tree and runs its first callbacks.
    void Wake();
    void UpdateActivity();
    std::vector<Ref<Component>> ComponentsOfTree() const;
    Ref<SceneNode> Detach();
    void MarkTreeChanged();
    std::vector<Ref<SceneNode>>& Siblings();
    void OnDestroyRequested() override;

    SceneNode* _parent = nullptr;
    Scene* _scene = nullptr;
    std::vector<Ref<SceneNode>> _children;
    std::vector<Ref<Component>> _components;
    Engine::Transform* _transform = nullptr;
    BuildFunction _build = nullptr;
    std::string _tag;
    int _layer = 0;
    unsigned _treeVersion = 0;
    bool _isActive = true;
    bool _isAsleep = true;
    bool _isBeingDestroyed = false;
    // Whether the class of a component has OnWillRender.
    bool _hasWillRender = false;
};

inline Transform& Component::Transform() const {
    return Node().Transform();
}

template <class T>
unsigned char Component::CallbacksOf() {
    const auto has = [](bool isInherited, unsigned char callback) { return isInherited ? 0 : callback; };
    using Inherited = void (Component::*)();
    return static_cast<unsigned char>(
        has(std::is_same_v<decltype(&T::OnPhysicsStep), Inherited>, Step) |
        has(std::is_same_v<decltype(&T::OnFrame), Inherited>, Frame) |
        has(std::is_same_v<decltype(&T::OnLate), Inherited>, Late) |
        has(std::is_same_v<decltype(&T::OnWillRender), void (Component::*)(Camera&)>, WillRender));
}

template <class T>
T& SceneNode::Add() {
    static_assert(std::is_base_of_v<Component, T>);
    if constexpr (requires { typename T::Needs; })
        Ensure<typename T::Needs>();
    Ref<T> component = Make<T>();
    T& added = *component;
    added._order = T::Order;
    added._callbacks = Component::CallbacksOf<T>();
    Attach(std::move(component));
    return added;
}

template <class T>
T& SceneNode::Ensure() {
    if (const Handle<T> present = Get<T>())
        return *present;
    return Add<T>();
}

template <class T, class F>
void SceneNode::Visit(const F& visit) const {
    for (std::size_t i = 0; i < _components.size(); ++i) {
        if constexpr (std::is_same_v<T, Component>) {
            if (visit(*_components[i].Get()))
                return;
        } else if (auto* component = dynamic_cast<T*>(_components[i].Get())) {
            if (visit(*component))
                return;
        }
    }
}

template <class T>
Handle<T> Component::Get() const {
    return Node().Get<T>();
}

template <class T>
std::vector<Handle<T>> Component::GetAll() const {
    return Node().GetAll<T>();
}

template <class T>
Handle<T> Component::GetInParents() const {
    return Node().GetInParents<T>();
}

template <class T>
Handle<T> Component::GetInChildren(Inactive inactive) const {
    return Node().GetInChildren<T>(inactive);
}

template <class T>
Handle<T> Component::GetInChildren() const {
    return Node().GetInChildren<T>();
}

}
