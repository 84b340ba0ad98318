#include "localserver/PrivateServers.h"

#include "localserver/SimulatedPlayer.h"
#include "net/server/GravelwingServer.h"
#include "session/connection/UserSession.h"
#include "session/features/ActivityFeature.h"
#include "session/features/FriendsFeature.h"
#include "session/features/PrivateServerFeature.h"
#include "session/features/RoomChangeFeature.h"
#include "session/friends/FriendExceptions.h"
#include "session/WorldServerTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Server::Generated;
using LocalServer::Rooms;
using PrivateServer::Server::PrivateServerFeature;
using Server::ResponseException;
using Server::DataStructures::ActivityId;
using Server::DataStructures::UserId;
using Server::Gravelwing::GravelwingServer;
using testing::ElementsAre;
using testing::IsEmpty;

class PrivateServersTest : public WorldServerTest {
protected:
    PrivateServerFeature& Feature(const Client& client) { return *client.Server().PrivateServer; }

    // The themes that a client's later connections report.
    struct ReceivedThemes : Counted {
        std::vector<int> Themes;
        std::vector<int> RoomThemes;
    };

    static Ref<ReceivedThemes> Listen(const Client& client) {
        const auto received = Make<ReceivedThemes>();
        client.Controller->ServerChanged().Subscribe([received](const auto& connection) {
            if (!connection)
                return;
            PrivateServerFeature& feature = *connection->PrivateServer;
            feature.CurrentThemeChanged().Subscribe(
                [received](const int& theme) { received->Themes.push_back(theme); });
            feature.RoomThemeChanged().Subscribe(
                [received](int theme) { received->RoomThemes.push_back(theme); });
        });
        return received;
    }

    // Connects to the server with this id as the lobby would; "" is the public server.
    void GoTo(const Client& client, const std::string& destination) {
        const std::string userId = client.Controller->Session()->UserId.ToString();
        const auto [refusal, owner] = Server.Locked([&] {
            auto& servers = World.PrivateServers();
            const LocalServer::PrivateServer* server = servers.Find(destination);
            return std::pair(servers.SetDestination(userId, destination),
                server ? std::optional(server->Owner) : std::nullopt);
        });
        ASSERT_EQ(refusal, "");
        Await(client.Controller->Connect(Make<GravelwingServer>(
            "127.0.0.1", Server.TcpPort(), Server.UdpPort(), destination.empty() ? "" : "activity", owner)));
    }

    // The reply with which the game server refuses the request, or none.
    template <class Response, class T>
    std::optional<Response> RefusalOf(const Task<T>& request) {
        TurnUntil([&] { return request.IsCompleted(); });
        try {
            (void)request.Get();
        } catch (const ResponseException<Response>& refusal) {
            return refusal.Response();
        }
        return {};
    }
};

TEST_F(PrivateServersTest, TheOwnersThemeReachesEverybodyOnTheServer) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    Server.Locked([&] { World.PrivateServers().Find(home)->Members = {"ben"}; });
    EXPECT_TRUE(Await(Feature(ana).UpdatePrivateServerTheme(800002, home)));

    const Client ben = Enter("ben");
    const Ref<ReceivedThemes> received = Listen(ben);
    const std::vector<int>& roomThemes = received->RoomThemes;
    GoTo(ben, home);
    TurnUntil([&] { return roomThemes.size() == 1; });
    EXPECT_EQ(Await(Feature(ben).GetCurrentPrivateServerDetails()).OwnerId, UserId("ana"));

    // Each room that the player enters reports the theme again.
    ben.Entities->RemoveAllEntities();
    Await(ben.Server().RoomChange->ChangeRoom(RoomType::MAIN));
    TurnUntil([&] { return roomThemes.size() == 2; });
    EXPECT_TRUE(Await(Feature(ana).UpdatePrivateServerTheme(800001, home)));
    TurnUntil([&] { return roomThemes.size() == 3; });
    EXPECT_THAT(received->Themes, ElementsAre(800002, 800001));
    EXPECT_THAT(roomThemes, ElementsAre(800002, 800002, 800001));
}

TEST_F(PrivateServersTest, ThemesReceivedWhileTheSceneLoadsAreAppliedInOrder) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    const Ref<ReceivedThemes> received = Listen(ana);
    const std::vector<int>& themes = received->RoomThemes;
    GoTo(ana, home);
    TurnUntil([&] { return themes.size() == 1; });
    // She is on her way to another room of the server.
    ana.Entities->SetBetweenRooms(true);
    ana.Entities->RemoveAllEntities();
    ana.Entities->Dispatcher().SetPaused(true);
    for (const int theme : {800002, 800001})
        EXPECT_TRUE(Await(Feature(ana).UpdatePrivateServerTheme(theme, home)));
    EXPECT_EQ(themes.size(), 1u);
    ana.Entities->Dispatcher().SetPaused(false);
    TurnUntil([&] { return themes.size() == 3; });
    EXPECT_THAT(themes, ElementsAre(800001, 800002, 800001));
}

