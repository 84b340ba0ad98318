#pragma once

#include "engine/scene/DataAsset.h"
#include "ui/screenflow/assetprovider/IAssetLoaderConfig.h"

namespace Quenlow::ScreenFlow {

// Whether the rest of a transition waits until an element is hidden or shown.
enum class AnimationType : int {
    NoAnimation, // the transition waits, as with Wait
    Wait,        // the transition waits until Show or Hide has ended
    Intersection // the transition goes on while Show or Hide runs
};

// The configuration of a screen or popup. Its name identifies the element.
class UIEntityBaseConfig : public Engine::DataAsset {
public:
    ScreenFlow::AnimationType AnimationType = ScreenFlow::AnimationType::NoAnimation;

    virtual AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const = 0;
};

}
