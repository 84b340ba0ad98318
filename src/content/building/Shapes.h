#pragma once

#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"

namespace Content {

// The colours of the town's materials.
inline constexpr Engine::Color32 Grass(143, 182, 112);
inline constexpr Engine::Color32 Paving(222, 208, 186);
inline constexpr Engine::Color32 Stone(190, 184, 174);
inline constexpr Engine::Color32 Wood(140, 98, 68);
inline constexpr Engine::Color32 Leaves(96, 150, 92);
inline constexpr Engine::Color32 Water(110, 178, 205);
inline constexpr Engine::Color32 Glass(88, 112, 134);
inline constexpr Engine::Color32 White(245, 241, 232);

// The material for all plain surfaces in this colour on which this much of the usual snow lies.
Engine::Ref<Engine::Material> Paint(const Engine::Color32& color, float snow = 1);

// The material of tyres: the snow on them disappears as the car drives.
Engine::Ref<Engine::Material> TyrePaint();

// The transform of a shape relative to its parent, with the rotation in degrees.
struct Place {
    Engine::Vector3 Position;
    Engine::Vector3 Scale{1};
    Engine::Vector3 Euler;
};

// Adds a child that shows a mesh in one colour.
Engine::SceneNode& AddShape(Engine::SceneNode& parent, std::string name,
    const Engine::Ref<Engine::Mesh>& mesh, const Engine::Color32& color, const Place& place);

Engine::SceneNode& AddBox(
    Engine::SceneNode& parent, std::string name, const Engine::Color32& color, const Place& place);

// Adds a collider in the shape of the object's mesh.
Engine::SceneNode& MakeSolid(Engine::SceneNode& shape);

// Lets only this much of the usual snow lie on an object, because it is under a roof, swept or carried about.
void ClearOfSnow(Engine::SceneNode& thing, float rest = 0);

// Makes an object a part of a thing beside it, like a shelf on a wall: they vanish together. The wall can't
// be its parent if it is a box, which would stretch it.
void HangOn(const Engine::SceneNode& thing, Engine::SceneNode& part);

}
