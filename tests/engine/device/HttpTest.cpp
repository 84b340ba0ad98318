/*
 * Tests web requests against servers that run in the same process. Three kinds are used: an
 * ordinary server whose replies are set per path, raw servers that send fixed bytes and may then
 * fall silent or hang up, and a server for https with its own certificate. A request is made,
 * given its headers and body, sent once and then read. Failures of the exchange do not leave Send
 * as exceptions but show in the result, the response code and the error text. Cancellation, in
 * contrast, ends the task itself as cancelled.
 */
#include "engine/device/Http.h"

#include "support/EngineTest.h"
#include "support/HttpServer.h"
#include "support/Listener.h"
#include "support/TemporaryFolder.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

using namespace Engine;

namespace {

// A server for https, which redirects all requests to an address. Its certificate is trusted once Trust has
// been called, as long as the server exists.
class SecureServer {
public:
    explicit SecureServer(const std::string& address)
        : _server(_certificate.get(), _key.get()) {
        _server.Get(
            ".*", [address](const auto&, httplib::Response& response) { response.set_redirect(address); });
        // Closes a connection after one request, so a later exchange has to connect and check the
        // certificate anew.
        _server.set_keep_alive_max_count(1);
        // Binding comes before the thread starts, so the port is known and Url can be used as soon
        // as the constructor returns.
        _port = _server.bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server.listen_after_bind(); });
    }

    SecureServer(const SecureServer&) = delete;
    SecureServer& operator=(const SecureServer&) = delete;

    ~SecureServer() {
        // The variable names a file in the temporary folder, which goes together with this object.
        unsetenv("SSL_CERT_FILE");
        // The thread may not have begun to listen yet. A stop before that would have no effect,
        // and the join below would then wait without end.
        while (!_server.is_running())
            std::this_thread::yield();
        _server.stop();
        _thread.join();
    }

    std::string Url() const { return "https://127.0.0.1:" + std::to_string(_port); }

    void Trust() const {
        const std::string path = _folder.Path() / "certificate.pem";
        // Closed when the function returns, so the certificate is completely written before a
        // later exchange reads it.
        const std::unique_ptr<BIO, decltype(&BIO_free)> file(BIO_new_file(path.c_str(), "w"), BIO_free);
        PEM_write_bio_X509(file.get(), _certificate.get());
        // OpenSSL takes its default trusted certificates from the file that this variable names.
        // As the certificate is its own issuer, it is enough by itself.
        setenv("SSL_CERT_FILE", path.c_str(), 1);
    }

private:
    using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;
    using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

    // A certificate for this machine's own address, which is signed by itself.
    static Certificate MakeCertificate(EVP_PKEY& key) {
        Certificate made(X509_new(), X509_free);
        // Extensions, such as the address added below, require version 3.
        X509_set_version(made.get(), X509_VERSION_3);
        constexpr long Hour = 3600;
        // Valid from an hour ago until an hour from now, so that a small difference between clocks
        // does no harm.
        X509_gmtime_adj(X509_getm_notBefore(made.get()), -Hour);
        X509_gmtime_adj(X509_getm_notAfter(made.get()), Hour);
        X509_set_pubkey(made.get(), &key);
        X509_NAME* const name = X509_get_subject_name(made.get());
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, BytesOf("test").data(), -1, -1, 0);
        // The subject is also the issuer, as fits a certificate signed with its own key.
        X509_set_issuer_name(made.get(), name);
        // An address given as a number is looked up in this extension and not in the common name,
        // so "test" above does not matter for the check.
        X509_EXTENSION* const address =
            X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(made.get(), address, -1);
        // Adding the extension made a copy, so this one still has to be freed.
        X509_EXTENSION_free(address);
        // Comes last because the signature covers all the fields set above.
        X509_sign(made.get(), &key, EVP_sha256());
        return made;
    }

    const TemporaryFolder _folder;
    // The order of the members matters: the certificate is made from the key, and the server is
    // constructed from both.
    const Key _key{EVP_RSA_gen(2048), EVP_PKEY_free};
    const Certificate _certificate = MakeCertificate(*_key);
    httplib::SSLServer _server;
    int _port = 0;
    std::thread _thread;
};

class HttpTest : public EngineTest {
protected:
    // Sends a request and runs the engine until it has ended. It returns normally for failed
    // exchanges too, so that the caller can look at their result.
    Ref<WebRequest> Exchange(const std::string& url, const std::string& method = "GET") {
        const auto request = Make<WebRequest>(method, url);
        Await(request->Send());
        return request;
    }

    HttpServer _server;
};

