#pragma once

#include "ui/screenconfigs/AddressableLoaderConfig.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/screenflow/ScreenConfig.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// A screen whose template is loaded through the game's load queue.
class AddressableScreenConfig final : public ScreenFlow::ScreenConfig {
public:
    const Engine::Ref<AddressableLoaderConfig<ScreenFlow::ScreenBase>> _asset =
        Engine::Make<AddressableLoaderConfig<ScreenFlow::ScreenBase>>();

    ScreenFlow::AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const override { return *_asset; }
};

}
