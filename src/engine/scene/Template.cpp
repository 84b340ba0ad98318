#include "engine/scene/Template.h"

#include "engine/scene/Scene.h"

#include <map>

namespace Engine {

namespace {

struct Templates {
    std::map<BuildFunction, Ref<SceneNode>> ByFunction;
};

}

Ref<SceneNode> SceneNode::BuildBy(BuildFunction build) {
    Ref<SceneNode> node = New("");
    node->_build = build;
    build(*node);
    return node;
}

SceneNode& TemplateOf(BuildFunction build) {
    // Its function may ask for other templates, which can move this entry.
    if (!Part<Templates>().ByFunction[build]) {
        Ref<SceneNode> built = SceneNode::BuildBy(build);
        Part<Templates>().ByFunction[build] = std::move(built);
    }
    return *Part<Templates>().ByFunction[build];
}

SceneNode& Copy(const SceneNode& original, const Placement& placement) {
    if (!original._build)
        throw InvalidOperationError(
            "The object '" + original.Name() + "' was not built by a function of its own.");
    const Ref<SceneNode> copy = SceneNode::BuildBy(original._build);
    SceneNode* const parent = placement.Parent.Get();
    if (parent)
        copy->PutBelow(*parent);
    // Before the first callback, so that these find the copy in its place.
    if (placement.Position)
        copy->Transform().SetPosition(*placement.Position);
    if (placement.Rotation)
        copy->Transform().SetRotation(*placement.Rotation);
    if (!parent)
        Part<Scenes>().Active().Add(copy);
    else if (!parent->_isAsleep)
        copy->Wake();
    return *copy;
}

}
