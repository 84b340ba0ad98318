#pragma once

#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
struct Request;
struct Response;
}

namespace LocalServer {

// Accepts HTTP requests on this machine as long as it exists. All HTTP servers here are built on it.
class HttpService {
public:
    using Handler = std::function<void(const httplib::Request&, httplib::Response&)>;

    // Port 0 picks a free one. The handler gets every request, on several threads.
    HttpService(int port, const Handler& handler);
    ~HttpService();
    HttpService(const HttpService&) = delete;
    HttpService& operator=(const HttpService&) = delete;

    int Port() const { return _port; }

    // The server's address, without a slash at its end.
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(_port); }

private:
    const std::unique_ptr<httplib::Server> _server;
    int _port = 0;
    std::thread _thread;
};

}
