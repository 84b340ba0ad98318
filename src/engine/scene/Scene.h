#pragma once

#include "engine/core/Runtime.h"
#include "engine/scene/SceneNode.h"

#include <functional>
#include <map>

namespace Engine {

struct Placement;

// A set of objects that are loaded and unloaded together.
class Scene final : public Object {
public:
    // Adds a root object.
    SceneNode& Add(std::string name);

    // The objects without a parent, as they are now.
    std::vector<Handle<SceneNode>> Roots() const;

private:
    friend class SceneNode;
    friend class Scenes;
    template <class T, class... Arguments>
    friend Ref<T> Make(Arguments&&...);

    friend SceneNode& Copy(const SceneNode&, const Placement&);

    explicit Scene(std::string name) { SetName(std::move(name)); }

    void Add(const Ref<SceneNode>& root);
    void Build(const std::function<void(Scene&)>& build);
    void OnDestroyRequested() override;

    std::vector<Ref<SceneNode>> _roots;
    bool _isBeingBuilt = false;
    // While the scene is being unloaded, destroyed objects stay in _roots until the end: removing each one
    // would move all the others.
    bool _isBeingUnloaded = false;
};

// Builds the objects of a scene. None of them wakes before the function returns.
using SceneFunction = std::function<void(Scene&)>;

enum class SceneMode { Single, Additive };

// The loaded scenes of the running engine: Part<Scenes>().
class Scenes {
public:
    Scenes();
    ~Scenes();

    // Registers the function that builds the scene with this name.
    void Register(std::string name, SceneFunction build);

    // The function of a registered scene; throws ArgumentError for an unknown one.
    const SceneFunction& FunctionOf(const std::string& name) const;

    // Builds and wakes a scene inside this call, beside the others. The first one becomes the active one.
    Scene& LoadNow(std::string name, const SceneFunction& build);
    void Unload(Scene& scene);
    void UnloadAll();
    // Also destroys the objects that survive scene changes. The engine calls this when the application ends.
    void EndAll();

    // The scene in which new objects without a parent are made.
    Scene& Active();

    void SetActive(Scene& scene) { _active = scene; }

    // The loaded scenes in order of loading. The last one has the objects that survive scene changes.
    std::vector<Handle<Scene>> All() const;

    // Raised with the scene's name once its objects have woken.
    EventPort<void(const std::string&)>& Loaded() { return _loaded; }

    // Lets an object without a parent survive scene changes.
    void Keep(SceneNode& node);

    // Visits every active object until the visitor returns true.
    bool VisitActive(const std::function<bool(const SceneNode&)>& visit) const;

private:
    std::map<std::string, SceneFunction, std::less<>> _functions;
    std::vector<Ref<Scene>> _scenes;
    Ref<Scene> _kept;
    Handle<Scene> _active;
    Event<void(const std::string&)> _loaded;
};

// Builds and wakes a registered scene in the next frame, unless the token is cancelled first. In mode Single,
// all other scenes are unloaded before that.
Task<Handle<Scene>> LoadScene(
    std::string name, SceneMode mode = SceneMode::Single, CancellationToken token = {});
Task<> UnloadScene(Handle<Scene> scene);

// A new object without a parent, in the active scene or the one that is being built.
SceneNode& NewNode(std::string name);

namespace Detail {

inline bool IsFound(const Component& component) {
    return component.IsEnabled() && component.IsOnActiveNode();
}

}

// The enabled components of this class or interface on active objects in the loaded scenes.
template <class T>
std::vector<Handle<T>> FindAll() {
    std::vector<Handle<T>> found;
    Part<Scenes>().VisitActive([&](const SceneNode& node) {
        node.Visit<T>([&](T& component) {
            if (Detail::IsFound(dynamic_cast<const Component&>(component)))
                found.emplace_back(component);
            return false;
        });
        return false;
    });
    return found;
}

// The first of these components, or none.
template <class T>
Handle<T> FindAny() {
    Handle<T> found;
    Part<Scenes>().VisitActive([&](const SceneNode& node) {
        node.Visit<T>([&](T& component) {
            if (Detail::IsFound(dynamic_cast<const Component&>(component)))
                found = component;
            return static_cast<bool>(found);
        });
        return static_cast<bool>(found);
    });
    return found;
}

// The first active object of this name in the loaded scenes, or none.
Handle<SceneNode> FindNode(std::string_view name);

// Sends a message to the components of the active object of this name, through the main thread's queue. Any
// thread may call this. Without such an object nothing happens.
void SendMessageTo(std::string objectName, std::string method, std::string text);

}
