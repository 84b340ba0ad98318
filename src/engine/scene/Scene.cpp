/*
 * Holds scenes and their root nodes from building to unloading. LoadNow makes a scene active, runs
 * its function while the nodes are still asleep, then wakes them together; Unload destroys the
 * roots and keeps the scene's memory until the frame ends. The scene of kept objects is held
 * outside _scenes, so UnloadAll leaves it alone and EndAll replaces it. The coroutines await
 * NextFrame before they load or unload.
 */
#include "engine/scene/Scene.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/scene/SceneLoop.h"
#include "engine/tasks/Waits.h"

namespace Engine {

SceneNode& Scene::Add(std::string name) {
    const Ref<SceneNode> node = SceneNode::New(std::move(name));
    Add(node);
    return *node;
}

void Scene::Add(const Ref<SceneNode>& root) {
    root->_scene = this;
    _roots.push_back(root);
    if (!_isBeingBuilt)
        root->Wake();
}

std::vector<Handle<SceneNode>> Scene::Roots() const {
    std::vector<Handle<SceneNode>> roots;
    for (const Ref<SceneNode>& root : _roots) {
        if (!root->IsDestroyed())
            roots.emplace_back(root);
    }
    return roots;
}

void Scene::Build(const SceneFunction& build) {
    _isBeingBuilt = true;
    build(*this);
    _isBeingBuilt = false;
    std::vector<Ref<Component>> components;
    // No callback runs in this loop. SwitchComponents gets the components of all roots in one
    // list, so those of one root can rely on those of another being created before any is turned
    // on.
    for (const Ref<SceneNode>& root : _roots) {
        root->VisitTree([](const SceneNode& node) {
            const_cast<SceneNode&>(node)._isAsleep = false;
            return false;
        });
        std::ranges::copy(root->ComponentsOfTree(), std::back_inserter(components));
    }
    SceneNode::SwitchComponents(components);
}

void Scene::OnDestroyRequested() {
    _isBeingUnloaded = true;
    // A callback may add and move objects, or unload this scene again. Objects that are being destroyed
    // already need no second call.
    bool isEmpty = false;
    // Each pass walks a copy of the list, and a pass that destroys nothing is the last. With two
    // roots, the first pass destroys both; the second finds their _scene cleared and ends the
    // loop, unless a callback has added another root.
    while (!std::exchange(isEmpty, true)) {
        for (const Ref<SceneNode>& root : std::vector(_roots)) {
            if (root->_scene != this || root->_isBeingDestroyed)
                continue;
            DestroyNow(*root);
            isEmpty = false;
        }
    }
    // Detach leaves destroyed roots in the list while _isBeingUnloaded is set, so they are removed
    // here in one step.
    std::erase_if(_roots, [](const Ref<SceneNode>& root) { return root->IsDestroyed(); });
    MarkDestroyed();
}

Scenes::Scenes()
    : _kept(Make<Scene>("Kept")) {}

Scenes::~Scenes() = default;

void Scenes::Register(std::string name, SceneFunction build) {
    _functions[std::move(name)] = std::move(build);
}

Scene& Scenes::LoadNow(std::string name, const SceneFunction& build) {
    const Ref<Scene> scene = Make<Scene>(std::move(name));
    _scenes.push_back(scene);
    // The new scene is active during the build, so that NewNode puts objects into it.
    const Handle<Scene> before = std::exchange(_active, scene);
    try {
        scene->Build(build);
    } catch (...) {
        _active = before;
        Unload(*scene);
        throw;
    }
    // If there was no active scene, or it was unloaded during the build, the handle reads as none
    // and the new scene stays active.
    if (before)
        _active = before;
    _loaded.ForEach([&](auto&& call) { Log::Guard([&] { call(scene->Name()); }); });
    return *scene;
}

void Scenes::Unload(Scene& scene) {
    // The argument may be owned only by its entry in _scenes, which is erased below.
    const Ref<Scene> kept(&scene);
    DestroyNow(scene);
    std::erase(_scenes, kept);
    // A function of one of its objects may still be running, and use the scene.
    Part<SceneLoop>().KeepUntilFrameEnds(kept);
    // The handle reads as none if the active scene was the one unloaded. With A, B and C loaded
    // and A active, unloading A makes C active.
    if (!_active && !_scenes.empty())
        _active = _scenes.back();
}

void Scenes::UnloadAll() {
    while (!_scenes.empty())
        Unload(*_scenes.front());
}

void Scenes::EndAll() {
    UnloadAll();
    Unload(*std::exchange(_kept, Make<Scene>("Kept")));
}

Scene& Scenes::Active() {
    if (!_active)
        LoadNow("Untitled", [](Scene&) {});
    return *_active;
}

std::vector<Handle<Scene>> Scenes::All() const {
    std::vector<Handle<Scene>> all(_scenes.begin(), _scenes.end());
    all.emplace_back(_kept);
    return all;
}

void Scenes::Keep(SceneNode& node) {
    if (node.Parent())
        throw InvalidOperationError("Only an object without a parent can survive scene changes.");
    const Ref<SceneNode> kept = node.Detach();
    node._scene = _kept.Get();
    _kept->_roots.push_back(kept);
}

// The visitor must not add or remove roots, because the lists of the scenes are walked directly.
bool Scenes::VisitActive(const std::function<bool(const SceneNode&)>& visit) const {
    for (const Handle<Scene>& scene : All()) {
        for (const Ref<SceneNode>& root : scene->_roots) {
            if (!root->IsDestroyed() && root->VisitTree(visit, Inactive::Excluded))
                return true;
        }
    }
    return false;
}

const SceneFunction& Scenes::FunctionOf(const std::string& name) const {
    const auto known = _functions.find(name);
    if (known == _functions.end())
        throw ArgumentError("name", "There is no scene '" + name + "'.");
    return known->second;
}

Task<Handle<Scene>> LoadScene(std::string name, SceneMode mode, CancellationToken token) {
    // This is a copy, since Register may replace the function while the task waits.
    const SceneFunction build = Part<Scenes>().FunctionOf(name);
    co_await NextFrame(std::move(token));
    auto& scenes = Part<Scenes>();
    if (mode == SceneMode::Single)
        scenes.UnloadAll();
    co_return scenes.LoadNow(name, build);
}

Task<> UnloadScene(Handle<Scene> scene) {
    co_await NextFrame();
    if (scene)
        Part<Scenes>().Unload(*scene);
}

SceneNode& NewNode(std::string name) {
    return Part<Scenes>().Active().Add(std::move(name));
}

Handle<SceneNode> FindNode(std::string_view name) {
    Handle<SceneNode> found;
    Part<Scenes>().VisitActive([&](const SceneNode& node) {
        if (node.Name() != name)
            return false;
        found = const_cast<SceneNode&>(node);
        return true;
    });
    return found;
}

void SendMessageTo(std::string objectName, std::string method, std::string text) {
    // The strings are copied into the queued function, and the object is looked up when that runs,
    // not when the message is sent.
    PostToMainThread([=] {
        if (const Handle<SceneNode> node = FindNode(objectName))
            node->SendMessage(method, text);
    });
}

}