TEST_F(HttpTest, ReadsTheReply) {
    // The length is given because the text starts with a zero byte, at which a plain string would
    // end. The seven bytes are the zero, 0xFF, the space and four letters.
    const std::string body("\0\xFF text", 7);
    _server.On("GET", "/file", [&](const auto&, httplib::Response& response) {
        response.set_content(body, "application/octet-stream");
        response.set_header("ETag", "\"7\"");
    });
    const auto request = Make<WebRequest>("GET", _server.Url("/file"));
    EXPECT_EQ(request->Result(), WebResult::InProgress);
    Await(request->Send());
    EXPECT_EQ(request->Result(), WebResult::Success);
    EXPECT_EQ(request->ResponseCode(), 200);
    EXPECT_EQ(request->Text(), body);
    EXPECT_EQ(request->Data().size(), body.size());
    // Names of headers are compared without regard to case: the server sent ETag, and both etag
    // and ETAG find it.
    EXPECT_EQ(request->ResponseHeader("etag"), "\"7\"");
    EXPECT_EQ(request->ResponseHeader("missing"), std::nullopt);
    EXPECT_EQ(request->Error(), "");
    // A request can be sent once. A second exchange needs a new object.
    EXPECT_THROW(Await(request->Send()), InvalidOperationError);

    // The reply to HEAD has the headers of the GET reply but no body.
    const auto head = Exchange(_server.Url("/file"), "HEAD");
    EXPECT_EQ(head->ResponseHeader("ETAG"), "\"7\"");
    EXPECT_TRUE(head->Data().empty());
}

TEST_F(HttpTest, DistinguishesKindsOfErrors) {
    const auto statusOf = [&](int status) {
        _server.On("GET", "/status", [status](const auto&, httplib::Response& response) {
            response.status = status;
            // A reply with status 304 has no body by the rules of HTTP. It counts as a success,
            // although it lies outside the 200s.
            if (status != 304)
                response.set_content("why", "text/plain");
        });
        return Exchange(_server.Url("/status"));
    };
    EXPECT_EQ(statusOf(304)->Result(), WebResult::Success);
    const auto refused = statusOf(403);
    EXPECT_EQ(refused->Result(), WebResult::ProtocolError);
    EXPECT_EQ(refused->ResponseCode(), 403);
    EXPECT_EQ(refused->Text(), "why");
    EXPECT_EQ(refused->Error(), "HTTP/1.1 403 Forbidden");

    // No reply arrives from a port that refuses connections, nor for addresses that are not
    // complete web addresses. The code therefore stays 0, unlike the 403 above, where a server did
    // answer.
    const RefusingPort refusing;
    for (const std::string& url :
        {"http://127.0.0.1:" + std::to_string(refusing.Number), std::string("/relative"),
            std::string("file:///etc/passwd"), std::string("127.0.0.1/without-scheme"), std::string()}) {
        const auto failed = Exchange(url);
        EXPECT_EQ(failed->Result(), WebResult::ConnectionError) << url;
        EXPECT_EQ(failed->ResponseCode(), 0);
        EXPECT_NE(failed->Error(), "");
    }
}

// The request contains no headers besides those that are given.
TEST_F(HttpTest, SendsExactlyWhatItIsGiven) {
    const RawServer server("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
    const std::string host = "Host: " + server.Url().substr(7, server.Url().size() - 8) + "\r\n";

    struct Case {
        std::string Method;
        std::vector<std::pair<std::string, std::string>> Headers;
        std::string Body;
        std::string Expected;
    };

    // The expected text is compared with the entire head of the request, so an extra header would
    // fail the test. POST and PUT state a length of 0 when they have no body, while GET states
    // none. Setting accept after Accept replaces the earlier header along with the spelling of its
    // name. The body of two million bytes must not bring in an Expect header.
    const Case cases[] = {
        {"GET", {}, "", ""},
        {"POST", {}, "", "Content-Length: 0\r\n"},
        {"PUT", {}, "", "Content-Length: 0\r\n"},
        {"DELETE", {{"Authorization", "Bearer "}}, "", "Authorization: Bearer \r\n"},
        {"GET", {{"X-Empty", ""}, {"Accept", "a"}, {"accept", "b"}}, "", "X-Empty:\r\naccept: b\r\n"},
        {"POST", {{"Content-Type", "application/json"}}, std::string(2000000, 'x'),
            "Content-Type: application/json\r\nContent-Length: 2000000\r\n"},
        {"PUT", {}, "12345", "Content-Length: 5\r\n"},
        {"PATCH", {}, "12345", "Content-Length: 5\r\n"},
    };
    for (const Case& one : cases) {
        const auto request = Make<WebRequest>(one.Method, server.Url("/path?a=b"));
        for (const auto& [name, value] : one.Headers)
            request->SetHeader(name, value);
        request->SetBody(one.Body);
        Await(request->Send());
        EXPECT_EQ(
            server.LatestRequest(), one.Method + " /path?a=b HTTP/1.1\r\n" + host + one.Expected + "\r\n")
            << request->Error();
    }
    const auto request = Make<WebRequest>("GET", server.Url());
    // A line break would end the header and let the rest pass as another one, so it is refused in
    // values and in names.
    EXPECT_THROW(request->SetHeader("Name", "value\r\nOther: value"), ArgumentError);
    EXPECT_THROW(request->SetHeader("Na\nme", "value"), ArgumentError);
}

TEST_F(HttpTest, SendsBodiesWhole) {
    Bytes body(300000);
    // As 7 and 256 have no common factor, the pattern runs through all 256 byte values, zero
    // included, before it repeats.
    for (std::size_t i = 0; i < body.size(); ++i)
        body[i] = static_cast<std::uint8_t>(i * 7);
    for (const std::string method : {"POST", "PUT"}) {
        _server.On(method, "/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.body, "application/octet-stream");
        });
        const auto request = Make<WebRequest>(method, _server.Url("/echo"));
        request->SetHeader("Content-Type", "application/octet-stream");
        request->SetBody(body);
        Await(request->Send());
        EXPECT_EQ(request->Data(), body) << method;
    }
}

