#pragma once

#include "engine/graphics/Texture.h"
#include "engine/values/Math.h"

#include <map>
#include <string_view>
#include <variant>

namespace Engine {

// The number that stands for a property's name in shaders, materials and renderers. It stays the same for the
// whole process. Can be called on any thread.
int ShaderPropertyId(std::string_view name);

// Values for the properties of shaders. The block of a renderer overrides its materials, a material overrides
// the global values, and these override the defaults of the shader.
class ShaderValues {
public:
    using Value = std::variant<float, Vector4, Ref<Texture>>;

    // Properties that were never set read as zero or none.
    float FloatOf(int id) const;
    Vector4 VectorOf(int id) const;
    Color ColorOf(int id) const;
    Ref<Texture> TextureOf(int id) const;

    void SetFloat(int id, float value) { Set(id, value); }

    void SetColor(int id, const Color& value) { Set(id, Vector4(value.R, value.G, value.B, value.A)); }

    void SetTexture(int id, Ref<Texture> value) { Set(id, std::move(value)); }

    bool HasValue(int id) const { return _values.contains(id); }

    void Clear() { _values.clear(); }

    bool IsEmpty() const { return _values.empty(); }

private:
    void Set(int id, Value value) { _values[id] = std::move(value); }

    std::map<int, Value> _values;
};

}
