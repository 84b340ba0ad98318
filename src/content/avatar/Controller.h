#pragma once

#include "animation/AnimatorController.h"

namespace Content::Avatar {

// How people move by what the game tells their animators: "horizontalSpeed", "verticalSpeed" and "speed",
// "onGround", "SurfaceType", "Dead", and what can be replaced: for each category its variant and whether to
// make way for another one.
void BuildController(Engine::AnimatorController& controller);

}
