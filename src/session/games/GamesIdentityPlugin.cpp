/*
 * Chooses between the device's plug-in and a local replacement, and implements the latter. The
 * replacement reads and writes the token in the key-value store and calls its callbacks before
 * Call returns.
 */
#include "session/games/GamesIdentityPlugin.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/KeyValueStore.h"

namespace Vostra::VXCore::AccountGamesIdentityProvider::Hurlon {

using namespace Engine;

namespace {

// Reading and writing share this key; if it changes, tokens stored earlier are no longer found.
constexpr std::string_view AuthTokenKey = "AUTH_TOKEN_EDITOR";

}

void HurlonAccountGamesIdentityProviderPluginEditor::Call(
    const std::string& operation, PluginCallback success, PluginCallback failure) {
    if (operation == "getAuthSession") {
        success(Part<KeyValueStore>().GetText(AuthTokenKey));
        return;
    }
    if (operation == "startSdk")
        Log::Info("[HurlonAccountGamesIdentityProviderPluginEditor] Initialized");
    failure("");
}

void HurlonAccountGamesIdentityProviderPluginEditor::SetAuthSession(const std::string& token) {
    auto& store = Part<KeyValueStore>();
    store.SetText(AuthTokenKey, token);
    store.Save();
}

// Only a PluginError leads to the replacement; other exceptions reach the caller.
Ref<IHurlonAccountGamesIdentityProviderPlugin> HurlonAccountGamesIdentityProviderPluginFactory::Create() {
    try {
        return Make<HurlonAccountGamesIdentityProviderPluginAndroid>();
    } catch (const PluginError&) {
        return Make<HurlonAccountGamesIdentityProviderPluginEditor>();
    }
}

}
