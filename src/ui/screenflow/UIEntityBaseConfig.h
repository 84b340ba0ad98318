#pragma once

#include "engine/scene/DataAsset.h"
#include "ui/screenflow/assetprovider/IAssetLoaderConfig.h"

namespace Quenlow::ScreenFlow {

// Whether the rest of a transition waits until an element is hidden or shown.
enum class AnimationType : int {
    NoAnimation, // the rest waits for it
    Wait,        // the same
    Intersection // the rest runs alongside
};

// The configuration of a screen or popup. Its name identifies the element.
class UIEntityBaseConfig : public Engine::DataAsset {
public:
    ScreenFlow::AnimationType AnimationType = ScreenFlow::AnimationType::NoAnimation;

    virtual AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const = 0;
};

}
