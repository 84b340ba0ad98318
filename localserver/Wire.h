#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The game server's side of the wire format. It shares no code with the client, so that tests find mistakes
// on either side.
namespace LocalServer::Wire {

// A 32-bit number, the most significant byte first.
std::string Number(std::int32_t value);
std::int32_t ToNumber(std::string_view bytes);

// The first byte of a message body from a client.
enum class FromClient : char { Ping = 1, Pong, Connect, Reconnect, Event, JoinRoom, LeaveRoom, RoomEvent };

// --- Message bodies of the server ---

std::string Ping();
std::string Pong();
std::string Connected(int playerId, std::string_view playerKey);
std::string ConnectionFailed(int reason);
std::string Event(std::string_view key, std::string_view payload);
std::string JoinedRoom(int roomId, const std::vector<int>& users);
std::string RoomRefused(int reason);
std::string LeftRoom(int roomId);
std::string RoomEvent(std::string_view key, std::string_view payload);
std::string OtherUserJoinedRoom(int roomId, int userId);
std::string OtherUserLeftRoom(int roomId, int userId);
std::string Batch(const std::vector<std::string>& bodies);

// A message body with its length in front, as it is sent.
std::string Frame(std::string_view body);

}