TEST_F(HttpTest, ARequestIsSentAgainIfTheServerWasClosingTheConnection) {
    // Each attempt may fail at another point.
    for (int attempt = 0; attempt < 10; ++attempt) {
        const std::string method = attempt % 2 ? "PUT" : "POST";
        const RawServer server(
            "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", RawServer::Afterwards::HangUpOnNextRequest);
        // Leaves behind an open connection that the client may use again. The server hangs up on
        // the next request, which must then be repeated on a new connection without the caller
        // noticing.
        Exchange(server.Url());
        const auto request = Make<WebRequest>(method, server.Url("/late"));
        request->SetTimeout(60);
        // Large enough that the connection can break while the body is still being sent. The
        // repetition then has to begin the body from its start.
        request->SetBody(Bytes(3'000'000));
        Await(request->Send());
        EXPECT_EQ(request->Result(), WebResult::Success) << method << ": " << request->Error();
        EXPECT_THAT(server.LatestRequest(), testing::StartsWith(method + " /late"));
    }
}

TEST_F(HttpTest, FollowsRedirectsToWebAddressesOnly) {
    _server.Serve("/there", "found");
    const auto redirect = [&](const std::string& path, const std::string& to) {
        _server.On("GET", path, [to](const auto&, httplib::Response& response) {
            response.set_redirect(to);
            response.set_header("X-First", "1");
        });
    };
    redirect("/here", "/there");
    const auto request = Exchange(_server.Url("/here"));
    EXPECT_EQ(request->Text(), "found");
    EXPECT_EQ(request->ResponseCode(), 200);
    // The headers are those of the last reply. What the redirecting reply sent is not mixed in.
    EXPECT_EQ(request->ResponseHeader("X-First"), std::nullopt);

    const auto secret = Make<WebRequest>("GET", _server.Url("/here"));
    // The redirect itself becomes the result: its status is 302, and /there is not asked for.
    secret->SetFollowsRedirects(false);
    Await(secret->Send());
    EXPECT_EQ(secret->Result(), WebResult::ProtocolError);
    EXPECT_EQ(secret->ResponseCode(), 302);
    EXPECT_EQ(secret->Text(), "");

    redirect("/circle", "/circle");
    // A redirect that leads back to itself has to be given up at some point, and this counts as an
    // error of the protocol.
    EXPECT_EQ(Exchange(_server.Url("/circle"))->Result(), WebResult::ProtocolError);
    redirect("/file", "file:///etc/passwd");
    const auto file = Exchange(_server.Url("/file"));
    // The redirect leaves the web, so it is not followed and no content of a local file shows up
    // in the reply.
    EXPECT_EQ(file->Result(), WebResult::ConnectionError);
    EXPECT_EQ(file->Text(), "");
}

TEST_F(HttpTest, StaysSecure) {
    _server.Serve("/there", "found");
    const SecureServer secure(_server.Url("/there"));
    const auto stranger = Exchange(secure.Url());
    EXPECT_EQ(stranger->Result(), WebResult::ConnectionError);
    EXPECT_EQ(stranger->ResponseCode(), 0) << "Nobody vouches for the server.";
    secure.Trust();
    // The certificate is accepted now, so the reply with 302 is received. It leads from https to
    // plain http, however, and the request ends there.
    const auto redirected = Exchange(secure.Url());
    EXPECT_EQ(redirected->Result(), WebResult::ConnectionError);
    EXPECT_EQ(redirected->ResponseCode(), 302);
    // Shows that the plain server was not contacted at all, which the result alone would not
    // prove.
    EXPECT_TRUE(_server.Requests().empty());
}

