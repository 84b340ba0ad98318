#pragma once

#include "localserver/Wire.h"
#include "support/Listener.h"

#include <atomic>
#include <mutex>
#include <optional>
#include <poll.h>
#include <thread>
#include <vector>

// A proxy between the game and a server on this machine. It forwards their messages until a fault disturbs
// one of the server's messages, and all that follow.
class BadLine {
public:
    enum class Protocol { Http, Game };

    enum class Fault {
        HangUp,  // the connection closes in the middle of the message
        Silence, // the message never arrives
        Delay,   // the message arrives when the fault ends
        Echo,    // the message arrives twice
        Refusal, // the message reports an error instead
        Rubbish, // the message has the right length and no meaning
    };

    BadLine(int serverPort, Protocol protocol)
        : _serverPort(serverPort)
        , _protocol(protocol)
        , _thread([this] { Serve(); }) {}

    BadLine(const BadLine&) = delete;
    BadLine& operator=(const BadLine&) = delete;

    ~BadLine() {
        _isEnding = true;
        _thread.join();
    }

    int Port() const { return _listener.Port; }

    std::string Url() const { return "http://127.0.0.1:" + std::to_string(Port()); }

    // Begins the fault after this many more good messages.
    void Break(Fault fault, int goodMessages) {
        const std::lock_guard lock(_lock);
        _fault = fault;
        _goodMessages = goodMessages;
    }

    // Ends the fault, and forwards delayed messages.
    void Mend() {
        const std::lock_guard lock(_lock);
        _fault.reset();
        for (Line& line : _lines)
            Send(line.Client, std::exchange(line.Delayed, ""));
    }

    // How many messages the server has sent so far.
    int Messages() const { return _messages; }

    // How many connections are open.
    std::size_t Connections() {
        const std::lock_guard lock(_lock);
        return _lines.size();
    }

private:
    struct Line {
        int Client;
        int Server;
        // The beginning of a message that is not complete yet.
        std::string Received = {};
        std::string Delayed = {};
    };

    void Serve() {
        while (!_isEnding) {
            std::vector<pollfd> sockets{{_listener.Socket(), POLLIN, 0}};
            for (const Line& line : _lines) {
                sockets.push_back({line.Client, POLLIN, 0});
                sockets.push_back({line.Server, POLLIN, 0});
            }
            poll(sockets.data(), sockets.size(), 5);
            const std::lock_guard lock(_lock);
            for (std::size_t i = _lines.size(); i-- > 0;) {
                Line& line = _lines[i];
                if (!PassRequest(line, sockets[2 * i + 1]))
                    HangUp(i);
                else if (!PassMessages(line, sockets[2 * i + 2]))
                    EndServer(i);
            }
            if (sockets.front().revents & POLLIN)
                Accept();
        }
        while (!_lines.empty())
            HangUp(_lines.size() - 1);
    }

    static void Send(int to, std::string_view bytes) { send(to, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    // Returns false if the connection has ended.
    static bool Receive(const pollfd& from, std::string& bytes) {
        if (!from.revents)
            return true;
        char buffer[4096];
        const ssize_t count = recv(from.fd, buffer, sizeof buffer, 0);
        if (count > 0)
            bytes.append(buffer, static_cast<std::size_t>(count));
        return count > 0;
    }

    static bool PassRequest(const Line& line, const pollfd& from) {
        std::string bytes;
        const bool isOpen = Receive(from, bytes);
        Send(line.Server, bytes);
        return isOpen;
    }

    bool PassMessages(Line& line, const pollfd& from) {
        if (!Receive(from, line.Received))
            return false;
        while (const std::size_t size = SizeOfFirst(line.Received)) {
            const std::string message = line.Received.substr(0, size);
            line.Received.erase(0, size);
            ++_messages;
            if (!_fault || _goodMessages-- > 0)
                Send(line.Client, message);
            else if (!PassBadly(line, message))
                return false;
        }
        return true;
    }

    // The size of the first message, or 0 if it is not complete yet.
    std::size_t SizeOfFirst(std::string_view bytes) const {
        std::size_t size = 4;
        if (_protocol == Protocol::Http) {
            size = bytes.find("\r\n\r\n") + 4;
            constexpr std::string_view LengthHeader = "Content-Length: ";
            const std::size_t length = bytes.find(LengthHeader);
            if (length < size)
                size += std::stoul(std::string(bytes.substr(length + LengthHeader.size(), 10)));
        } else if (bytes.size() >= size) {
            size += static_cast<std::size_t>(LocalServer::Wire::ToNumber(bytes));
        }
        return size >= 4 && size <= bytes.size() ? size : 0;
    }

    // Returns false if the connection must be closed.
    bool PassBadly(Line& line, std::string message) const {
        switch (*_fault) {
        case Fault::HangUp:
            Send(line.Client, std::string_view(message).substr(0, message.size() / 2));
            return false;
        case Fault::Silence:
            return true;
        case Fault::Delay:
            line.Delayed += message;
            return true;
        case Fault::Echo:
            Send(line.Client, message + message);
            return true;
        case Fault::Refusal:
            Send(line.Client, Refuse(std::move(message)));
            return true;
        case Fault::Rubbish:
            for (std::size_t i = HeaderSizeOf(message); i < message.size(); ++i)
                message[i] = static_cast<char>(i * 37 + 200);
            Send(line.Client, message);
        }
        return true;
    }

    std::size_t HeaderSizeOf(std::string_view message) const {
        return _protocol == Protocol::Http ? message.find("\r\n\r\n") + 4 : 4;
    }

    std::string Refuse(std::string message) const {
        if (_protocol == Protocol::Http) {
            const std::size_t status = message.find(' ') + 1;
            return message.replace(status, 3, "500");
        }
        // Bytes after an event are merged into its message: here, an error in the header.
        constexpr std::string_view Error = "\x0A\x06\x12\x04Oops";
        const bool isEvent = message[4] == '\x05' || message[4] == '\x08';
        return isEvent ? LocalServer::Wire::Frame(message.substr(4).append(Error)) : message;
    }

    void Accept() {
        const int client = _listener.Accept();
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(static_cast<std::uint16_t>(_serverPort));
        const int server = socket(AF_INET, SOCK_STREAM, 0);
        connect(server, reinterpret_cast<sockaddr*>(&address), sizeof address);
        _lines.push_back({client, server});
    }

    // If messages are delayed, the client's connection stays open, so that they can still be sent.
    void EndServer(std::size_t index) {
        if (_lines[index].Delayed.empty())
            HangUp(index);
        else
            close(std::exchange(_lines[index].Server, -1));
    }

    void HangUp(std::size_t index) {
        close(_lines[index].Client);
        close(_lines[index].Server);
        _lines.erase(_lines.begin() + static_cast<std::ptrdiff_t>(index));
    }

    const int _serverPort;
    const Protocol _protocol;
    const Listener _listener{64};
    std::atomic<bool> _isEnding = false;
    std::atomic<int> _messages = 0;
    std::mutex _lock;
    std::optional<Fault> _fault;
    int _goodMessages = 0;
    std::vector<Line> _lines;
    std::thread _thread;
};
