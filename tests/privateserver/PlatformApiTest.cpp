/*
 * Tests the two platform clients of the private servers against a local HTTP server. Each test
 * sets the server's answers, makes a call and looks at the result or at the type name of the
 * failure, and often at the request that arrived. The fixture points both hosts at the server and
 * pumps the engine until a call is done. The tests cover addresses and status codes, the reading
 * of lists, the encoding of ids, redirects and broken replies.
 */
#include "engine/values/TypeName.h"
#include "privateserver/api/PrivateServerMembershipPlatformAPI.h"
#include "privateserver/api/PrivateServerMetadataPlatformAPI.h"
#include "privateserver/api/PrivateServerPlatformSettings.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::PrivateServer;
using API::Data::ActivityPublicationStatus;
using Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId;
using Service::Data::PrivateServerData;
using Service::Data::PrivateServerMemberEntry;
using Service::Data::PrivateServerMemberStatus;
using testing::ElementsAre;
using testing::IsEmpty;

class PlatformApiTest : public EngineTest {
protected:
    // The clients are members, so they exist before this body runs. They therefore have to read
    // the hosts from the settings when a call is made, not when they are constructed.
    PlatformApiTest() { Part<API::PrivateServerPlatformSettings>() = {Server.Url("/v1"), Server.Url("/v2")}; }

    // Gives a status with no body. The table test sets several statuses for one path in turn, so
    // the latest answer has to win.
    void Answer(const std::string& method, const std::string& path, int status) {
        Server.On(method, path, [=](const auto&, httplib::Response& response) { response.status = status; });
    }

    // The type name of the exception that the call fails with, or "".
    template <class T>
    std::string FailureOf(const Task<T>& call) {
        // The call may need turns of the engine to finish, so waiting without them could hang.
        TurnUntil([&] { return call.IsCompleted(); });
        try {
            (void)call.Get();
            // Get throws the failure of the call, so this line is reached only on success.
            return "";
        } catch (const std::exception& failure) {
            return ShortTypeName(failure);
        }
    }

    // Declared before the clients, so it is constructed before them and destroyed after them.
    HttpServer Server;
    const Ref<API::PrivateServerMembershipPlatformAPI> Membership =
        Make<API::PrivateServerMembershipPlatformAPI>("token");
    const Ref<API::PrivateServerMetadataPlatformAPI> Metadata =
        Make<API::PrivateServerMetadataPlatformAPI>("token");
};

