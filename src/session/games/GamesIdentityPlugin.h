#pragma once

#include "foundation/device/PluginAndroid.h"

namespace Vostra::VXCore::AccountGamesIdentityProvider::Hurlon {

using Utils::PluginUtils::PluginCallback;

// The plug-in that signs players in with the games account of their device, and keeps the backend platform's
// auth token there.
class IHurlonAccountGamesIdentityProviderPlugin {
public:
    virtual ~IHurlonAccountGamesIdentityProviderPlugin() = default;

    // Calls an operation by its name there; one of the two answers, now or later.
    virtual void Call(const std::string& operation, PluginCallback success, PluginCallback failure) = 0;

    // Keeps the token; an empty one means that there is none.
    virtual void SetAuthSession(const std::string& token) = 0;
};

class HurlonAccountGamesIdentityProviderPluginAndroid final
    : public Engine::Counted,
      public Utils::PluginUtils::PluginAndroid,
      public IHurlonAccountGamesIdentityProviderPlugin {
public:
    static constexpr const char* PackageName = "com.dranmoor.vostra.vxcore.accountgames.hurlon.interfaces";
    static constexpr const char* ClassName = "HurlonAccountGamesIdentityProviderPluginInterface";

    HurlonAccountGamesIdentityProviderPluginAndroid()
        : PluginAndroid(PackageName, ClassName) {}

    void Call(const std::string& operation, PluginCallback success, PluginCallback failure) override {
        CallAsyncStaticMethod(operation, std::move(success), std::move(failure));
    }

    void SetAuthSession(const std::string& token) override { CallStaticMethod("setAuthSession", {token}); }
};

// For devices without that plug-in: there is no games account, and the token stays among the game's own
// settings, which only their owner can read.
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

    // The one that this device can use.
    static Engine::Ref<IHurlonAccountGamesIdentityProviderPlugin> Create();
};

}
