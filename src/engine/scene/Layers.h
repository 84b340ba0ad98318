#pragma once

#include <array>
#include <string>
#include <string_view>

namespace Engine {

// The names of the 32 layers: Part<Layers>(). Layer 0 is "Default".
class Layers {
public:
    Layers() { _names[0] = "Default"; }

    void SetName(int layer, std::string name) { _names[IndexOf(layer)] = std::move(name); }

    const std::string& NameOf(int layer) const { return _names[IndexOf(layer)]; }

    // The layer of this name, or -1.
    int Find(std::string_view name) const;

private:
    static std::size_t IndexOf(int layer);

    std::array<std::string, 32> _names;
};

// A set of layers, one bit for each.
struct LayerMask {
    unsigned Bits = 0;

    static constexpr LayerMask All() { return {~0u}; }

    static constexpr LayerMask Of(int layer) { return {1u << layer}; }

    constexpr bool Has(int layer) const { return (Bits >> layer & 1) != 0; }

    bool operator==(const LayerMask&) const = default;
};

}
