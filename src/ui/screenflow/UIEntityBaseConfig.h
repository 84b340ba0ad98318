#pragma once

#include "engine/scene/DataAsset.h"
#include "ui/screenflow/assetprovider/IAssetLoaderConfig.h"

namespace Quenlow::ScreenFlow {

// How the hiding or showing of an element goes with the rest of a transition.
enum class AnimationType : int {
    NoAnimation, // the rest waits for it
    Wait,        // the same
    Intersection // the rest runs alongside
};

// What the screen flow knows about a screen or popup. Its name names the element.
class UIEntityBaseConfig : public Engine::DataAsset {
public:
    ScreenFlow::AnimationType AnimationType = ScreenFlow::AnimationType::NoAnimation;

    virtual AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const = 0;
};

}
