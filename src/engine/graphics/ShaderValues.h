#pragma once

#include "engine/graphics/Texture.h"
#include "engine/values/Math.h"

#include <map>
#include <string_view>
#include <variant>

namespace Engine {

// The number by which shaders, materials and renderers know a property's name. It stays the same for the
// whole process, so it can be looked up once.
int ShaderPropertyId(std::string_view name);

// The name behind such a number.
const std::string& ShaderPropertyName(int id);

// Values for the properties of shaders. A renderer has a block of them that overrules its materials; a
// material overrules the global ones, and these the shader's own.
class ShaderValues {
public:
    using Value = std::variant<float, Vector4, Matrix4, Ref<Texture>>;

    // What has never been set reads as zero or none.
    float FloatOf(int id) const;
    Vector4 VectorOf(int id) const;
    Color ColorOf(int id) const;
    Matrix4 MatrixOf(int id) const;
    Ref<Texture> TextureOf(int id) const;

    void SetFloat(int id, float value) { Set(id, value); }

    void SetVector(int id, const Vector4& value) { Set(id, value); }

    void SetColor(int id, const Color& value) { Set(id, Vector4(value.R, value.G, value.B, value.A)); }

    void SetMatrix(int id, const Matrix4& value) { Set(id, value); }

    void SetTexture(int id, Ref<Texture> value) { Set(id, std::move(value)); }

    bool HasValue(int id) const { return _values.contains(id); }

    void Clear() { _values.clear(); }

    bool IsEmpty() const { return _values.empty(); }

private:
    void Set(int id, Value value) { _values[id] = std::move(value); }

    std::map<int, Value> _values;
};

}
