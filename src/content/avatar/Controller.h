#pragma once

#include "animation/AnimatorController.h"

namespace Content::Avatar {

// Builds the animator controller of people. Its parameters are "horizontalSpeed", "verticalSpeed", "speed",
// "onGround", "SurfaceType" and "Dead", and two for each category of replaceable clips: the variant to play,
// and a flag that ends the current one to make way for another.
void BuildController(Engine::AnimatorController& controller);

}
