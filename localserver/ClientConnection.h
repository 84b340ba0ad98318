#pragma once

#include "localserver/Wire.h"

#include <string>
#include <string_view>
#include <vector>

namespace LocalServer {

// A client's end of a connection to the game server on this machine. Like the server, it shares no code with
// the game.
class ClientConnection {
public:
    struct Event {
        std::string Key;
        std::string Payload;
    };

    // Throws std::runtime_error if no server listens.
    ClientConnection(int tcpPort, int udpPort);
    ~ClientConnection();
    ClientConnection(const ClientConnection&) = delete;
    ClientConnection& operator=(const ClientConnection&) = delete;

    // The client's number on the server, or 0 until the server has accepted the connection.
    int Id() const { return _id; }

    // False once the server has closed the connection.
    bool IsOpen() const { return _isOpen; }

    // Returns the events that have arrived since the last call.
    std::vector<Event> Receive();

    // Sends a message body, as Wire.h makes them.
    void Send(std::string_view body) const;
    void SendDatagram(std::string_view body) const;

private:
    // Reads the complete frames at the beginning of the bytes, and returns the rest.
    std::string_view ReadFrames(std::string_view bytes, std::vector<Event>& events);

    const int _socket;
    const int _datagramSocket;
    std::string _received;
    int _id = 0;
    bool _isOpen = true;
};

}
