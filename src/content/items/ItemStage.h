#pragma once

#include "things/thumbnails/ItemStage.h"

namespace Content {

// Builds the stage on which the icons of items are rendered, with a transparent background. Its camera and
// light are switched off.
Quenlow::Zimbary::Tech::ThumbnailGenerator::ItemStage& BuildItemStage(Engine::SceneNode& root);

}
