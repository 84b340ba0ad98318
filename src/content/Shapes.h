#pragma once

#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"

namespace Content {

// The material of plain surfaces in this colour, which all of them share.
Engine::Ref<Engine::Material> Paint(const Engine::Color32& color);

// Where a shape is put under its parent.
struct Place {
    Engine::Vector3 Position;
    Engine::Vector3 Scale{1};
    Engine::Vector3 Euler;
};

// Adds a child that shows a mesh in one colour: what the world is built of.
Engine::SceneNode& AddShape(Engine::SceneNode& parent, std::string name,
    const Engine::Ref<Engine::Mesh>& mesh, const Engine::Color32& color, const Place& place);

Engine::SceneNode& AddBox(
    Engine::SceneNode& parent, std::string name, const Engine::Color32& color, const Place& place);

// Lets others run into a shape that was added like this.
Engine::SceneNode& MakeSolid(Engine::SceneNode& shape);

}
