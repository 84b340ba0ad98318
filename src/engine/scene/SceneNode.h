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

// Builds an object: gives it components, children and their fields. Nothing wakes meanwhile.
using BuildFunction = void (*)(SceneNode& root);

// Whether a search also looks at what is not active.
enum class Inactive : bool { Excluded, Included };

// What becomes of an object's place when it gets another parent.
enum class OnReparent : bool { KeepWorldPlace, KeepLocalPlace };

// An object of a scene, or of a template: a name, a place, components, and children that go where it goes.
class SceneNode final : public Object {
public:
    static constexpr bool StaysUntilFrameEnds = true;

    // --- Building ---

    // Adds a child after the others.
    SceneNode& AddChild(std::string name);

    // Adds a component. On an object that is awake, OnCreated runs inside this call. A class may name another
    // one as Needs: the object gets that first, unless it has one.
    template <class T>
    T& Add();

    // Adds T unless the object has one.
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

    // From 0 to 31; Layers knows their names.
    int Layer() const { return _layer; }

    void SetLayer(int layer);

    // --- Family ---

    SceneNode* Parent() const { return _parent; }

    SceneNode& Root();
    // Moves the object to the end of the parent's children, or to its scene's top for none. One that
    // is being destroyed stays where it is.
    void SetParent(SceneNode* parent, OnReparent place = OnReparent::KeepWorldPlace);
    bool IsBelow(const SceneNode& ancestor) const;

    // Grows when an object or component comes or goes here or anywhere below: for code that remembers what a
    // search has found.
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

    // On this object, or else the nearest above it that has one.
    template <class T>
    Handle<T> GetInParents() const {
        for (const SceneNode* node = this; node; node = node->_parent) {
            if (auto component = node->Get<T>())
                return component;
        }
        return nullptr;
    }

    // On this object or below, depth first.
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

    // The first T of the object, which must have one. Also finds it on an object that has just destroyed
    // itself.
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

    // Calls a callback of the object's components, or also of those below, as far as they have been created.
    // For the parts of the engine that raise these callbacks.
    void NotifyComponents(void (Component::*callback)()) const;
    void NotifyTree(void (Component::*callback)()) const;

    // The same with OnWillRender; costs nothing where no component has it.
    void NotifyWillRender(Camera& camera) const {
        if (_hasWillRender)
            CallWillRender(camera);
    }

    // Tells those that get callbacks which collider has touched the object, unless it has gone meanwhile.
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

    // Throws if the object is being destroyed: what is added now would be left over.
    void CheckIsStaying() const;
    void Attach(Ref<Component> component);
    void CallWillRender(Camera& camera) const;
    void PutBelow(SceneNode& parent);
    // Switches components on or off as their objects are active or not; wakes those that have not woken yet.
    static void SwitchComponents(const std::vector<Ref<Component>>& components);
    // Ends the sleep of the whole tree and runs its first callbacks.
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