TEST_F(PrivateServersTest, APublicRoomShowsItsThemeOnlyOnRequest) {
    const Client ana = Enter("ana");
    std::vector<int> themes;
    Feature(ana).RoomThemeChanged().Subscribe([&](int theme) { themes.push_back(theme); });
    PrivateServerSettingsState state;
    state.set_entityid("settings");
    state.set_selectedtheme(800002);
    Server.Locked(
        [&] { Server.SendToRoom(1, LocalServer::Wire::RoomEvent("pvsvrstsu", state.SerializeAsString())); });
    EXPECT_TRUE(RefusalOf<GetPrivateServerDetailsResponse>(Feature(ana).GetCurrentPrivateServerDetails()));
    EXPECT_THAT(themes, IsEmpty());
    Await(Feature(ana).SetDefaultTheme());
    TurnUntil([&] { return !themes.empty(); });
    EXPECT_THAT(themes, ElementsAre(PrivateServerFeature::DEFAULT_THEME_ID));
}

TEST_F(PrivateServersTest, OnlyTheOwnerCanChangeAServer) {
    const Client ana = Enter("ana");
    const Client ben = Enter("ben");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    const std::vector<std::pair<const char*, ActivatePrivateServerError>> names = {{"ab", NAME_TOO_SHORT},
        {"a name that nobody remembers", NAME_TOO_LONG}, {"ho#me", NAME_INVALID_CHARACTERS},
        {"idiots", NAME_PROFANE}, {"Home", NAME_ALREADY_USED}};
    for (const auto& [name, error] : names) {
        const auto refusal = RefusalOf<ActivatePrivateServerResponse>(Feature(ben).CreatePrivateServer(name));
        ASSERT_TRUE(refusal) << name;
        EXPECT_EQ(refusal->error(), error) << name;
    }
    EXPECT_EQ(Await(Feature(ana).CreatePrivateServer("New home")).ServerId, home);
    EXPECT_EQ(Await(Feature(ana).GetOwnPrivateServer(home))->CurrentTheme, 800001);
    EXPECT_FALSE(Await(Feature(ben).GetOwnPrivateServer(home)));
    EXPECT_FALSE(Await(Feature(ben).UpdatePrivateServerTheme(800002, home)));
    EXPECT_FALSE(Await(Feature(ana).UpdatePrivateServerTheme(0, home)));

    Server.Locked([&] { World.PrivateServers().Find(home)->Members = {"ben"}; });
    GoTo(ben, home);
    EXPECT_TRUE(RefusalOf<KickUserResponse>(Feature(ana).KickUserFromServer(UserId("ben"))))
        << "She is not there.";
    GoTo(ana, home);
    EXPECT_TRUE(RefusalOf<KickUserResponse>(Feature(ben).KickUserFromServer(UserId("ana"))));
    Await(Feature(ana).KickUserFromServer(UserId("ben")));
    TurnUntil([&] { return !ben.Controller->Connection(); });
    EXPECT_TRUE(ana.Controller->Connection());
}

TEST_F(PrivateServersTest, OnlyMembersCanEnterAServer) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    Server.Locked([&] {
        LocalServer::PrivateServers& servers = World.PrivateServers();
        LocalServer::PrivateServer& server = *servers.Find(home);
        EXPECT_EQ(servers.SetDestination("ben", home), "ACTIVITY_NOT_ALLOWED");
        server.Members = {"ben"};
        EXPECT_EQ(servers.SetDestination("ben", home), "");
        server.IsOnline = false;
        EXPECT_EQ(servers.SetDestination("ana", home), "ACTIVITY_NOT_ALLOWED");
        EXPECT_EQ(servers.SetDestination("ana", "elsewhere"), "ACTIVITY_NOT_FOUND");
        server.IsOnline = true;
    });

    // Players can't follow a friend to a private server.
    const Client ben = Enter("ben");
    EXPECT_EQ(World.PrivateServers().PlayersOn(home), 1u) << "Where he was sent last.";
    Server.Locked([&] {
        World.Profiles().Of("ana").Friends["ben"] = ESTABLISHED;
        World.Profiles().Of("ben").Friends["ana"] = ESTABLISHED;
    });
    EXPECT_THROW((void)Await(ana.Server().Friends->VisitFriend(UserId("ben"))),
        Friends::Exceptions::TeleportToFriendException);
    GoTo(ben, std::string(LocalServer::PrivateServers::ApocalypticWorld));
    EXPECT_EQ(Await(ana.Server().Friends->VisitFriend(UserId("ben"))).gameservertype(), "activity");
}

TEST_F(PrivateServersTest, WhoIsNoLongerAMemberLogsInToThePublicServer) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    LocalServer::PrivateServers& servers = World.PrivateServers();
    const auto countAt = [&](const std::string& server) {
        return Server.Locked([&] { return servers.PlayersOn(server); });
    };
    Server.Locked([&] {
        servers.Find(home)->Members = {"ben"};
        EXPECT_EQ(servers.SetDestination("ben", home), "");
    });
    const Client ben = Enter("ben");
    EXPECT_EQ(countAt(home), 1u);
    Await(ben.Controller->Disconnect());
    Server.Locked([&] { servers.Find(home)->Members.clear(); });
    Enter("ben");
    EXPECT_EQ(countAt(home), 0u);
    EXPECT_EQ(countAt(""), 2u);
}

