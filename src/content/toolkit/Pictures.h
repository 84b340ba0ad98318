#pragma once

#include "engine/graphics/Sprite.h"

#include <span>

// Small icons that are drawn by code.
namespace Content {

// A rectangle with rounded corners; if the radius is half its size, it is a disc. The picture's coordinates
// go from -1 to 1, with +y up.
struct RoundedRectangle {
    Engine::Vector2 Center;
    Engine::Vector2 HalfSize;
    float Radius = 0;
    Engine::Color32 Color;
};

// Draws an icon. Later shapes cover earlier ones.
Engine::Image DrawIcon(std::span<const RoundedRectangle> shapes);

// Draws an arrow that points up, with a rim.
Engine::Image DrawArrow(const Engine::Color32& color, const Engine::Color32& rim);

Engine::Ref<Engine::Sprite> ToSprite(Engine::Image image);

}
