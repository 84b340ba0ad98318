#include "session/accounts/HurlonClient.h"

#include "engine/values/TypeName.h"
#include "session/accounts/HurlonClientException.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace {

using namespace Quenlow::HurlonAuthentication::Scripts::Networking;
using Engine::Make;
using Engine::Ref;

class HurlonClientTest : public EngineTest {
protected:
    void Answer(int status, const std::string& body) {
        Server.On("POST", ResetPath, [=](const auto&, httplib::Response& response) {
            response.status = status;
            response.set_content(body, "application/json");
        });
    }

    // Sends a request. Returns the failure's type, message and description, or "".
    std::string Outcome(HurlonClient& client) {
        const auto task = client.ResetEmailAsync({"ana@example.com"});
        TurnUntil([&] { return task.IsCompleted(); });
        try {
            (void)task.Get();
            return "";
        } catch (const HurlonClientException& failure) {
            return Engine::ShortTypeName(failure) + ": " + failure.what() + "; " + failure.Description();
        }
    }

    static constexpr const char* ResetPath = "/v1/identity/email/reset-password";
    HttpServer Server;
    const Ref<HurlonClient> Client =
        Make<HurlonClient>("http://127.0.0.1:" + std::to_string(Server.Port()), "key", "secret");
};

TEST_F(HurlonClientTest, SignsEachPartOfARequest) {
    EXPECT_EQ(
        Client->GenerateRequestSignature("POST", "/v1/auth/sessions", "", Engine::BytesOf(R"({"a":1})")),
        "zv8uDeu9p0M74za3zqMIA0+A/bbax2Q9Cv9ptUG73jo=");
    EXPECT_EQ(
        Make<HurlonClient>("", "", "")->GenerateRequestSignature("GET", "/v1/users/identities", "a=b", {}),
        "r306vHNF2ld8lqYolUNC3jColYqHWT2lgKFdFMEfJZo=");
}

TEST_F(HurlonClientTest, SendsRecordsAndReadsLists) {
    Answer(200, "");
    EXPECT_EQ(Outcome(*Client), "");
    Server.Serve("/v1/users/identities", R"([{"type": "EMAIL", "key": "a@b"}, {"type": "OTHER"}])");
    const HurlonGetIdentitiesResponse identities = Await(Client->GetUserIdentitiesAsync("token"));
    ASSERT_EQ(identities.response.size(), 2u);
    EXPECT_EQ(identities.response[0].key, "a@b");
    Server.Serve("/v1/users/identities", "{}");
    EXPECT_TRUE(Await(Client->GetUserIdentitiesAsync("token")).response.empty());

    const std::vector<httplib::Request> requests = Server.Requests();
    EXPECT_EQ(requests[0].body, R"({"email":"ana@example.com"})");
    EXPECT_FALSE(requests[0].has_header("Authorization"));
    EXPECT_EQ(requests[1].body, "");
    EXPECT_EQ(requests[1].target, "/v1/users/identities");
    EXPECT_EQ(requests[1].get_header_value("Content-Type"), "application/json");
    EXPECT_EQ(requests[1].get_header_value("Authorization"), "Bearer token");
    EXPECT_EQ(requests[1].get_header_value("x-hrln-application-key"), "key");
    EXPECT_EQ(requests[1].get_header_value("x-hrln-signature"),
        Client->GenerateRequestSignature("GET", "/v1/users/identities", "", {}));
}

TEST_F(HurlonClientTest, DistinguishesFailures) {
    const std::string error = R"({"statusCode": 1, "status": "X", "description": "Y"})";
    const std::vector<std::tuple<int, std::string, std::string>> cases = {
        {299, "{}", ""},
        {300, error, "HurlonClientException: X; Y"},
        {500, error, "HurlonClientException: X; Y"},
        {500, "", "HurlonClientException: ; "},
        {401, error, "HurlonClientUnauthorizedException: X; Y"},
        {401, "", "HurlonClientUnauthorizedException: ; "},
    };
    for (const auto& [status, body, outcome] : cases) {
        Answer(status, body);
        EXPECT_EQ(Outcome(*Client), outcome) << status << body;
    }
    const std::string timeout = "HurlonClientException: Connection Problem; Could not authenticate, timeout";
    EXPECT_EQ(Outcome(*Make<HurlonClient>("http://127.0.0.1:1", "key", "secret")), timeout);
    // A reply that is cut off counts as no reply.
    for (const char* status : {"200 OK", "500 Error"}) {
        const RawServer cutOff("HTTP/1.1 " + std::string(status) + "\r\nContent-Length: 100\r\n\r\n<html>");
        const auto client =
            Make<HurlonClient>(cutOff.Url().substr(0, cutOff.Url().size() - 1), "key", "secret");
        EXPECT_EQ(Outcome(*client), timeout);
        EXPECT_EQ(Outcome(*client), timeout);
    }
    Answer(200, "{\"x\": \"" + std::string(1 << 20, 'x') + "\"}");
    EXPECT_EQ(Outcome(*Client), timeout) << "too long to be read";
    // A successful reply with unreadable content doesn't mean that the server is down.
    Answer(200, "<html>");
    EXPECT_THROW((void)Await(Client->ResetEmailAsync({})), Engine::FormatError);
    Server.Serve("/v1/users/identities", "");
    EXPECT_THROW((void)Await(Client->GetUserIdentitiesAsync("token")), Engine::FormatError);
}

TEST_F(HurlonClientTest, ARedirectDoesNotTakeSecretsElsewhere) {
    const HttpServer elsewhere;
    Server.On("POST", ResetPath, [&](const auto&, httplib::Response& response) {
        response.set_redirect(elsewhere.Url(ResetPath), 307);
        response.set_content("{}", "application/json");
    });
    EXPECT_EQ(Outcome(*Client), "HurlonClientException: ; ");
    EXPECT_TRUE(elsewhere.Requests().empty());
}

TEST_F(HurlonClientTest, SendsNoRequestsForAWhileToAServerThatIsDown) {
    Answer(503, "<html>Maintenance</html>");
    EXPECT_EQ(Outcome(*Client),
        "HurlonClientServerDownException: Connection Problem; Server temporarily unavailable");
    Answer(200, "{}");
    Turn(29.9);
    EXPECT_EQ(Outcome(*Client),
        "HurlonClientServerDownRetryException: Avoid Retries; Server temporarily unavailable");
    EXPECT_EQ(Server.Requests().size(), 1u);
    Turn(0.2);
    EXPECT_EQ(Outcome(*Client), "");
    EXPECT_EQ(Outcome(*Client), "");
}

}