TEST_F(PlatformApiTest, EachCallHasItsAddressAndItsFailures) {
    struct Case {
        std::string Method;
        std::string Path;
        // A function and not a running task, because the server's answer must be set before the
        // call starts.
        std::function<Task<>()> Call;
        // From status to failure, where "" stands for success. The map runs through the statuses
        // in ascending order, whatever order they are written in.
        std::map<int, std::string> Failures;
    };

    const std::string usual = "PrivateServerPlatformAPIError";
    const std::string notOwner = "NotOwnerError";
    const std::string nonExistent = "PrivateServerNonExistentError";
    const std::string alreadySet = "StatusAlreadySetPlatformAPIError";
    // One status can mean different things: 403 is NotOwnerError for removing a member but the
    // usual error for accepting an invite, and 304 is a success for sending an invite but a
    // failure for deactivating a server.
    const std::vector<Case> cases = {
        {"DELETE", "/v1/servers/abc/members/u1",
            [&] { return Membership->DeleteMemberFromServer("abc", UserId("u1")); },
            {{403, notOwner}, {404, nonExistent}, {409, usual}, {204, ""}}},
        {"DELETE", "/v1/servers/abc/invites/u1",
            [&] { return Membership->DeletePendingInvite("abc", UserId("u1")); },
            {{403, notOwner}, {404, nonExistent}, {500, usual}}},
        {"PUT", "/v1/invites/abc/invite/u1",
            [&] { return Membership->PutPrivateServerInvite("abc", UserId("u1")); },
            {{403, notOwner}, {404, nonExistent}, {409, "PrivateServerInviteAlreadyExistError"}, {304, ""}}},
        {"PUT", "/v1/invites/abc/accept", [&] { return Membership->AcceptPrivateServerInvite("abc"); },
            {{404, nonExistent}, {403, usual}, {200, ""}}},
        {"PUT", "/v1/invites/abc/refuse", [&] { return Membership->RefusePrivateServerInvite("abc"); },
            {{404, nonExistent}, {401, usual}}},
        {"DELETE", "/v1/memberships/abc", [&] { return Membership->DeletePrivateServerMembership("abc"); },
            {{404, "NotMemberOfServerError"}, {403, usual}, {304, usual}}},
        {"POST", "/v2/activities/abc/activate", [&] { return Metadata->PutServerOnline("abc"); },
            {{409, alreadySet}, {403, usual}, {200, ""}}},
        {"POST", "/v2/activities/abc/deactivate", [&] { return Metadata->PutServerOffline("abc"); },
            {{409, alreadySet}, {304, usual}}},
    };
    for (const Case& call : cases) {
        for (const auto& [status, failure] : call.Failures) {
            Answer(call.Method, call.Path, status);
            EXPECT_EQ(FailureOf(call.Call()), failure) << call.Path << " " << status;
            // The latest request is the one just made, as each call is finished before the next
            // begins.
            const httplib::Request request = Server.Requests().back();
            EXPECT_EQ(request.method + " " + request.target, call.Method + " " + call.Path);
            EXPECT_EQ(request.get_header_value("Authorization"), "Bearer token");
            // These calls send no body, not even those with PUT or POST, so they must not declare
            // a type for one.
            EXPECT_FALSE(request.has_header("Content-Type"));
            EXPECT_EQ(request.body, "");
        }
    }
}

TEST_F(PlatformApiTest, ReadsListsOfServersAndPeople) {
    // The first server has 12 people but room for 10, and its room is expected to be raised to 12.
    // Its status is read without regard to case. The second has a status that isn't known, which
    // counts as Active, and its missing texts become empty.
    Server.Serve("/v1/memberships", R"({"servers": [
        {"serverId": "s1", "serverName": "Home", "ownerId": "u1", "ownerNickname": "Mia#001",
            "serverStatus": "inACTIVE", "ccu": 12, "maxOccupation": 10, "other": []},
        {"serverStatus": "paused", "maxOccupation": 20, "ccu": 3}]})");
    EXPECT_THAT(Await(Membership->GetPrivateServerMemberships()),
        ElementsAre(PrivateServerData("s1", "Home", "Mia#001", 12, 12, ActivityPublicationStatus::Inactive),
            PrivateServerData("", "", "", 3, 20, ActivityPublicationStatus::Active)));
    // A reply without the list counts as an empty list.
    Server.Serve("/v1/invites", "{}");
    EXPECT_THAT(Await(Membership->GetUserPendingInvites()), IsEmpty());

    // The last brace closes the object that is opened in front of this text below. Unlike a
    // server's status, a person's is read with regard to case: "ONLINE" is online, "online" is
    // not.
    const std::string people = R"([{"userId": "u1", "userNickname": "Mia#001", "status": "ONLINE"},
        {"userId": "u2", "userNickname": "Ana#002", "status": "online"}]})";
    Server.Serve("/v1/servers/s1/members", R"({"members": )" + people);
    Server.Serve("/v1/servers/s1/invites", R"({"invites": )" + people);
    const auto expect = [](const std::vector<PrivateServerMemberEntry>& entries,
                            PrivateServerMemberStatus status) {
        // Stops here if the size is wrong, since the lines below index both entries.
        ASSERT_EQ(entries.size(), 2u);
        EXPECT_EQ(entries[0].UserId, UserId("u1"));
        EXPECT_EQ(entries[0].UserNickname, "Mia#001");
        EXPECT_TRUE(entries[0].OnlineStatus);
        EXPECT_FALSE(entries[1].OnlineStatus);
        EXPECT_EQ(entries[1].MemberStatus, status);
    };
    // The replies hold the same people, so the member status can come only from which list was
    // asked for.
    expect(Await(Membership->GetPrivateServerMembers("s1")), PrivateServerMemberStatus::ServerMember);
    expect(Await(Membership->GetPendingInvites("s1")), PrivateServerMemberStatus::InvitedServerMember);

    // This reply has other field names and no room given. The expected room is 15, or the number
    // of people if that is higher: 18 people give 18, and 4 give 15.
    Server.On("POST", "/v2/activities/searchByUser", [](const auto&, httplib::Response& response) {
        response.set_content(
            R"({"activities": [{"id": "s1", "name": "Home", "userNickname": "Mia#001", "status": "ERROR",
                "ccu": 18, "tags": ["a"], "type": 1}, {"ccu": 4}]})",
            "application/json");
    });
    EXPECT_THAT(Await(Metadata->GetOwnedPrivateServerList("Mia#001")),
        ElementsAre(PrivateServerData("s1", "Home", "Mia#001", 18, 18, ActivityPublicationStatus::Error),
            PrivateServerData("", "", "", 4, 15, ActivityPublicationStatus::Active)));
    // The nickname travels in the body, so this call does need a content type.
    const httplib::Request search = Server.Requests().back();
    EXPECT_EQ(search.body, R"({"userNickname":"Mia#001"})");
    EXPECT_EQ(search.get_header_value("Content-Type"), "application/json");
}

