#include "engine/graphics/ShaderValues.h"

#include <mutex>

namespace Engine {

namespace {

template <class T>
T ValueOf(const std::map<int, ShaderValues::Value>& values, int id) {
    const auto found = values.find(id);
    const T* const value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : T(0);
}

}

int ShaderPropertyId(std::string_view name) {
    static std::mutex mutex;
    static std::map<std::string, int, std::less<>> ids;
    const std::lock_guard lock(mutex);
    if (const auto found = ids.find(name); found != ids.end())
        return found->second;
    return ids.emplace(name, static_cast<int>(ids.size())).first->second;
}

float ShaderValues::FloatOf(int id) const {
    return ValueOf<float>(_values, id);
}

Vector4 ShaderValues::VectorOf(int id) const {
    return ValueOf<Vector4>(_values, id);
}

Color ShaderValues::ColorOf(int id) const {
    const Vector4 value = VectorOf(id);
    return {value.r, value.g, value.b, value.a};
}

Ref<Texture> ShaderValues::TextureOf(int id) const {
    const auto found = _values.find(id);
    const auto* const texture = found == _values.end() ? nullptr : std::get_if<Ref<Texture>>(&found->second);
    return texture ? *texture : nullptr;
}

}
