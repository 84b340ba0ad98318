#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Entities {

// Shows the tint of a house or vehicle.
class AColorableView : public Engine::Component {
public:
    virtual void SetColor(const Engine::Color& color) = 0;
};

}
