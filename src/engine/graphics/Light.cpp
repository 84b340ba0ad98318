#include "engine/graphics/Light.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Picture.h"

namespace Engine {

void Light::OnEnabled() {
    Part<VisibleWorld>().Add(*this);
}

void Light::OnDisabled() {
    Part<VisibleWorld>().Remove(*this);
}

}
