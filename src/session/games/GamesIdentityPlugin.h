#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Vostra::VXCore::AccountGamesIdentityProvider::Hurlon {

using Utils::PluginUtils::PluginCallback;

// The plug-in that signs players in with the games account of their device, and stores the backend platform's
// auth token.
class IHurlonAccountGamesIdentityProviderPlugin {
public:
    virtual ~IHurlonAccountGamesIdentityProviderPlugin() = default;

    // Calls an operation by its name. One of the two callbacks is called, inside this call or later.
    virtual void Call(const std::string& operation, PluginCallback success, PluginCallback failure) = 0;

    // Stores the auth token. An empty text deletes it.
    virtual void SetAuthSession(const std::string& token) = 0;
};

class HurlonAccountGamesIdentityProviderPluginAndroid final
    : public Engine::Counted,
      public Utils::PluginUtils::PluginAndroid,
      public IHurlonAccountGamesIdentityProviderPlugin {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.accountgames.hurlon.interfaces";
    static constexpr const char* ClassName = "HurlonGamesIdentityProviderPluginInterface";

    HurlonAccountGamesIdentityProviderPluginAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void Call(const std::string& operation, PluginCallback success, PluginCallback failure) override {
        CallAsyncStaticMethod(operation, std::move(success), std::move(failure));
    }

    void SetAuthSession(const std::string& token) override { CallStaticMethod("setAuthSession", {token}); }
};

// A replacement for devices without that plug-in. There is no games account, and the token is stored in the
// game's own settings, which only their owner can read.
class HurlonAccountGamesIdentityProviderPluginEditor final
    : public Engine::Counted,
      public IHurlonAccountGamesIdentityProviderPlugin {
public:
    void Call(const std::string& operation, PluginCallback success, PluginCallback failure) override;
    void SetAuthSession(const std::string& token) override;
};

class HurlonAccountGamesIdentityProviderPluginFactory {
public:
    HurlonAccountGamesIdentityProviderPluginFactory() = delete;

    // Makes the plug-in if this device has it, otherwise the replacement.
    static Engine::Ref<IHurlonAccountGamesIdentityProviderPlugin> Create();
};

}