TEST_F(PrivateServersTest, ALoginToAServerThatWasClosedMeanwhileLeadsToThePublicOne) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    LocalServer::PrivateServers& servers = World.PrivateServers();
    Server.Locked([&] {
        servers.Find(home)->Members = {"ben"};
        EXPECT_EQ(servers.SetDestination("ben", home), "");
        servers.Find(home)->IsOnline = false;
    });
    const Client ben = Enter("ben");
    EXPECT_EQ(Server.Locked([&] { return servers.PlayersOn(home); }), 0u);
}

TEST_F(PrivateServersTest, AFullServerRefusesNewPlayers) {
    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}, {5, 0, 0}}};
    LocalServer::PrivateServers& servers = World.PrivateServers();
    for (const std::string& place : {home, std::string(servers.ApocalypticWorld)}) {
        std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> others;
        for (unsigned number = 0; number < 15; ++number) {
            const std::string user = LocalServer::SimulatedPlayer::UserIdOf(number);
            Server.Locked([&] {
                if (place == home)
                    servers.Find(home)->Members.push_back(user);
                EXPECT_EQ(servers.SetDestination(user, place), "") << number;
            });
            others.push_back(std::make_unique<LocalServer::SimulatedPlayer>(
                Server.TcpPort(), Server.UdpPort(), square, number));
        }
        double now = 0;
        TurnUntil([&] {
            now += 0.02;
            for (const auto& other : others)
                other->Update(now);
            return Server.Locked([&] { return servers.PlayersOn(place) == others.size(); });
        });
        EXPECT_EQ(Server.Locked([&] { return servers.SetDestination("ana", place); }), "NO_AVAILABLE_SLOT");
        EXPECT_EQ(Server.Locked([&] { return servers.SetDestination(others.front()->UserId(), place); }), "");
    }
}

TEST_F(PrivateServersTest, SimulatedPlayersVisitTheFriendWhoInvitesThem) {
    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}, {5, 0, 0}}};
    const std::string hugo = LocalServer::SimulatedPlayer::UserIdOf(7);
    LocalServer::SimulatedPlayer other(Server.TcpPort(), Server.UdpPort(), square, 7, "", [&] {
        return Server.Locked([&] { return World.PrivateServers().FollowHosts(hugo, Rooms::OtherSquare); });
    });
    double now = 0;
    const auto isAt = [&](const std::string& server) {
        other.Update(now += 0.02);
        return Server.Locked([&] {
            const LocalServer::Player* player = World.PrivateServers().World().Find(hugo);
            if (!other.IsInWorld() || !player)
                return false;
            const LocalServer::PrivateServer* place = World.PrivateServers().At(*player->Room);
            return place ? place->Id == server : server.empty() && player->Room->Id == Rooms::OtherSquare;
        });
    };
    TurnUntil([&] { return isAt(""); });

    const Client ana = Enter("ana");
    const std::string home = Await(Feature(ana).CreatePrivateServer("Home")).ServerId;
    Server.Locked([&] { World.PrivateServers().Find(home)->Invited = {hugo}; });
    GoTo(ana, home);
    TurnUntil([&] { return isAt(home); });
    Server.Locked([&] {
        EXPECT_THAT(World.PrivateServers().Find(home)->Members, ElementsAre(hugo));
        World.PrivateServers().Find(home)->Members.clear();
    });
    TurnUntil([&] { return isAt(""); });
}

TEST_F(PrivateServersTest, SimulatedPlayersComeToTheApocalypticWorldWhileSomebodyWorksThere) {
    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}, {5, 0, 0}}};
    const std::string hugo = LocalServer::SimulatedPlayer::UserIdOf(7);
    const std::string night(LocalServer::PrivateServers::ApocalypticWorld);
    LocalServer::SimulatedPlayer other(Server.TcpPort(), Server.UdpPort(), square, 7, "", [&] {
        return Server.Locked(
            [&] { return World.PrivateServers().FollowHosts(hugo, World.RoomForSimulatedPlayers()); });
    });
    double now = 0;
    const auto isAt = [&](const std::string& server) {
        other.Update(now += 0.02);
        return Server.Locked([&] {
            const LocalServer::Player* player = World.PrivateServers().World().Find(hugo);
            return other.IsInWorld() && player && World.PrivateServers().IdOf(player->Room->Id) == server;
        });
    };
    const Client ana = Enter("ana");
    ana.Server().Activity->SendChangeActivity(ActivityId::Bartender);
    TurnUntil([&] { return isAt(""); });
    GoTo(ana, night);
    ana.Server().Activity->SendChangeActivity(ActivityId::Bartender);
    TurnUntil([&] { return isAt(night); });
    ana.Server().Activity->SendChangeActivity({});
    TurnUntil([&] { return isAt(""); });
}

}
