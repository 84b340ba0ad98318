#include "session/configuration/NetworkingConfiguration.h"

#include <gtest/gtest.h>

namespace {

using Engine::Make;
using Quenlow::Zimbary::Gameplay::Configuration::NetworkingConfiguration;

TEST(NetworkingConfigurationTest, UsesTheAddressOfTheProductionServers) {
    const auto configuration = Make<NetworkingConfiguration>();
    configuration->_lobbyUrl = {{"https://development.example"}, {"https://homolog.example"}, {" "}};
    configuration->_canConnectDirectly = {true, true, false};
    EXPECT_FALSE(configuration->LobbyUrl());
    EXPECT_FALSE(configuration->CanConnectDirectly());
    configuration->_lobbyUrl._production._value = "https://lobby.example/base";
    EXPECT_EQ(configuration->LobbyUrl()->Host(), "lobby.example");
    configuration->_lobbyUrl._production._value = "lobby/base";
    EXPECT_THROW((void)configuration->LobbyUrl(), Engine::FormatError);
}

TEST(NetworkingConfigurationTest, ValidatesVersions) {
    for (const char* version : {"1.4.0", "10.20.30-test 2"})
        EXPECT_TRUE(NetworkingConfiguration::IsValidVersion(version)) << version;
    for (const char* version : {"1.4", "v1.4.0", "1.4.0test", "1.4.0-", ""})
        EXPECT_FALSE(NetworkingConfiguration::IsValidVersion(version)) << version;
}

}
