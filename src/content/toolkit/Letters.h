#pragma once

#include "engine/ui/UiText.h"
#include "engine/ui/WorldText.h"

namespace Content {

// The font size, raised to a readable minimum on phones.
float ReadableFontSize(float size);

// Gives a text smaller letters whenever it does not fit into its rectangle. The rectangle's size must not
// depend on the text. Texts that neither wrap nor end with an ellipsis are left as they are.
void FitLetters(Engine::UiText& text);
void FitLetters(Engine::WorldText& text);

}
