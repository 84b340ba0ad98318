#include "localserver/HttpService.h"

#include <httplib.h>
#include <stdexcept>

namespace LocalServer {

HttpService::HttpService(int port, const Handler& handler)
    : _server(std::make_unique<httplib::Server>()) {
    _server->Get(".*", handler);
    _server->Post(".*", handler);
    _server->Put(".*", handler);
    _server->Delete(".*", handler);
    // Otherwise the destructor would wait for connections that clients keep open.
    _server->set_keep_alive_max_count(1);
    _port = port == 0                                  ? _server->bind_to_any_port("127.0.0.1")
            : _server->bind_to_port("127.0.0.1", port) ? port
                                                       : -1;
    if (_port < 0)
        throw std::runtime_error("A local server finds no port.");
    _thread = std::thread([this] { _server->listen_after_bind(); });
}

HttpService::~HttpService() {
    while (!_server->is_running())
        std::this_thread::yield();
    _server->stop();
    _thread.join();
}

}
