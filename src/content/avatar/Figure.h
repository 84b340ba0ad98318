#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/SceneNode.h"

namespace Content::Avatar {

// The material of people and all that they wear, with the properties "_SkinColor" and "_HairColor".
const Engine::Ref<Engine::Material>& FigureMaterial();

// A figure that can be dressed: the assembly of its body and clothes, its bones, and an animator that moves
// it. It wears nothing, and is of no race yet.
void BuildFigure(Engine::SceneNode& root);

}