TEST_F(HttpTest, DoesNotTrustWhatServersClaim) {
    // Promises 100 bytes but sends 4. The code 200 is known by then, yet the missing rest makes
    // the exchange a failure.
    const RawServer cutOff("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
    const auto half = Exchange(cutOff.Url());
    EXPECT_EQ(half->Result(), WebResult::ConnectionError);
    EXPECT_EQ(half->ResponseCode(), 200);

    const RawServer noHttp("SSH-2.0-OpenSSH\r\n");
    EXPECT_EQ(Exchange(noHttp.Url())->Result(), WebResult::ConnectionError);

    // Ten headers of 50005 bytes each, about 500 kB in all, are more than the client is willing to
    // take.
    const RawServer endlessHeaders("HTTP/1.1 200 OK\r\n" + [] {
        std::string headers;
        for (int i = 0; i < 10; ++i)
            headers += "X: " + std::string(50000, 'x') + "\r\n";
        return headers;
    }());
    EXPECT_EQ(Exchange(endlessHeaders.Url())->Result(), WebResult::DataProcessingError);

    _server.On("GET", "/endless", [](const auto&, httplib::Response& response) {
        // Chunks carry no total length, and this provider never reports an end. The client has to
        // stop by its own limit while pieces of 1 MiB keep coming.
        response.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
            static const std::string piece(1 << 20, 'x');
            return sink.write(piece.data(), piece.size());
        });
    });
    EXPECT_EQ(Exchange(_server.Url("/endless"))->Result(), WebResult::DataProcessingError);
}

TEST_F(HttpTest, TheTimeoutCoversTheWholeExchange) {
    // The head and a part of the body arrive at once, and then nothing more. The timeout must
    // still apply after the reply has begun, not just while connecting.
    const RawServer silent(
        "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", RawServer::Afterwards::FallSilent);
    const auto request = Make<WebRequest>("GET", silent.Url());
    request->SetTimeout(0.05);
    Await(request->Send());
    EXPECT_EQ(request->Result(), WebResult::ConnectionError);
}

TEST_F(HttpTest, CancellingEndsTheExchange) {
    const RawServer silent("", RawServer::Afterwards::FallSilent);
    const CancellationSource source;
    const auto request = Make<WebRequest>("GET", silent.Url());
    const Task<> sent = request->Send(source.Token());
    // Waits until the request has reached the server, so that the cancellation meets an exchange
    // in progress.
    TurnUntil([&] { return !silent.LatestRequest().empty(); });
    source.Cancel();
    EXPECT_TRUE(sent.IsCancelled());
    EXPECT_EQ(request->Result(), WebResult::ConnectionError);
    // The task is cancelled at once, but the work behind it may take some more frames to wind up.
    TurnUntil([&] { return !Game.HasOutsideWork(); });

    const auto late = Make<WebRequest>("GET", silent.Url());
    // With a token that is already cancelled, the task is cancelled when Send returns.
    EXPECT_TRUE(late->Send(source.Token()).IsCancelled());
}

// The first request is answered only once the last one has arrived, while frames continue.
TEST_F(HttpTest, SeveralRequestsRunAtOnce) {
    constexpr int Count = 6;
    std::mutex lock;
    std::condition_variable changed;
    int arrived = 0;
    _server.On("GET", "/together", [&](const auto&, httplib::Response& response) {
        std::unique_lock hold(lock);
        ++arrived;
        changed.notify_all();
        // Waiting releases the lock, so the other handlers can get in and count themselves. If the
        // client sent its requests one after another, the first would wait here without end.
        changed.wait(hold, [&] { return arrived == Count; });
        response.set_content("all", "text/plain");
    });
    std::vector<Ref<WebRequest>> requests;
    std::vector<Task<>> sent;
    for (int i = 0; i < Count; ++i) {
        requests.push_back(Make<WebRequest>("GET", _server.Url("/together")));
        sent.push_back(requests.back()->Send());
        // Send has to return before the reply is there, or the loop would not reach the sixth
        // request.
        EXPECT_FALSE(sent.back().IsCompleted());
    }
    Await(AllOf(std::move(sent)));
    for (const auto& request : requests)
        EXPECT_EQ(request->Text(), "all");
}

// No task waits for the request, and the server is silent when the engine shuts down.
TEST_F(HttpTest, ShuttingDownEndsRunningRequests) {
    const RawServer silent("", RawServer::Afterwards::FallSilent);
    // The reference to the request ends with this statement, but the exchange goes on without it.
    Make<WebRequest>("GET", silent.Url())->Send().Forget();
    TurnUntil([&] { return !silent.LatestRequest().empty(); });
    // The reply will not be completed, so the shutdown must break off the exchange instead of
    // waiting for it.
    Game.ShutDown();
    EXPECT_FALSE(Game.HasOutsideWork());
}

}
