#pragma once

#include "ui/screenconfigs/AddressableLoaderConfig.h"
#include "ui/screenflow/PopupBase.h"
#include "ui/screenflow/PopupConfig.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// A popup whose template is loaded through the game's load queue.
class AddressablePopupConfig final : public ScreenFlow::PopupConfig {
public:
    const Engine::Ref<AddressableLoaderConfig<ScreenFlow::PopupBase>> _asset =
        Engine::Make<AddressableLoaderConfig<ScreenFlow::PopupBase>>();

    ScreenFlow::AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const override { return *_asset; }
};

}
