/*
 * Joins the settings of a popup to a loader typed for PopupBase and a string.
 */
#pragma once

#include "ui/screenflow/assetprovider/AssetLoadable.h"
#include "ui/screenflow/PopupBase.h"
#include "ui/screenflow/PopupConfig.h"

namespace Quenlow::ScreenFlow {

using PopupBaseStringAssetLoadable = AssetProvider::AssetLoadable<PopupBase, std::string>;

// A popup whose template is a built-in resource.
class ResourcesPopupConfig final : public PopupConfig {
public:
    // The reference is const, so AssetLoaderConfig returns the same loader throughout the
    // configuration's life.
    const Engine::Ref<PopupBaseStringAssetLoadable> AssetLoadable =
        Engine::Make<PopupBaseStringAssetLoadable>();

    AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const override { return *AssetLoadable; }
};

}
