#pragma once

#include "engine/ui/UiComponent.h"

namespace Content::Dressing {

// The part of a screen in whose middle the figure on the stage is seen.
class FigureArea final : public Engine::UiComponent {};

// A lit stage on which an avatar stands, with a camera for each part of it.
void BuildStage(Engine::SceneNode& root);

// The same, for screens that show all of the avatar.
void BuildFullBodyStage(Engine::SceneNode& root);

}
