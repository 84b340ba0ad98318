#pragma once

#include "localserver/GameServer.h"
#include "protocol/common.pb.h"

#include <map>

namespace LocalServer {

struct Point {
    float X = 0;
    float Y = 0;
    float Z = 0;
};

// Bytes of a pose: a sequence number, three coordinates, and the turn about the vertical axis.
inline constexpr std::size_t PoseSize = 17;

// The pose of a thing that a player has put down, in the same format.
std::string PoseOf(const com::quenlow::zimbary::serialization::protobuf::TransformData& transform);

// One record of a batch: the entity's id, and its pose as players send it.
std::string PositionRecord(std::string_view entity, std::string_view pose);

// Compresses records into the payload of one event.
std::string CompressPositions(const std::string& records);

// Reads the positions in such a payload, by entity id. Throws std::runtime_error if it is malformed.
std::map<std::string, Point> ReadPositions(std::string_view payload);

// Makes the server send the positions of players to everybody in their room. Each player sends records of his
// own; at every tick, the new ones are merged into one compressed event for all.
void RelayPositions(GameServer& server);

}
