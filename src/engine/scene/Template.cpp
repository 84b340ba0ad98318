#include "engine/scene/Template.h"

#include "engine/scene/Scene.h"

#include <map>

namespace Engine {

namespace {

struct Templates {
    std::map<BuildFunction, Ref<SceneNode>> ByFunction;
};

}

void SceneNode::BuildBy(BuildFunction build) {
    _build = build;
    build(*this);
}

SceneNode& TemplateOf(BuildFunction build) {
    auto& templates = Part<Templates>().ByFunction;
    if (const auto found = templates.find(build); found != templates.end())
        return *found->second;
    // The template is registered before it is built, so that two templates may refer to each other.
    const Ref<SceneNode> built = SceneNode::New("");
    templates[build] = built;
    try {
        built->BuildBy(build);
    } catch (...) {
        templates.erase(build);
        throw;
    }
    return *built;
}

SceneNode& Copy(const SceneNode& original, const Placement& placement) {
    if (!original._build)
        throw InvalidOperationError(
            "The object '" + original.Name() + "' was not built by a function of its own.");
    SceneNode* const parent = placement.Parent.Get();
    if (parent)
        parent->ThrowIfBeingDestroyed();
    const Ref<SceneNode> copy = SceneNode::New("");
    copy->BuildBy(original._build);
    if (parent)
        copy->PutBelow(*parent);
    // The place is set before the first callback, so that callbacks find the copy there.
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
