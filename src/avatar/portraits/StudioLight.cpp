/*
 * Renders a camera while the global light list, environment and shader values are swapped for
 * others. The former values return when the function ends, even by an exception.
 */
#include "avatar/portraits/StudioLight.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Shader.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

namespace {

// Replaces a value, and restores it when the scope ends.
template <class T>
class ScopedValue {
public:
    ScopedValue(T& value, T other)
        : _value(value)
        , _former(std::exchange(value, std::move(other))) {}

    ~ScopedValue() { _value = std::move(_former); }

private:
    T& _value;
    T _former;
};

}

void DrawInStudio(Camera& camera, Light& light) {
    // The guards need names: an unnamed one would restore its value before Render runs.
    const ScopedValue lights(Part<VisibleWorld>().ListOf<Light>(), {&light});
    const ScopedValue environment(Part<Environment>(), {});
    const ScopedValue globals(static_cast<ShaderValues&>(Part<ShaderGlobals>()), {});
    camera.Render();
}

}
