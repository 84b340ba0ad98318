#include "boot/InWorldTest.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"
#include "privateserver/PrivateServerService.h"
#include "privateserver/PrivateServerUtils.h"
#include "session/connection/UserSession.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "session/lobby/ExternalGravelwingLobby.h"
#include "social/friends/FriendService.h"
#include "support/HttpServer.h"
#include "world/profile/ReadOnlyUserProfile.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace PrivateServer::API;
using Connection::ExternalGravelwingLobby;
using Connection::ILobby;
using FriendsSystem::FriendshipStatus;
using PrivateServer::Service::PrivateServerService;
using PrivateServer::Service::PrivateServerUtils;
using PrivateServer::Service::Data::PrivateServerMemberStatus;
using Server::IServer;
using Server::DataStructures::UserId;
using testing::IsEmpty;
using testing::SizeIs;
using Utils::ServiceLocator;

// Replaces the game's lobby, and returns the former one.
Ref<ILobby> UseLobby(Ref<ILobby> lobby) {
    const Ref<ILobby> former = ServiceLocator::Get<ILobby>();
    ReplaceService<ILobby>(lobby);
    return former;
}

// A lobby at an address where no server listens.
Ref<ILobby> DeadLobby() {
    return Make<ExternalGravelwingLobby>(Uri("http://127.0.0.1:1"), 1);
}

class PrivateServersTest : public InWorldTest {
protected:
    static PrivateServerService& Service() { return *ServiceLocator::Get<PrivateServerService>(); }

    static IServer::ServerType ServerType() { return Controller().CurrentServerType(); }

