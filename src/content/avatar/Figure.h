#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/SceneNode.h"

namespace Content::Avatar {

// The shared material of people and all their clothes, with the properties "_SkinColor", "_HairColor" and
// "_RoomLight".
const Engine::Ref<Engine::Material>& FigureMaterial();

// Builds a figure: its skeleton, the assembly that makes a skinned mesh of body and clothes, and its
// animator. It has no race and no clothes yet.
void BuildFigure(Engine::SceneNode& root);

}
