#pragma once

#include "engine/ui/UiText.h"

namespace Content {

// Lets a text that names a key show what is printed on it in the player's keyboard layout, also when he
// switches to another one. The text names the key as English keyboards do.
void FollowKeyboard(Engine::UiText& name);

}
