#include "net/server/IServer.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/lobby/DirectConnectUriLobby.h"
#include "session/lobby/ExternalGravelwingLobby.h"
#include "session/lobby/PlayerAllocationException.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Connection;
using Server::IServer;
using testing::ElementsAre;
using testing::HasSubstr;

void BuildSettings(Configuration::Settings& settings) {
    const auto networking = Make<Configuration::NetworkingConfiguration>();
    networking->_protocolVersion = "1.4.0";
    settings._configurationSections = {networking};
}

class LobbyTest : public EngineTest {
protected:
    LobbyTest() {
        AssetOf(BuildSettings);
        Answer(200, R"({"successful": true, "gameServerAddress": "127.0.0.1", "gameServerPort": 7000})");
    }

    void Answer(int status, std::string body) {
        Service.On("POST", "/lobby/allocation", [status, body](const auto&, httplib::Response& response) {
            response.status = status;
            response.set_content(body, "application/json");
        });
    }

    Ref<IServer> Allocate(const Ref<ILobby>& lobby, std::optional<std::string> suffix = {},
        std::optional<std::string> privateServerId = {}) {
        return Await(lobby->Allocate(Session, suffix, privateServerId));
    }

    // The message of the exception that the allocation fails with.
    std::string Refusal(const Ref<ILobby>& lobby) {
        const auto task = lobby->Allocate(Session, {}, {});
        TurnUntil([&] { return task.IsCompleted(); });
        return MessageOf(task.Failure());
    }

    std::string LastBody() const { return Service.Requests().back().body; }

    HttpServer Service;
    const Ref<UserSession> Session =
        Make<UserSession>(Server::DataStructures::UserId("ann"), "session", "auth", "token", "PT");
    // The lobby uses only the scheme, host and port of its address.
    const Ref<ExternalGravelwingLobby> Lobby =
        Make<ExternalGravelwingLobby>(Uri(Service.Url("/some/path?query")), 10);
};

TEST_F(LobbyTest, AsksForPublicAndPrivateServers) {
    EXPECT_EQ(Allocate(Lobby)->GameServerType(), IServer::ServerType::Default);
    EXPECT_EQ(LastBody(),
        R"({"userToken":"token","gameServerProtocolVersion":"1.4.0","isPrivate":false,"userId":"","roomId":""})");
    EXPECT_EQ(Service.Requests().back().get_header_value("Content-Type"), "application/json");
    Allocate(Lobby, " ", "club");
    EXPECT_EQ(LastBody(),
        R"({"userToken":"token","gameServerProtocolVersion":"1.4.0","destinationActivityId":"club"})");
    Allocate(Lobby, "PR7");
    EXPECT_THAT(LastBody(), HasSubstr("\"1.4.0-PR7\""));
}

TEST_F(LobbyTest, AServerWithAnEmptyOwnerIdIsAPrivateServer) {
    const std::string server =
        R"({"successful": true, "gameServerAddress": "127.0.0.1", "gameServerPort": 7000, "gameServerUdpPort": 0,
            "gameServerType": "activity")";
    Answer(200, server + "}");
    EXPECT_EQ(Allocate(Lobby)->GameServerType(), IServer::ServerType::RegularActivity);
    Answer(200, server + R"(, "gameServerOwnerId": ""})");
    EXPECT_EQ(Allocate(Lobby)->GameServerType(), IServer::ServerType::PrivateServer);
}

TEST_F(LobbyTest, AFailureContainsTheLobbysReason) {
    Answer(
        200, R"({"successful": false, "failureReason": "NO_AVAILABLE_SLOT", "failureDescription": "Full"})");
    EXPECT_EQ(Refusal(Lobby), "NO_AVAILABLE_SLOT: Full");
    Answer(503, "TARGET_PROTOCOL_MISMATCH");
    EXPECT_THAT(Refusal(Lobby), HasSubstr("TARGET_PROTOCOL_MISMATCH"));
    for (const char* body : {"", "<html>", "[]", R"({"successful": true, "gameServerUdpPort": 70000})"}) {
        Answer(200, body);
        EXPECT_NE(Refusal(Lobby), "") << body;
    }
    Service.On("POST", "/lobby/allocation",
        [](const auto&, httplib::Response& response) { response.set_redirect("/elsewhere", 307); });
    EXPECT_THAT(Refusal(Lobby), HasSubstr("307"));
    EXPECT_EQ(Service.Requests().back().path, "/lobby/allocation") << "The token must not go elsewhere.";
    EXPECT_THROW(Make<ExternalGravelwingLobby>(std::nullopt, 10), ArgumentError);
    EXPECT_THROW(Make<ExternalGravelwingLobby>(Uri("lobby/base"), 10), ArgumentError);
}

TEST_F(LobbyTest, DevelopersMayTypeAnAddressOrATestBuild) {
    const auto lobby = Make<DirectConnectUriLobby>(std::nullopt, Lobby);
    Allocate(lobby);
    EXPECT_THAT(LastBody(), HasSubstr("\"1.4.0\""));
    lobby->SetTarget("PR12");
    Allocate(lobby);
    EXPECT_THAT(LastBody(), HasSubstr("\"1.4.0-PR12\""));
    Allocate(lobby, "PR13", "club");
    EXPECT_THAT(LastBody(), HasSubstr("\"1.4.0-PR13\",\"destinationActivityId\":\"club\""));

    const std::size_t requestCount = Service.Requests().size();
    lobby->SetTarget("127.0.0.1:7000?udp=7001");
    EXPECT_EQ(lobby->ProtocolSuffix(), std::nullopt);
    EXPECT_EQ(Allocate(lobby, "PR13", "club")->GameServerType(), IServer::ServerType::Default);
    lobby->SetTarget("127.0.0.1:7000?udp=x");
    EXPECT_THROW((void)Allocate(lobby), FormatError);
    EXPECT_THROW(lobby->SetTarget("host:no port"), FormatError);
    EXPECT_THROW((void)Allocate(Make<DirectConnectUriLobby>(Uri("HTTP://example.com"), Lobby)),
        ArgumentOutOfRangeError);
    EXPECT_EQ(Service.Requests().size(), requestCount);
    lobby->SetTarget(" ");
    EXPECT_EQ(lobby->Uri(), std::nullopt);
}

}
