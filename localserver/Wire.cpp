#include "localserver/Wire.h"

#include <arpa/inet.h>
#include <cstring>

namespace LocalServer::Wire {

namespace {

std::string EventBody(char type, std::string_view key, std::string_view payload) {
    std::string body = {type, static_cast<char>(key.size())};
    return body.append(key).append(payload);
}

}

std::string Number(std::int32_t value) {
    const std::uint32_t swapped = htonl(static_cast<std::uint32_t>(value));
    return {reinterpret_cast<const char*>(&swapped), sizeof swapped};
}

std::int32_t ToNumber(std::string_view bytes) {
    std::uint32_t swapped = 0;
    std::memcpy(&swapped, bytes.data(), sizeof swapped);
    return static_cast<std::int32_t>(ntohl(swapped));
}

std::string Ping() {
    return "\x01";
}

std::string Pong() {
    return "\x02";
}

std::string Connected(int playerId, std::string_view playerKey) {
    return "\x03" + Number(playerId) + std::string(playerKey);
}

std::string ConnectionFailed(int reason) {
    return {'\x04', static_cast<char>(reason)};
}

std::string Event(std::string_view key, std::string_view payload) {
    return EventBody('\x05', key, payload);
}

std::string JoinedRoom(int roomId, const std::vector<int>& users) {
    std::string body = "\x06\x01" + Number(roomId);
    for (const int user : users)
        body += Number(user);
    return body;
}

std::string RoomRefused(int reason) {
    return {'\x06', '\x00', static_cast<char>(reason)};
}

std::string LeftRoom(int roomId) {
    return "\x07" + Number(roomId);
}

std::string RoomEvent(std::string_view key, std::string_view payload) {
    return EventBody('\x08', key, payload);
}

std::string OtherUserJoinedRoom(int roomId, int userId) {
    return "\x09" + Number(roomId) + Number(userId);
}

std::string OtherUserLeftRoom(int roomId, int userId) {
    return "\x0A" + Number(roomId) + Number(userId);
}

std::string Batch(const std::vector<std::string>& bodies) {
    std::string batch = "\x0D";
    for (const std::string& body : bodies)
        batch += Frame(body);
    return batch;
}

std::string Frame(std::string_view body) {
    return Number(static_cast<std::int32_t>(body.size())).append(body);
}

}
