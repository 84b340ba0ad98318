#pragma once

#include "support/Listener.h"

#include <atomic>
#include <mutex>
#include <poll.h>
#include <random>
#include <thread>
#include <vector>

// Stands between the game and a server on this machine, and passes on what they say to each other, until it
// lets a connection down: it refuses it, cuts it off in the middle, or falls silent. What it does with each
// connection follows from a seed.
class BadLine {
public:
    // So many of a hundred connections break.
    BadLine(int serverPort, unsigned badOnes)
        : _serverPort(serverPort)
        , _badOnes(badOnes)
        , _thread([this] { Serve(); }) {}

    BadLine(const BadLine&) = delete;
    BadLine& operator=(const BadLine&) = delete;

    ~BadLine() {
        _isEnding = true;
        _thread.join();
    }

    int Port() const { return _listener.Port; }

    // What happens to the connections from now on. Without a seed, nothing.
    void SetSeed(std::optional<unsigned> seed) {
        const std::lock_guard lock(_lock);
        _choice = seed ? std::optional(std::mt19937(*seed)) : std::nullopt;
    }

private:
    using Time = std::chrono::steady_clock::time_point;

    // The other side gives up in the end, which its own tests see to; here it does not take as long.
    static constexpr std::chrono::milliseconds Silence{30};

    struct Line {
        int Client;
        int Server;
        // After so many bytes it breaks.
        std::size_t BytesLeft;
        bool FallsSilent;
        std::optional<Time> SilentUntil = {};
    };

    void Serve() {
        while (!_isEnding) {
            std::vector<pollfd> sockets{{_listener.Socket(), POLLIN, 0}};
            for (const Line& line : _lines) {
                const short wanted = line.SilentUntil ? 0 : POLLIN;
                sockets.push_back({line.Client, wanted, 0});
                sockets.push_back({line.Server, wanted, 0});
            }
            poll(sockets.data(), sockets.size(), 5);
            for (std::size_t i = _lines.size(); i-- > 0;) {
                Line& line = _lines[i];
                const bool goesOn =
                    Pass(line, sockets[2 * i + 1], line.Server) &&
                    Pass(line, sockets[2 * i + 2], line.Client) &&
                    (!line.SilentUntil || std::chrono::steady_clock::now() < *line.SilentUntil);
                if (!goesOn)
                    HangUp(i);
            }
            if (sockets.front().revents & POLLIN)
                Accept();
        }
        while (!_lines.empty())
            HangUp(_lines.size() - 1);
    }

    // False when the connection ends.
    static bool Pass(Line& line, const pollfd& from, int to) {
        if (line.SilentUntil || !from.revents)
            return true;
        char bytes[512];
        const ssize_t count = recv(from.fd, bytes, std::min(sizeof bytes, line.BytesLeft), 0);
        if (count <= 0)
            return false;
        send(to, bytes, static_cast<std::size_t>(count), MSG_NOSIGNAL);
        line.BytesLeft -= static_cast<std::size_t>(count);
        if (line.BytesLeft > 0)
            return true;
        if (line.FallsSilent)
            line.SilentUntil = std::chrono::steady_clock::now() + Silence;
        return line.FallsSilent;
    }

    void Accept() {
        const int client = _listener.Accept();
        std::size_t bytes = SIZE_MAX;
        bool fallsSilent = false;
        {
            const std::lock_guard lock(_lock);
            if (_choice && (*_choice)() % 100 < _badOnes) {
                // The first steps take few bytes.
                constexpr unsigned Limits[] = {1, 50, 200, 900};
                bytes = (*_choice)() % Limits[(*_choice)() % std::size(Limits)];
                fallsSilent = (*_choice)() % 2 == 0;
            }
        }
        if (bytes == 0) {
            close(client);
            return;
        }
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(static_cast<std::uint16_t>(_serverPort));
        const int server = socket(AF_INET, SOCK_STREAM, 0);
        connect(server, reinterpret_cast<sockaddr*>(&address), sizeof address);
        _lines.push_back({client, server, bytes, fallsSilent});
    }

    void HangUp(std::size_t index) {
        close(_lines[index].Client);
        close(_lines[index].Server);
        _lines.erase(_lines.begin() + static_cast<std::ptrdiff_t>(index));
    }

    const int _serverPort;
    const unsigned _badOnes;
    const Listener _listener{64};
    std::mutex _lock;
    std::optional<std::mt19937> _choice;
    std::atomic<bool> _isEnding = false;
    std::vector<Line> _lines;
    std::thread _thread;
};
