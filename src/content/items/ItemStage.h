#pragma once

#include "things/thumbnails/ItemStage.h"

namespace Content {

// Where items have their pictures taken, with nothing behind them. The camera and the light below it are off.
Quenlow::Zimbary::Tech::ThumbnailGenerator::ItemStage& BuildItemStage(Engine::SceneNode& root);

}
