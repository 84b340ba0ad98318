#include "localserver/ClientConnection.h"

#include <arpa/inet.h>
#include <array>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

namespace LocalServer {

namespace {

// The first byte of a message body from the server.
enum class FromServer : char { Connected = 3, Event = 5, RoomEvent = 8, Batch = 13 };

int OpenSocket(int type, int port) {
    const int opened = socket(AF_INET, type, 0);
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (connect(opened, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0) {
        close(opened);
        throw std::runtime_error("There is no game server.");
    }
    return opened;
}

}

ClientConnection::ClientConnection(int tcpPort, int udpPort)
    : _socket(OpenSocket(SOCK_STREAM, tcpPort))
    , _datagramSocket(OpenSocket(SOCK_DGRAM, udpPort)) {
    Send(std::string(1, static_cast<char>(Wire::FromClient::Connect)));
}

ClientConnection::~ClientConnection() {
    close(_socket);
    close(_datagramSocket);
}

void ClientConnection::Send(std::string_view body) const {
    const std::string frame = Wire::Frame(body);
    send(_socket, frame.data(), frame.size(), MSG_NOSIGNAL);
}

void ClientConnection::SendDatagram(std::string_view body) const {
    const std::string packet = Wire::Number(_id) + Wire::Frame(body);
    send(_datagramSocket, packet.data(), packet.size(), MSG_NOSIGNAL);
}

std::vector<ClientConnection::Event> ClientConnection::Receive() {
    std::array<char, 65536> buffer;
    ssize_t size = 0;
    while ((size = recv(_socket, buffer.data(), buffer.size(), MSG_DONTWAIT)) > 0)
        _received.append(buffer.data(), static_cast<std::size_t>(size));
    _isOpen = size < 0;
    std::vector<Event> events;
    _received = std::string(ReadFrames(_received, events));
    return events;
}

std::string_view ClientConnection::ReadFrames(std::string_view bytes, std::vector<Event>& events) {
    while (bytes.size() >= 4) {
        const auto length = static_cast<std::size_t>(Wire::ToNumber(bytes));
        if (bytes.size() < 4 + length)
            break;
        const std::string_view body = bytes.substr(4, length);
        bytes.remove_prefix(4 + length);
        const auto type = static_cast<FromServer>(body.empty() ? 0 : body[0]);
        if (type == FromServer::Batch) {
            ReadFrames(body.substr(1), events);
        } else if (type == FromServer::Connected) {
            _id = Wire::ToNumber(body.substr(1));
        } else if ((type == FromServer::Event || type == FromServer::RoomEvent) && body.size() >= 2) {
            const std::size_t keyLength = static_cast<unsigned char>(body[1]);
            events.push_back(
                {std::string(body.substr(2, keyLength)), std::string(body.substr(2 + keyLength))});
        }
    }
    return bytes;
}

}
