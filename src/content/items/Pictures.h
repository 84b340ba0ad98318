#pragma once

#include "engine/graphics/Sprite.h"

#include <span>

// Small pictures of things, for buttons.
namespace Content {

// A rectangle with round corners; one that is round all over is a disc. The picture's middle is the origin,
// up is +y, and its edges are at 1.
struct Blot {
    Engine::Vector2 Center;
    Engine::Vector2 HalfSize;
    float Radius = 0;
    Engine::Color32 Color;
};

// Each blot covers those before it.
Engine::Image Draw(std::span<const Blot> blots);

// An arrow that points up, with a rim.
Engine::Image DrawArrow(const Engine::Color32& color, const Engine::Color32& rim);

Engine::Ref<Engine::Sprite> ToSprite(Engine::Image image);

}
