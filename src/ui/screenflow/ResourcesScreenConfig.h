/*
 * Joins the settings of a screen to a loader typed for ScreenBase and a string.
 */
#pragma once

#include "ui/screenflow/assetprovider/AssetLoadable.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/screenflow/ScreenConfig.h"

namespace Quenlow::ScreenFlow {

using ScreenBaseStringAssetLoadable = AssetProvider::AssetLoadable<ScreenBase, std::string>;

// A screen whose template is a built-in resource.
class ResourcesScreenConfig final : public ScreenConfig {
public:
    // The reference is const, so AssetLoaderConfig returns the same loader throughout the
    // configuration's life.
    const Engine::Ref<ScreenBaseStringAssetLoadable> AssetLoadable =
        Engine::Make<ScreenBaseStringAssetLoadable>();

    AssetProvider::IAssetLoaderConfig& AssetLoaderConfig() const override { return *AssetLoadable; }
};

}
