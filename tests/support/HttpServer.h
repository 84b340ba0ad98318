#pragma once

#include <arpa/inet.h>
#include <functional>
#include <httplib.h>
#include <map>
#include <mutex>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// A real HTTP server on a loopback port of its own, which runs as long as it exists. Handlers may be added at
// any time; they run on the server's threads. Requests without a handler are answered with 404.
class HttpServer {
public:
    using Handler = std::function<void(const httplib::Request&, httplib::Response&)>;

    HttpServer() {
        const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
            Answer(request, response);
        };
        // One handler for everything: the library's own list must not grow while it serves.
        _server.Get(".*", answer)
            .Post(".*", answer)
            .Put(".*", answer)
            .Delete(".*", answer)
            .Patch(".*", answer);
        // Otherwise the destructor would wait for connections that clients keep open.
        _server.set_keep_alive_max_count(1);
        _port = _server.bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server.listen_after_bind(); });
    }

    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    ~HttpServer() {
        while (!_server.is_running())
            std::this_thread::yield();
        _server.stop();
        _thread.join();
    }

    int Port() const { return _port; }

    // The address of a path, which begins with a slash.
    std::string Url(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(_port) + path;
    }

    // Answers requests for a path. A handler for GET answers HEAD, too.
    void On(const std::string& method, const std::string& path, Handler handler) {
        const std::lock_guard lock(_lock);
        _handlers[method + " " + path] = std::move(handler);
    }

    // Answers requests for a path with this body.
    void Serve(const std::string& path, std::string body, std::string type = "text/plain") {
        On("GET", path,
            [body = std::move(body), type = std::move(type)](
                const auto&, httplib::Response& response) { response.set_content(body, type); });
    }

    // All requests so far, in order.
    std::vector<httplib::Request> Requests() const {
        const std::lock_guard lock(_lock);
        return _requests;
    }

private:
    void Answer(const httplib::Request& request, httplib::Response& response) {
        Handler handler;
        {
            const std::lock_guard lock(_lock);
            _requests.push_back(request);
            const std::string method = request.method == "HEAD" ? "GET" : request.method;
            const auto found = _handlers.find(method + " " + request.path);
            if (found != _handlers.end())
                handler = found->second;
        }
        if (handler)
            handler(request, response);
        else
            response.status = 404;
    }

    httplib::Server _server;
    int _port = 0;
    std::thread _thread;
    mutable std::mutex _lock;
    std::map<std::string, Handler> _handlers;
    std::vector<httplib::Request> _requests;
};

// A server that misbehaves: it answers the first request of each connection with exactly these bytes, and
// then does no more for that connection.
class RawServer {
public:
    enum class Afterwards {
        HangUp,
        FallSilent,
        // The first connection ends when its second request has begun, the others at once.
        HangUpOnNextRequest,
    };

    explicit RawServer(std::string answer, Afterwards afterwards = Afterwards::HangUp)
        : _answer(std::move(answer))
        , _afterwards(afterwards)
        , _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(_listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_listener, 16) != 0 ||
            getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            std::abort();
        _port = ntohs(address.sin_port);
        _thread = std::thread([this] { Accept(); });
    }

    RawServer(const RawServer&) = delete;
    RawServer& operator=(const RawServer&) = delete;

    ~RawServer() {
        shutdown(_listener, SHUT_RDWR);
        _thread.join();
        for (const int connection : _silent)
            close(connection);
        close(_listener);
    }

    std::string Url(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(_port) + path;
    }

    // The request line and the headers of the latest request.
    std::string LatestRequest() const {
        const std::lock_guard lock(_lock);
        return _latest;
    }

private:
    void Accept() {
        int connection = 0;
        bool isFirst = true;
        while ((connection = accept(_listener, nullptr, nullptr)) >= 0) {
            const std::string request = ReadRequest(connection);
            {
                const std::lock_guard lock(_lock);
                _latest = request;
            }
            send(connection, _answer.data(), _answer.size(), MSG_NOSIGNAL);
            if (std::exchange(isFirst, false) && _afterwards == Afterwards::HangUpOnNextRequest)
                ReadHead(connection);
            if (_afterwards == Afterwards::FallSilent)
                _silent.push_back(connection);
            else
                close(connection);
        }
    }

    static std::string ReadHead(int connection) {
        std::string head;
        char byte = 0;
        while (!head.ends_with("\r\n\r\n") && recv(connection, &byte, 1, 0) == 1)
            head += byte;
        return head;
    }

    // Also reads the body: closing a connection with unread bytes would discard the answer.
    static std::string ReadRequest(int connection) {
        std::string head = ReadHead(connection);
        constexpr std::string_view LengthHeader = "Content-Length: ";
        const std::size_t length = head.find(LengthHeader);
        if (length != head.npos) {
            std::string body(std::stoul(head.substr(length + LengthHeader.size())), 0);
            if (!body.empty())
                recv(connection, body.data(), body.size(), MSG_WAITALL);
        }
        return head;
    }

    const std::string _answer;
    const Afterwards _afterwards;
    const int _listener;
    int _port = 0;
    std::thread _thread;
    std::vector<int> _silent;
    mutable std::mutex _lock;
    std::string _latest;
};
