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

// A sequence number, three coordinates and the turn about the vertical axis.
inline constexpr std::size_t PoseSize = 17;

// The same of something that a player has put there.
std::string PoseOf(const com::quenlow::zimbary::serialization::protobuf::TransformData& transform);

// A record as it stands in a batch: of the entity with this id, with a pose as players send it.
std::string PositionRecord(std::string_view entity, std::string_view pose);

// Records as one payload.
std::string CompressPositions(const std::string& records);

// The places in such a payload, by their entities. Throws std::runtime_error if it is none.
std::map<std::string, Point> PlacesIn(std::string_view payload);

// Lets the server bring the positions of players to everybody in their room. Each sends records of his own;
// at every tick those that have come are merged into one compressed event for all.
void RelayPositions(GameServer& server);

}