TEST_F(PlatformApiTest, AnIdCannotLeadToAnotherAddress) {
    // The server matches the decoded path, so the answer is registered with the plain id.
    Answer("PUT", "/v1/invites/a/../b c%/accept", 200);
    EXPECT_EQ(FailureOf(Membership->AcceptPrivateServerInvite("a/../b c%")), "");
    // The raw target shows the encoding: the slash, space and percent sign are escaped while the
    // dots stay, so the id remains a single part of the path.
    EXPECT_EQ(Server.Requests().back().target, "/v1/invites/a%2F..%2Fb%20c%25/accept");
    // Percent encoding leaves dots as they are and has nothing to escape in an empty id, so these
    // ids have to be refused as a whole.
    for (const char* id : {"", ".", ".."}) {
        EXPECT_EQ(FailureOf(Membership->DeletePrivateServerMembership(id)), "PrivateServerPlatformAPIError");
        EXPECT_EQ(FailureOf(Metadata->PutServerOnline(id)), "PrivateServerPlatformAPIError");
    }
    // Just the accept call from above. The refused ids have failed before anything was sent.
    EXPECT_EQ(Server.Requests().size(), 1u);
}

TEST_F(PlatformApiTest, ARedirectIsAFailure) {
    // Status 307 asks the client to repeat the request with the same method at the new address.
    Server.On("PUT", "/v1/invites/abc/accept",
        [](const auto&, httplib::Response& response) { response.set_redirect("/elsewhere", 307); });
    EXPECT_EQ(FailureOf(Membership->AcceptPrivateServerInvite("abc")), "PrivateServerPlatformAPIError");
    EXPECT_EQ(Server.Requests().size(), 1u) << "The token must not go elsewhere.";
}

TEST_F(PlatformApiTest, AnUnreadableReplyIsAFailure) {
    // Unlike "{}", which reads as an empty list, a body that isn't JSON fails.
    for (const char* body : {"", "<html>"}) {
        Server.Serve("/v1/invites", body);
        EXPECT_EQ(FailureOf(Membership->GetUserPendingInvites()), "FormatError");
    }
    // An error reply that is cut off can't give its reason.
    const RawServer cutOff("HTTP/1.1 404 Not Found\r\nContent-Length: 100\r\n\r\n<html>");
    Part<API::PrivateServerPlatformSettings>().MembershipHost = cutOff.Url("/v1");
    EXPECT_EQ(FailureOf(Membership->DeletePrivateServerMembership("abc")), "PrivateServerPlatformAPIError");
}

}
