#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

// An app by the same publisher that the game promotes.
class CrossAppConfig final : public Engine::DataAsset {
public:
    // The id by which banners choose the app.
    std::string _crossAppId;
    // Passed to the app when it opens; {0} is replaced by the player's id.
    std::string _appUrlScheme;
    std::string _appPackage;
    std::string _appName;
    // The path of the app's video clip among the built-in resources.
    std::string _videoAssetResourcePath;
    Engine::Ref<Engine::Sprite> _placeholderSprite;

    const std::string& CrossAppId() const { return _crossAppId; }

    const std::string& AppUrlScheme() const { return _appUrlScheme; }

    const std::string& AppPackage() const { return _appPackage; }

    const std::string& AppName() const { return _appName; }

    const std::string& VideoAssetResourcePath() const { return _videoAssetResourcePath; }

    const Engine::Ref<Engine::Sprite>& PlaceholderSprite() const { return _placeholderSprite; }
};

}
