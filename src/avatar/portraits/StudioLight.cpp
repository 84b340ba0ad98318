#include "avatar/portraits/StudioLight.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Shader.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

namespace {

// Puts something else in the place of a value until it goes.
template <class T>
class Exchanged {
public:
    Exchanged(T& value, T other)
        : _value(value)
        , _former(std::exchange(value, std::move(other))) {}

    ~Exchanged() { _value = std::move(_former); }

private:
    T& _value;
    T _former;
};

}

void DrawInStudio(Camera& camera, Light& light) {
    const Exchanged lights(Part<VisibleWorld>().ListOf<Light>(), {&light});
    const Exchanged environment(Part<Environment>(), {});
    const Exchanged globals(static_cast<ShaderValues&>(Part<ShaderGlobals>()), {});
    camera.Render();
}

}