    void WaitForServer(IServer::ServerType type) {
        TurnUntil([=, this] { return TryToReachHud() && ServerType() == type; }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    template <class TError, class T>
    bool FailsWith(const Task<T>& task) {
        TurnUntil([&] { return task.IsCompleted(); }, SecondsPerFrame);
        try {
            (void)task.Get();
        } catch (const TError&) {
            return true;
        }
        return false;
    }

    std::string MakeHome() { return Await(Service().CreatePrivateServer("Home")).ServerId; }

    // Makes a user of the servers a friend, on this client only.
    static void Befriend(const UserId& user, const std::string& nickname) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(user, ProfileSystem::UserProfileValues{nickname});
        ServiceLocator::Get<Friends::FriendService>()->UpdateFriendshipFromServer(user,
            Make<FriendsSystem::ReadOnlyFriendshipEntry>(
                profile, profile->NicknameHash(), FriendshipStatus::ESTABLISHED, true),
            false);
    }

    PrivateServerMemberStatus StatusOfFriend(const std::string& server) {
        const auto friends = Await(Service().GetFriendsListWithServerMemberStatus(server));
        EXPECT_THAT(friends, SizeIs(1));
        return friends.front().MemberStatus;
    }
};

TEST_F(PrivateServersTest, APlayerHasOneServerAndDecidesWhoIsAMember) {
    EXPECT_FALSE(Await(Service().GetOwnedServer()));
    const std::string home = MakeHome();
    EXPECT_EQ(Await(Service().SetServerName("New home")).ServerId, home);
    const auto owned = Await(Service().GetOwnedServer());
    EXPECT_EQ(owned->ServerName, "New home");
    EXPECT_EQ(owned->PlayerName, "Robin#001");
    Await(Service().SetServerOffline(home));
    using AlreadySet = Response::StatusAlreadySetAPIError::StatusAlreadySetPlatformAPIError;
    EXPECT_TRUE(FailsWith<AlreadySet>(Service().SetServerOffline(home)));
    Await(Service().SetServerOnline(home));

    const UserId other("guest-1");
    Befriend(other, "Bruno#001");
    EXPECT_EQ(StatusOfFriend(home), PrivateServerMemberStatus::Uninvited);
    Await(Service().SendPrivateServerInvitation(other, home));
    EXPECT_EQ(StatusOfFriend(home), PrivateServerMemberStatus::InvitedServerMember);
    EXPECT_TRUE(FailsWith<Exceptions::PrivateServerInviteAlreadyExistError>(
        Service().SendPrivateServerInvitation(other, home)));
    EXPECT_TRUE(FailsWith<Exceptions::PrivateServerNonExistentError>(
        Service().SendPrivateServerInvitation(UserId("nobody"), home)));
    Await(Service().RevokeServerInvitation(home, other));
    EXPECT_THAT(Await(Service().GetServerPendingInvites(home)), IsEmpty());
    EXPECT_TRUE(
        FailsWith<Exceptions::PrivateServerNonExistentError>(Service().RemovePlayerMembership(home, other)));
}

TEST_F(PrivateServersTest, AFriendWhoAcceptsMeanwhileIsListedAsAMember) {
    const std::string home = MakeHome();
    Befriend(UserId("guest-1"), "Bruno#001");
    // He accepts as soon as the first list has been sent.
    std::atomic hasAccepted = false;
    HttpServer platform;
    const auto serve = [&](const std::string& list, bool isForMembers) {
        platform.On("GET", "/servers/" + home + "/" + list,
            [&hasAccepted, list, isForMembers](const auto&, httplib::Response& response) {
                const bool isListed = hasAccepted.exchange(true) == isForMembers;
                response.set_content(
                    "{\"" + list + "\": [" + (isListed ? R"({"userId": "guest-1"})" : "") + "]}",
                    "text/json");
            });
    };
    serve("members", true);
    serve("invites", false);
    Part<PrivateServerPlatformSettings>().MembershipHost = platform.Url("");
    EXPECT_EQ(StatusOfFriend(home), PrivateServerMemberStatus::ServerMember);
}

TEST_F(PrivateServersTest, ANewPlayerHasAnInvitationThatHeCanAccept) {
    TurnUntil([] { return Service().InvitationListCount() == 1; }, SecondsPerFrame);
    EXPECT_TRUE(Service().HasNewInvitations());
    Service().MarkInvitationsSeen();
    EXPECT_FALSE(Service().HasNewInvitations());
    const auto invitations = Await(Service().GetServerInvitations());
    ASSERT_THAT(invitations, SizeIs(1));
    const std::string server = invitations.front().ServerId;
    EXPECT_EQ(invitations.front().PlayerName, "Bruno#001");
    EXPECT_TRUE(FailsWith<Exceptions::NotOwnerError>(
        Service().SendPrivateServerInvitation(UserId("guest-1"), server)));
    Await(Service().AcceptInvitation(server));
    EXPECT_THAT(Await(Service().GetServerInvitations()), IsEmpty());
    EXPECT_EQ(Await(Service().GetSubscribedServers()), invitations);
    Await(Service().LeaveServerMembership(server));
    EXPECT_TRUE(FailsWith<Exceptions::NotMemberOfServerError>(Service().LeaveServerMembership(server)));
    EXPECT_TRUE(FailsWith<Exceptions::PrivateServerNonExistentError>(Service().AcceptInvitation(server)));
}

TEST_F(PrivateServersTest, APlayerGoesToHisServerAndBack) {
    const std::string home = MakeHome();
    EXPECT_TRUE(PrivateServerUtils::CanChangeTheme());
    Await(Controller().Connection()->PrivateServer->UpdatePrivateServerTheme(
        GameController::APOCALYPTIC_SERVER_ID, home));
    EXPECT_FALSE(CanPress("Leave"));

    // The second call does nothing.
    PrivateServerUtils::AllocateAndConnectToServer(home);
    PrivateServerUtils::AllocateAndConnectToServer("elsewhere");
    WaitForServer(IServer::ServerType::PrivateServer);
    EXPECT_EQ(ServiceLocator::Get<GameController>()->CurrentTheme(), GameController::APOCALYPTIC_SERVER_ID);
    EXPECT_EQ(Screens().PopupStackCount(), 0);
    EXPECT_EQ(Await(Service().GetCurrentPrivateServerDetails())->ServerId, home);

    // If no server lets the player in, he stays.
    const Ref<ILobby> lobby = UseLobby(DeadLobby());
    Press("Leave");
    WaitForScreen("Message");
    Press("Cancel");
    WaitForScreen("Loading");
    TurnUntil([&] { return TryToReachHud(); }, 0.1);
    EXPECT_EQ(ServerType(), IServer::ServerType::PrivateServer);
    UseLobby(lobby);
    Press("Leave");
    WaitForScreen("Message");
    Press("Cancel");
    WaitForServer(IServer::ServerType::Default);
    EXPECT_EQ(ServiceLocator::Get<GameController>()->CurrentTheme(), GameController::DEFAULT_SERVER_ID);
    EXPECT_FALSE(CanPress("Leave"));
}

TEST_F(PrivateServersTest, ReturningToTheSameServerIsOnlyPossibleAfterAPause) {
    const std::string home = MakeHome();
    // This theme does not exist, so the player enters without a theme.
    Await(Controller().Connection()->PrivateServer->UpdatePrivateServerTheme(4711, home));
    Await(PrivateServerUtils::AllocateAndConnectToServerAsync(home));
    const auto connection = Controller().Connection();
    const auto tryAgain = [&] {
        TurnUntil([&] { return TryToReachHud(); }, SecondsPerFrame);
        Await(PrivateServerUtils::AllocateAndConnectToServerAsync(home));
        return Controller().Connection() != connection;
    };
    EXPECT_FALSE(tryAgain());
    // The pause doesn't grow when the system's clock is set back.
    Clock::SetUtcNow(Clock::UtcNow() - std::chrono::minutes(10));
    Turn(1, PrivateServerUtils::RETRY_WAIT_SECONDS);
    EXPECT_TRUE(tryAgain());

    PrivateServerUtils::UpdateThemeChange();
    Turn(1, 20);
    EXPECT_FALSE(PrivateServerUtils::CanChangeTheme());
    Turn(0.1);
    EXPECT_TRUE(PrivateServerUtils::CanChangeTheme());
}

class ApocalypticWorldTest : public GameTest {
protected:
    ApocalypticWorldTest() {
        UseBackend();
        Begin();
    }
};

TEST_F(ApocalypticWorldTest, ANewPlayerCanBeginInTheApocalypticWorld) {
    const Ref<ILobby> lobby = UseLobby(DeadLobby());
    Press("New player");
    Press("Apocalypse");
    EXPECT_FALSE(CanPress("Apocalypse"));
    TurnUntil([] { return FrontScreen() == "ChooseTheme" && CanPress("Apocalypse"); }, 0.1);
    const UserId account = Controller().Session()->UserId;

    UseLobby(lobby);
    Turn(1, 15);
    Press("Apocalypse");
    WaitForScreen("TermsAndPrivacy");
    EXPECT_EQ(Controller().Session()->UserId, account);
    EXPECT_EQ(Controller().CurrentServerType(), IServer::ServerType::RegularActivity);
    EXPECT_EQ(ServiceLocator::Get<GameController>()->CurrentTheme(), GameController::APOCALYPTIC_SERVER_ID);
}

}
