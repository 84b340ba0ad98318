#pragma once

#include "engine/ui/UiComponent.h"

namespace Content {

// The area of a screen in whose middle a figure appears.
class FigureArea final : public Engine::UiComponent {};

}
