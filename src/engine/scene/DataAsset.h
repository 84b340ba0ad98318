#pragma once

#include "engine/core/Runtime.h"
#include "engine/scene/Object.h"

#include <map>

namespace Engine {

// Authored data with a name. There is one asset for each build function: see AssetOf.
class DataAsset : public Object {
public:
    // Called once, after the asset has been built.
    virtual void OnEnabled() {}
};

namespace Detail {

struct DataAssets {
    std::map<void (*)(), Ref<DataAsset>> ByFunction;
};

}

// The asset that the function builds. It is built at its first use and lives as long as the engine runs. The
// functions of two assets may refer to each other's asset.
template <class T>
T& AssetOf(void (*build)(T&)) {
    auto& assets = Part<Detail::DataAssets>().ByFunction;
    const auto key = reinterpret_cast<void (*)()>(build);
    if (const auto found = assets.find(key); found != assets.end())
        return static_cast<T&>(*found->second);
    const Ref<T> asset = Make<T>();
    assets[key] = asset;
    try {
        build(*asset);
        asset->OnEnabled();
    } catch (...) {
        assets.erase(key);
        throw;
    }
    return *asset;
}

}
