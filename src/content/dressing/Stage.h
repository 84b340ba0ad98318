#pragma once

#include "engine/ui/UiComponent.h"

namespace Content::Dressing {

// The area of a screen in whose middle the figure appears.
class FigureArea final : public Engine::UiComponent {};

// Builds a lit stage with an avatar and a camera for each part of the body.
void BuildStage(Engine::SceneNode& root);

// Builds the same stage with the full-body camera active.
void BuildFullBodyStage(Engine::SceneNode& root);

}
