#pragma once

#include "engine/scene/SceneNode.h"

namespace Content {

// Adds the chat box at the left edge: the messages of other players, and a field to write in. It is hidden
// where chat is restricted.
void AddChatBox(Engine::SceneNode& hud);

}
