#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The game server's side of the wire format. It shares no code with the client, so that a mistake in either
// shows.
namespace LocalServer::Wire {

// A 32-bit number, the most significant byte first.
std::string Number(std::int32_t value);
std::int32_t ToNumber(std::string_view bytes);

// What a body begins with.
enum class FromClient : char { Ping = 1, Pong, Connect, Reconnect, Event, JoinRoom, LeaveRoom, RoomEvent };

// --- Bodies ---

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

// A body as it travels: its length stands before it.
std::string Frame(std::string_view body);

}
