#pragma once

#include "localserver/AccountsServer.h"
#include "session/accounts/Hurlon.h"
#include "session/accounts/HurlonClientException.h"
#include "session/device/LocalPlugins.h"
#include "support/EngineTest.h"

// A test with a real accounts server and the scene object that signing in needs.
class AccountsTest : public EngineTest {
protected:
    using Hurlon = Quenlow::HurlonAuthentication::Scripts::Hurlon;
    using LoginType = Quenlow::HurlonAuthentication::Scripts::LoginType;

    AccountsTest() { Quenlow::Zimbary::Plugins::RegisterLocalPlugins(); }

    // Makes the account client as the game does when it starts.
    Engine::Ref<Hurlon> Start(bool shouldAutomaticallyLoginWithGames = true) {
        using namespace Vostra::VXCore::AccountGamesIdentityProvider;
        if (!AccountGamesManager::Instance()) {
            Engine::SceneNode& node = Engine::NewNode("Accounts");
            node.SetActive(false);
            auto& provider = node.Add<
                Vostra::VXCore::AccountGamesIdentityProvider::Hurlon::HurlonGamesIdentityProviderImpl>();
            node.Add<AccountGamesManager>()._gamesSdkProvider = provider;
            node.SetActive(true);
        }
        return Engine::Make<Hurlon>("key", "secret", shouldAutomaticallyLoginWithGames, Server->Url());
    }

    // The file where the server keeps its accounts.
    static std::filesystem::path AccountsFile() { return Engine::DataFolder() + "/accounts.json"; }

    // Ends the server and starts another one with the same accounts.
    void RestartServer() {
        Server.reset();
        Server.emplace(AccountsFile(), Application);
    }

    // The message of the exception that the task fails with.
    template <class T>
    std::string FailureOf(const Engine::Task<T>& task) {
        TurnUntil([&] { return task.IsCompleted(); });
        return Engine::MessageOf(task.Failure());
    }

    const LocalServer::ApplicationId Application = {"key", "secret"};
    std::optional<LocalServer::AccountsServer> Server{std::in_place, AccountsFile(), Application};
};
