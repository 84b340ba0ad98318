#include "engine/graphics/ShaderValues.h"

#include <deque>
#include <mutex>
#include <unordered_map>

namespace Engine {

namespace {

struct PropertyNames {
    std::mutex Lock;
    std::deque<std::string> Names;
    std::unordered_map<std::string_view, int> Ids;
};

PropertyNames& TheNames() {
    static PropertyNames names;
    return names;
}

template <class T>
T ValueOf(const std::map<int, ShaderValues::Value>& values, int id) {
    const auto found = values.find(id);
    const T* const value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : T(0);
}

}

int ShaderPropertyId(std::string_view name) {
    PropertyNames& names = TheNames();
    const std::lock_guard lock(names.Lock);
    if (const auto found = names.Ids.find(name); found != names.Ids.end())
        return found->second;
    const int id = static_cast<int>(names.Names.size());
    names.Ids.emplace(names.Names.emplace_back(name), id);
    return id;
}

const std::string& ShaderPropertyName(int id) {
    PropertyNames& names = TheNames();
    const std::lock_guard lock(names.Lock);
    if (id < 0 || id >= static_cast<int>(names.Names.size()))
        throw ArgumentOutOfRangeError("id");
    return names.Names[static_cast<std::size_t>(id)];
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

Matrix4 ShaderValues::MatrixOf(int id) const {
    return ValueOf<Matrix4>(_values, id);
}

Ref<Texture> ShaderValues::TextureOf(int id) const {
    const auto found = _values.find(id);
    const auto* const texture = found == _values.end() ? nullptr : std::get_if<Ref<Texture>>(&found->second);
    return texture ? *texture : nullptr;
}

}
