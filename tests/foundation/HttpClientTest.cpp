/*
 * Checks the HTTP client and the geolocation lookup against a server inside the test process. Each
 * test first registers its replies, then sends requests and waits for the result. The server's
 * record of requests grows throughout a test, so the expected counts are running totals.
 */
#include "foundation/downloads/GeolocationProvider.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace {

using namespace Quenlow::QLCore::Utils::HttpUtils;
using HttpUtils::Request;
using HttpUtils::RequestMethod;
using Quenlow::QLCore::Utils::Geolocation::GeoLocation;

class HttpClientTest : public EngineTest {
protected:
    // Answers with these replies one after the other, and then always with the last one.
    void Answer(const std::string& path, std::vector<std::pair<int, std::string>> replies) {
        // The handler's captures are const, so the counter sits behind a shared pointer. Each call
        // of Answer() starts a new one at 0.
        const auto count = std::make_shared<std::atomic<std::size_t>>(0);
        Server.On("GET", path, [=](const auto&, httplib::Response& response) {
            // With two replies the indexes run 0, 1, 1, 1. The list must not be empty, because
            // size() - 1 would then wrap around.
            const auto& [status, body] = replies[std::min((*count)++, replies.size() - 1)];
            response.status = status;
            response.set_content(body, "application/json");
        });
    }

    std::optional<SendResponse> GetWithRetry(int attempts) {
        const auto client = Engine::Make<HttpClient>(Server.Url());
        return Await(client->SendWithRetry({RequestMethod::GET, "path"}, attempts));
    }

    GeoLocation Locate() { return Await(Engine::Make<GeolocationProvider>()->GetGeolocation()); }

    HttpServer Server;
};

TEST_F(HttpClientTest, SendsTheBodyAsJson) {
    Server.On("POST", "/v1/things", [](const auto& request, httplib::Response& response) {
        response.status = 201;
        response.set_content("got " + request.body, "text/plain");
    });
    const auto client = Engine::Make<HttpClient>(Server.Url());
    // The ordered JSON type keeps "b" before "a"; the plain one would sort the names and change
    // the expected body.
    const Request request = {RequestMethod::POST, "v1/things", nlohmann::ordered_json{{"b", 1}, {"a", "ü"}}};
    const SendResponse response = Await(client->Send(request));
    EXPECT_EQ(response.code, 201);
    EXPECT_EQ(response.body, R"(got {"b":1,"a":"ü"})");
}

TEST_F(HttpClientTest, TriesAgainAndKeepsTheFirstFailure) {
    // The empty 204 does not end the attempts, so the third reply is the one returned.
    Answer("/path", {{500, "first"}, {204, ""}, {200, "good"}});
    EXPECT_EQ(GetWithRetry(5)->body, "good");
    EXPECT_EQ(Server.Requests().size(), 3u);

    Answer("/path", {{503, "first"}, {500, "later"}});
    const auto failed = GetWithRetry(5);
    EXPECT_EQ(failed->code, 503);
    EXPECT_EQ(failed->body, "first");
    // Three requests from above plus all five attempts here.
    EXPECT_EQ(Server.Requests().size(), 8u);
    EXPECT_FALSE(GetWithRetry(0));
}

TEST_F(HttpClientTest, FindsOutWhereTheDeviceIs) {
    Engine::Part<GeolocationSettings>().BaseURL = Server.Url();
    const GeoLocation unknown = {"", "Unknown", -1};
    EXPECT_EQ(Locate(), unknown);
    EXPECT_EQ(Server.Requests().size(), 5u);

    Answer("/v1/geoip", {{200, R"({"address":"10.0.0.1","country":"PT","city":7})"}});
    EXPECT_EQ(Locate(), (GeoLocation{"10.0.0.1", "PT", 7}));

    Answer("/v1/geoip", {{200, "no JSON"}});
    EXPECT_THROW((void)Locate(), Engine::FormatError);

    // A refused connection gives the unknown place, whereas a malformed reply throws.
    Engine::Part<GeolocationSettings>().BaseURL = "http://127.0.0.1:1/";
    EXPECT_EQ(Locate(), unknown);
}

}
