#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// On the left edge, what others say, and a field to write in. Where chat is restricted there is nothing.
void AddChatBox(Engine::SceneNode& hud);

}
